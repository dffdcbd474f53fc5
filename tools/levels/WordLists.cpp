/*
 * Reads categories of words from text files and gives words and categories the indices by which
 * other code refers to them. ReadSections splits a file into headings and their things; ReadLists
 * turns these into categories and a table of which word fits which category, and the merges are
 * built on that. ReadLanguage and ReadPictures start the work on a folder. Indices follow the
 * order in which files and sections are read, so that order must not vary. Faults in the content
 * are gathered as text and thrown together at the end of a step.
 */
#include "WordLists.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <optional>
#include <ranges>
#include <stdexcept>

#include "Spelling.h"

namespace {

std::string Trim(std::string_view text) {
  const auto first = text.find_first_not_of(' ');
  return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(' ') - first + 1));
}

// A word as it is looked up, and as a tile shows it: "Straw~berry" may break at the soft hyphen.
std::string Replace(std::string word, std::string_view hyphen) {
  for (auto at = word.find('~'); at != word.npos; at = word.find('~')) word.replace(at, 1, hyphen);
  return word;
}

// "Round things | 2 | open"
std::optional<Category> ReadHeading(const std::string& heading) {
  std::vector<std::string> fields;
  for (const auto field : heading | std::views::split('|')) fields.push_back(Trim(std::string_view(field)));
  const bool isOpen = fields.size() == 3 && fields[2] == "open";
  if (fields.size() != 2 && !isOpen) return {};
  if (fields[1].size() != 1 || fields[1] < "1" || fields[1] > "5") return {};
  return Category{.name = fields[0], .difficulty = fields[1][0] - '0', .isOpen = isOpen};
}

WordLists ReadLists(const std::vector<std::filesystem::path>& lists, const std::filesystem::path& fitsAlso) {
  WordLists result;
  std::map<std::string, int> words, categories;
  std::string errors;
  const auto complain = [&](const Section& section, const std::string& what) {
    errors += section.place + ": " + what + "\n";
  };

  for (const auto& list : lists) {
    for (const Section& section : ReadSections(list)) {
      std::optional<Category> heading = ReadHeading(section.heading);
      if (!heading) {
        complain(section, "expected \"Name | difficulty\" or \"Name | difficulty | open\", from 1 to 5");
        continue;
      }
      Category& category = *heading;
      category.shelf = list.stem().string();
      for (const std::string& thing : section.things) {
        // A new word gets the next index, and a known one keeps its own. The key has no soft
        // hyphens, so "Straw~berry" and "Strawberry" are one word, and the spelling that comes
        // first is the one kept.
        const auto [word, isNew] = words.try_emplace(Replace(thing, ""), std::ssize(result.words));
        if (isNew) result.words.push_back(Replace(thing, "\u00AD"));
        if (std::ranges::count(category.words, word->second) > 0)
          complain(section, thing + " stands there twice");
        category.words.push_back(word->second);
      }
      if (!categories.try_emplace(category.name, std::ssize(result.categories)).second)
        complain(section, "there is another category " + category.name);
      result.categories.push_back(std::move(category));
    }
  }

  // Read as fits[category][word]. It can be sized only now that all lists are read and the words
  // counted.
  result.fits.assign(result.categories.size(), std::vector<bool>(result.words.size()));
  for (std::size_t i = 0; i < result.categories.size(); ++i) {
    for (const int word : result.categories[i].words) result.fits[i][word] = true;
  }
  for (const Section& section : ReadSections(fitsAlso)) {
    const auto category = categories.find(section.heading);
    if (category == categories.end()) {
      complain(section, "there is no category " + section.heading);
      continue;
    }
    std::vector<bool>& fits = result.fits[category->second];
    for (const std::string& thing : section.things) {
      // Words are looked up first, so a word that itself begins with "all " is still found. They
      // must be written as they are keyed, without "~".
      if (const auto word = words.find(thing); word != words.end()) {
        fits[word->second] = true;
      } else if (const auto other = categories.find(thing.starts_with("all ") ? thing.substr(4) : "");
                 other != categories.end()) {
        // Takes the words that the other category lists, not those that merely fit it, so the
        // order of the sections makes no difference.
        for (const int one : result.categories[other->second].words) fits[one] = true;
      } else {
        complain(section, "no list has " + thing);
      }
    }
  }
  if (!errors.empty()) throw std::runtime_error(errors);
  return result;
}

