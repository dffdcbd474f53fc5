#pragma once

#include <filesystem>
#include <string>
#include <vector>

// What can lie on the tiles of a language, or on those of picture levels. content/README.md tells how the
// lists are written.

struct Category {
  std::string name;
  int difficulty;           // 1 to 5
  std::string shelf;        // where its neighbours are of the same kind: the file it stands in
  std::vector<int> words;   // indexes of WordLists::words
  bool isOpen = false;      // nearly anything would pass in it, so its fits are never complete
  bool onlyMerges = false;  // never a row that stays
};

// A row that turns into a word of another row when it is solved: Poodle, Beagle and others into "Dog".
struct Merge {
  int category;
  int word;
  std::string picture;  // that stands for the word, in capital letters; empty when the word itself is shown
};

struct WordLists {
  std::vector<std::string> words;  // as a tile shows them
  std::vector<Category> categories;
  std::vector<Merge> merges;
  std::vector<std::vector<bool>> fits;  // [category][word]: would pass in its row, dealt there or not

  bool Fits(int word, int category) const { return fits[category][word]; }
  bool Deals(int category, int word) const;  // is a word of the category itself
  bool HasAlphabet() const;                  // else its words can't be garbled
  int RowCount() const;                      // categories whose rows can stay
};

// All content lists are made of these: a heading, and below it, indented, things with commas between them.
struct Section {
  std::string place;  // file and line of the heading
  std::string heading;
  std::vector<std::string> things;
};
std::vector<Section> ReadSections(const std::filesystem::path& file);

// They throw with all that is wrong in the lists.
WordLists ReadLanguage(const std::filesystem::path& folder);
WordLists ReadPictures(const std::filesystem::path& folder);
