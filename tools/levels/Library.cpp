/*
 * Turns a plan and its deal into the JSON of a level, and writes finished libraries as packed
 * files. ToJson numbers the cells row by row and keeps those that appear by merging apart from the
 * rest; Mix then draws orders of the rest until one suits the board. WriteLibrary adds the
 * numbering and a map of level names, and passes both to WritePacked. The checks on an order work
 * on the cell numbers alone, so they depend on how ToJson numbers them.
 */
#include "Library.h"

#include <algorithm>
#include <numeric>
#include <span>
#include <stdexcept>
#include <zlib.h>

namespace {

// Cells are numbered row by row, as they lie when the level is solved. Behind them come the parts of what
// merges, again by rows.

// How many tiles that belong together lie in the same row at most.
int MostAlike(const std::vector<int>& order, const Size& size) {
  // A tile's number divided by the columns is its solved row. With six columns, tiles 0, 3, 5 and
  // 7 belong to rows 0, 0, 0 and 1, so three are alike.
  int most = 0;
  for (int row = 0; row < size.rows; ++row) {
    const auto tiles = std::span(order).subspan(row * size.columns, size.columns);
    for (const int tile : tiles) {
      const auto isAlike = [&](int other) { return other / size.columns == tile / size.columns; };
      most = std::max(most, static_cast<int>(std::ranges::count_if(tiles, isAlike)));
    }
  }
  return most;
}

// What is to merge lies on the board from the beginning, so nobody waits for a hidden part.
bool HidesParts(const std::vector<int>& order, const Size& size) {
  // With 6 columns and 4 rows, the parts of one merging row are cells 24 to 29. One of the first
  // 24 cells appears by merging, so 29 tiles are mixed: 24 lie on the board, 5 wait, and none of
  // those 5 may be a part.
  const int tiles = size.columns * size.rows;
  return std::any_of(order.begin() + std::min<std::ptrdiff_t>(tiles, std::ssize(order)), order.end(),
                     [&](int tile) { return tile >= tiles; });
}

std::vector<int> Mix(std::vector<int> tiles, const Plan& plan, Random& random) {
  const std::vector<int> solved = tiles;
  const auto swap = [&] {
    // Both picks may hit the same tile, so a swap can also change nothing.
    std::swap(tiles[random.Next(std::ssize(tiles))], tiles[random.Next(std::ssize(tiles))]);
  };
  // Each try starts from the solved order, or the swaps of failed tries would add up. With swaps,
  // it's enough that no row lies solved. The plan must allow that: one swap breaks two rows at
  // most, so four rows need at least two swaps, or the loop won't end.
  do {
    tiles = solved;
    if (plan.swaps == 0) random.Shuffle(std::span(tiles));
    for (int swaps = 0; swaps < plan.swaps; ++swaps) swap();
  } while (MostAlike(tiles, plan.size) > (plan.swaps == 0 ? 3 : plan.size.columns - 1) ||
           HidesParts(tiles, plan.size));
  return tiles;
}

std::string UpperCase(std::string text) {
  // Changes a to z and leaves all other bytes alone, so letters of several bytes stay whole.
  for (char& letter : text) {
    if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
  }
  return text;
}

// The name of the tile that a row turns into, and of the row's category: a picture in capital letters, or a
// word with an ending that the game removes.
std::string NameOf(const Merge& merge, const WordLists& lists) {
  // Judge in LevelsTest.cpp builds the same names to find the merge again, so the two must change
  // together.
  return merge.picture.empty() ? lists.words[merge.word] + "-TL" : UpperCase(merge.picture);
}

}  // namespace

void WritePacked(const std::string& file, const LevelJson& json) {
  const std::string text = json.dump();
  const gzFile out = gzopen(file.c_str(), "wb");
  // The whole text counts as one item, so 1 means that all of it was taken.
  const bool isWritten = out && gzfwrite(text.data(), text.size(), 1, out) == 1;
  // Closing comes first in the condition, so it also happens after a failed write. It flushes the
  // rest, and thus may fail itself; for a file that didn't open it reports an error too.
  if (gzclose(out) != Z_OK || !isWritten) throw std::runtime_error(file + " can't be written");
}

LevelJson ToJson(const Plan& plan, const Deal& deal, const WordLists& lists, Random& random) {
  const auto isText = [](const Row& row) { return row.merge && row.merge->picture.empty(); };
  LevelJson level;
  if (plan.seconds > 0) level["limitation"] = plan.seconds;
  if (plan.isHard) level["hardLevel"] = true;
  if (plan.hasAnagrams) level["anagram"] = true;
  if (!deal.backs.empty()) level["doubleSided"] = true;
  if (plan.hasPictures) level["pictureLevel"] = true;
  if (std::ranges::any_of(deal.rows, isText)) level["textLevel"] = true;
  if (plan.hasBlanks) level["blanks"] = true;
  level["difficulty"] = plan.difficulty;
  level["size"] = plan.size.name;
  level["categories"] = deal.rows.size();
  if (plan.seconds > 0 && !plan.hasPictures) level["specialMechanic"] = "timer";
  if (deal.extraCategory) level["extraCategory"] = lists.categories[*deal.extraCategory].name;

  std::vector<int> tiles, merged;
  for (const Row& row : deal.rows) {
    const std::string category = row.merge ? NameOf(*row.merge, lists) : lists.categories[row.category].name;
    for (const int word : row.words) {
      // Looks for a row that turns into this word. Its tile then bears the merge's name in place
      // of the word.
      const auto source = std::ranges::find_if(
          deal.rows, [&](const Row& other) { return other.merge && other.merge->word == word; });
      // The number is taken before the cell is added, so the first cell gets 0.
      const bool isMerged = source != deal.rows.end();
      (isMerged ? merged : tiles).push_back(static_cast<int>(level["cells"].size()));
      LevelJson& cell = level["cells"].emplace_back();
      cell["word"] = isMerged ? NameOf(*source->merge, lists) : lists.words[word];
      cell["category"] = category;
      if (deal.extraCategory && lists.Fits(word, *deal.extraCategory)) cell["isExtraCategory"] = true;
      if (row.merge) cell["isPictureCategory"] = true;
    }
  }
  for (int attempt = 0; attempt < 3; ++attempt) {
    // Merged tiles stay out of the mixing and go to the end, since they don't lie on the board
    // until their row is complete.
    std::vector<int> order = Mix(tiles, plan, random);
    order.insert(order.end(), merged.begin(), merged.end());
    level["sequences"].emplace_back()["data"] = order;
  }
  for (const int word : deal.backs) level["doubleSidedTiles"].push_back(lists.words[word]);
  return level;
}

void WriteLibrary(const std::filesystem::path& stem, const std::string& name, std::vector<LevelJson> levels,
                  std::size_t mapLength) {
  LevelJson library, map;
  for (std::size_t number = 1; number <= levels.size(); ++number) {
    LevelJson& level = library.emplace_back();
    level["id"] = level["orderNum"] = number;
    level["uuid"] = name + "-" + std::to_string(number);
    // Comes last, so a level's own values win over the ones set here.
    level.update(levels[number - 1]);
  }
  // Goes round: three levels and a length of 5 give 1, 2, 3, 1, 2. A length above 0 needs at least
  // one level.
  for (std::size_t i = 0; i < mapLength; ++i) map.push_back(library[i % levels.size()]["uuid"]);
  std::filesystem::create_directories(stem.parent_path());
  WritePacked(stem.string() + ".json.gz", library);
  WritePacked(stem.string() + "-map.json.gz", map);
}