// Ignores case and soft hyphens: the name "Weather" finds the word "weather". Of several matches
// the first counts.
std::optional<int> Find(const std::vector<std::string>& names, const std::string& name) {
  const auto found = std::ranges::find(names, Folded(name), Folded);
  return found == names.end() ? std::nullopt : std::optional(static_cast<int>(found - names.begin()));
}

// Storm, Fog and others turn into "Weather", which is a word of another category.
void AddMergesIntoNames(WordLists& lists) {
  for (int category = 0; category < std::ssize(lists.categories); ++category) {
    if (const auto word = Find(lists.words, lists.categories[category].name))
      lists.merges.push_back({category, *word, ""});
  }
}

void AddMergesIntoPictures(WordLists& lists, const std::filesystem::path& file) {
  std::vector<std::string> categories;
  for (const Category& category : lists.categories) categories.push_back(category.name);
  std::string errors;
  for (const Section& section : ReadSections(file)) {
    const auto bar = section.heading.find(" | ");
    const auto word = Find(lists.words, section.heading.substr(0, bar));
    if (bar == section.heading.npos || !word)
      errors += section.place + ": expected \"Word of a list | picture\"\n";
    for (const std::string& name : section.things) {
      const auto category = Find(categories, name);
      if (!category) errors += section.place + ": there is no category " + name + "\n";
      // After the first error no more merges are made, though names are still checked. This also
      // keeps bar and the two optionals from being used when they hold nothing.
      if (!errors.empty()) continue;
      for (const std::string& picture : {section.heading.substr(bar + 3), std::string()})
        lists.merges.push_back({*category, *word, picture});
    }
  }
  if (!errors.empty()) throw std::runtime_error(errors);
}

}  // namespace

// A line without a leading blank begins a section, and the indented lines up to the next one hold
// its things, parted by commas.
std::vector<Section> ReadSections(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error(file.string() + " can't be read");
  std::vector<Section> sections;
  std::string line;
  // Blank lines count too, as the number rises even on continue, so the place in a message is the
  // line in the file.
  for (int number = 1; std::getline(in, line); ++number) {
    if (Trim(line).empty()) continue;
    if (!line.starts_with(' ')) {
      sections.push_back({file.string() + ":" + std::to_string(number), Trim(line), {}});
    } else if (!sections.empty()) {
      for (const auto thing : line | std::views::split(',')) {
        if (std::string name = Trim(std::string_view(thing)); !name.empty())
          sections.back().things.push_back(std::move(name));
      }
    }
  }
  return sections;
}

bool WordLists::Deals(int category, int word) const {
  // A word that fits-also.txt adds fits its category without being dealt there. Fits takes the
  // word first, this method the category.
  return Fits(word, category) && std::ranges::count(categories[category].words, word) > 0;
}

bool WordLists::HasAlphabet() const {
  // With 9 words the half is 4, so at most 3 may have wide characters. An empty list has no
  // alphabet, as 0 < 0 is false.
  return std::ranges::count_if(words, HasWideCharacters) < std::ssize(words) / 2;
}

int WordLists::RowCount() const {
  return static_cast<int>(std::ranges::count(categories, false, &Category::onlyMerges));
}

WordLists ReadLanguage(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> lists;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string name = file.path().filename();
    if (name != "fits-also.txt" && name != "merges.txt") lists.push_back(file);
  }
  std::ranges::sort(lists);  // the same everywhere
  WordLists language = ReadLists(lists, folder / "fits-also.txt");

  std::string errors;
  for (const std::string& word : language.words) {
    if (!FitsOnTile(word)) errors += folder.string() + ": " + word + " is too wide for a tile\n";
  }
  if (!errors.empty()) throw std::runtime_error(errors);
  AddMergesIntoNames(language);
  AddMergesIntoPictures(language, folder / "merges.txt");
  return language;
}

WordLists ReadPictures(const std::filesystem::path& folder) {
  WordLists lists = ReadLists({folder / "categories.txt", folder / "merges.txt"}, folder / "fits-also.txt");
  for (Category& category : lists.categories) {
    // The shelf still holds the name of the file here, and the next line overwrites it, so this
    // must come first.
    category.onlyMerges = category.shelf == "merges";
    category.shelf = category.name;  // one list holds all kinds
  }
  AddMergesIntoNames(lists);
  // AddMergesIntoNames leaves the picture empty. Here the words themselves name pictures, so the
  // word of the merge supplies it.
  for (Merge& merge : lists.merges) merge.picture = lists.words[merge.word];
  return lists;
}
