/*
 * Checks a level, splits its cells for play and computes a hash of its content. ApplySequence
 * rebuilds the two derived lists and leaves the stored cells unchanged, so it can be called again
 * with another order. CalculateHash reads only stored fields, so the chosen order doesn't affect
 * it.
 */
#include "Features/Common/Level/LevelInfo.h"

#include <algorithm>
#include <array>
#include <map>
#include <md5.h>
#include <numeric>
#include <ranges>
#include <set>

#include "Features/Common/Level/GameFieldSettings.h"

namespace Tilvane {

bool LevelInfo::IsSound() const {
  const auto board = std::ranges::find(gameFieldSettings, size, &GameFieldSettings::size);
  if (board == gameFieldSettings.end()) return false;

  std::map<std::string_view, int> counts;
  for (const TileInfo& cell : cells) ++counts[cell.category];
  // On a "6x4" board each category needs exactly 6 cells.
  const auto fillsRow = [&](const auto& count) { return count.second == board->columnCount; };
  const auto namesEachCell = [&](const Sequence& order) {
    return std::ranges::is_permutation(order.data, std::views::iota(0, static_cast<int>(cells.size())));
  };
  return categories > 0 && categories == std::ssize(counts) && std::ranges::all_of(counts, fillsRow) &&
         std::ranges::all_of(sequences, namesEachCell);
}

int LevelInfo::ApplySequence(int sequenceIndex) {
  const int count = static_cast<int>(sequences.size());
  // The second modulo keeps negative indexes in range: with 3 orders, 4 gives 1 and -1 gives 2.
  const int index = count == 0 ? -1 : (sequenceIndex % count + count) % count;
  std::vector<int> order(cells.size());
  std::iota(order.begin(), order.end(), 0);
  if (count > 0) order = sequences[index].data;

  // The views point into cells, which must not change while the set is in use.
  std::set<std::string_view> pictureCategories;
  for (const TileInfo& cell : cells) {
    if (cell.isPictureCategory) pictureCategories.insert(cell.category);
  }
  sortedSimpleCells.clear();
  pictureCategoryCells.clear();
  for (const int position : order) {
    // Skips positions that name no cell, so an order that IsSound would reject can't read past the
    // end.
    if (position < 0 || position >= std::ssize(cells)) continue;
    // A cell whose word is the name of a picture category is the merged picture, not a tile to lay
    // out.
    const TileInfo& cell = cells[position];
    (pictureCategories.contains(cell.word) ? pictureCategoryCells : sortedSimpleCells).push_back(cell);
  }
  return index;
}

// Covers just the fields added below: a new size or limitation leaves the hash as it is, and an
// order counts through its stored hash, not its data.
std::string LevelInfo::CalculateHash() const {
  const auto flag = [](bool value) { return value ? "True" : "False"; };
  // Must match the hashes in saved levels exactly, including the byte-order mark.
  std::string text = "\uFEFF" + std::to_string(id) + std::to_string(orderNum) + uuid + difficulty +
                     std::to_string(categories) + extraCategory;
  for (const TileInfo& cell : cells) {
    text += cell.word + "_" + cell.category + "_" + flag(cell.isExtraCategory) + "_" +
            flag(cell.isPictureCategory);
  }
  for (const Sequence& sequence : sequences) text += sequence.hash;

  MD5_CTX md5;
  MD5Init(&md5);
  MD5Update(&md5, reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
  std::array<std::uint8_t, MD5_DIGEST_LENGTH + 1> digest{};  // with a zero for the last digit to reach into
  MD5Final(digest.data(), &md5);

  constexpr std::string_view base64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  std::string hash;
  // Base64 by hand: 128 bits in steps of 6 make 22 digits.
  for (int bit = 0; bit < 8 * MD5_DIGEST_LENGTH; bit += 6) {
    const int bytes = digest[bit / 8] << 8 | digest[bit / 8 + 1];
    // Takes 6 bits out of a 16-bit window. At bit 6 the shift is 4, which joins the last 2 bits of
    // one byte to the first 4 of the next.
    hash += base64[bytes >> (10 - bit % 8) & 63];
  }
  // Padding brings the 22 digits to 24, a multiple of four.
  return hash + "==";
}

}  // namespace Tilvane
