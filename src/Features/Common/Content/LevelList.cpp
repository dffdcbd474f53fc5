/*
 * Serves levels from one large JSON text without parsing it all. The constructor scans the text
 * once, notes where each level lies under its uuid, and then lines up those spans in the order of
 * the map. Read cuts out one span and parses it, so the spans are valid only for the unchanged
 * _library.
 */
#include "Features/Common/Content/LevelList.h"

#include <string_view>
#include <unordered_map>

namespace Tilvane {

namespace {

constexpr std::size_t None = std::string_view::npos;

// The position of the quote that closes the string opened at `quote`.
std::size_t ClosingQuote(std::string_view json, std::size_t quote) {
  // Jumps from one quote or backslash to the next and passes over the character after a backslash.
  // In "a\"b", opened at 0, it meets the backslash at 2, resumes at 4 and returns 5. An unclosed
  // string gives None.
  std::size_t i = json.find_first_of("\"\\", quote + 1);
  while (i != None && json[i] == '\\') i = json.find_first_of("\"\\", i + 2);
  return i;
}

// A string is a key if a colon follows it, blanks aside.
bool IsKey(std::string_view json, std::size_t closingQuote) {
  const std::size_t next = json.find_first_not_of(" \t\r\n", closingQuote + 1);
  return next != None && json[next] == ':';
}

}  // namespace

// Indexes the library by scanning quotes and brackets only, which is much faster than parsing it.
LevelList::LevelList(std::string library, const std::string& map) : _library(std::move(library)) {
  // Views the member, since the parameter has been moved from.
  const std::string_view json = _library;
  std::unordered_map<std::string_view, Part> levels;
  std::string_view key, id;
  std::size_t start = 0;
  int depth = 0;
  for (std::size_t i = 0; i < json.size(); ++i) {
    const char c = json[i];
    if (c == '"') {
      const std::size_t end = ClosingQuote(json, i);
      if (end == None) return;
      // Depth 1 is the array and depth 2 a level's own members, so a uuid in a nested object is
      // ignored.
      if (depth == 2) {
        const std::string_view text = json.substr(i + 1, end - i - 1);
        if (IsKey(json, end)) {
          key = text;
        } else if (key == "uuid") {
          id = text;
        }
      }
      // Skips the whole string, so brackets inside it don't change the depth.
      i = end;
    } else if (c == '[' || c == '{') {
      if (++depth == 2) {
        start = i;
        id = {};
      }
    } else if (c == ']' || c == '}') {
      if (--depth != 1) continue;
      // Keeps the first of two equal ids, though both are counted. In [{"uuid":"a"}] the level
      // starts at 1 and closes at 12, so its length is 12.
      levels.try_emplace(id, start, i + 1 - start);
      ++_libraryCount;
    }
  }
  // Unbalanced brackets leave the list empty, because _levels is filled only below.
  if (depth != 0) return;

  std::vector<std::string> ids;
  Velmora::FromJson(map, ids);
  for (const std::string& played : ids) {
    const auto found = levels.find(played);
    found != levels.end() ? _levels.push_back(found->second) : _missingIds.push_back(played);
  }
}

bool LevelList::IsWhole() const {
  for (int index = 0; index < Count(); ++index) {
    const auto level = Read(index);
    if (!level || !level->IsSound()) return false;
  }
  // An empty list passes the loop, but isn't whole.
  return Count() > 0;
}

std::optional<LevelInfo> LevelList::Read(int index) const {
  if (index < 0 || index >= Count()) return {};
  LevelInfo level;
  const Part& part = _levels[index];
  Velmora::FromJson(std::string_view(_library).substr(part.start, part.length), level);
  // A level without cells counts as damaged.
  return level.cells.empty() ? std::nullopt : std::optional(std::move(level));
}

}  // namespace Tilvane
