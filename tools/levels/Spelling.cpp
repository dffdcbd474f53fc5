/*
 * Measures and compares words by decoding their UTF-8 into code points, on which the rules for
 * width, script and case then work. LettersOf does the decoding and throws on bytes that are no
 * UTF-8, so the functions built on it throw as well. Columns come from ColumnsOf, in which a soft
 * hyphen takes none.
 */
#include "Spelling.h"

#include <algorithm>
#include <stdexcept>
#include <utf8proc.h>
#include <vector>

namespace {

using Letter = utf8proc_int32_t;

constexpr Letter softHyphen = 0xAD;
constexpr int lineWidth = 10;

std::vector<Letter> LettersOf(std::string_view text) {
  std::vector<Letter> letters;
  for (std::string_view left = text; !left.empty();) {
    const auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(left.data()),
                                         std::ssize(left), &letters.emplace_back());
    // An error comes as a negative length, and must be caught before remove_prefix, which would
    // take it for a huge size.
    if (length < 0) throw std::runtime_error(std::string(text) + " is not UTF-8");
    left.remove_prefix(length);
  }
  return letters;
}

int ColumnsOf(Letter letter) { return letter == softHyphen ? 0 : utf8proc_charwidth(letter); }
bool IsWide(Letter letter) { return ColumnsOf(letter) > 1; }
bool IsHangul(Letter letter) { return letter >= 0xAC00 && letter <= 0xD7A3; }

bool IsOfAlphabet(Letter letter) {
  const auto category = utf8proc_category(letter);
  return category == UTF8PROC_CATEGORY_LU || category == UTF8PROC_CATEGORY_LL;
}

}  // namespace

int WidthOf(std::string_view text) {
  int width = 0;
  for (const Letter letter : LettersOf(text)) width += ColumnsOf(letter);
  return width;
}

bool FitsOnTile(std::string_view word) {
  int width = 0;
  for (const Letter letter : LettersOf(word)) {
    const bool isBreak = letter == ' ' || letter == '-' || letter == softHyphen;
    // Chinese and Japanese break between any two characters, and may fill two lines.
    const bool hasTwoLines = IsWide(letter) && !IsHangul(letter);
    // A break begins a new line at 0, and the mark itself counts for neither line. Ten Han
    // characters pass as 10, since they can stand as two lines of five; ten Hangul syllables count
    // 20 and fail.
    width = isBreak ? 0 : width + (hasTwoLines ? 1 : ColumnsOf(letter));
    if (width > lineWidth) return false;
  }
  return true;
}

bool CanBeCiphered(std::string_view word) {
  const auto letters = LettersOf(word);
  // Code points are counted, not bytes: "Äpfel" has 5, in 6 bytes.
  return letters.size() >= 5 && letters.size() <= 10 && std::ranges::all_of(letters, IsOfAlphabet);
}

bool CanBreak(std::string_view word) { return word.contains("\u00AD"); }

bool HasWideCharacters(std::string_view word) { return std::ranges::any_of(LettersOf(word), IsWide); }

std::string Folded(std::string_view word) {
  std::string folded;
  for (const Letter letter : LettersOf(word)) {
    utf8proc_uint8_t bytes[4];
    if (letter != softHyphen)
      folded.append(bytes, bytes + utf8proc_encode_char(utf8proc_tolower(letter), bytes));
  }
  return folded;
}
