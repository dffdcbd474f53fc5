#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

// What the cards of the trivia mode ask in one language. content/README.md tells how the lists are written.

struct Question {
  std::string name;
  int difficulty;  // 1 to 5
  std::string picture;
  std::vector<std::string> answers;  // as a tile shows them, the best known first
  std::set<std::string> fits;        // folded: the answers, and all else that a player could take for one
  std::set<std::string> subjects;    // those of its picture

  bool Fits(const std::string& word) const;
  bool CanMeet(const Question& other) const;  // they have no subject, and so no picture, in common
};

// Reads "trivia/<language>.txt" of the content folder. Throws with all that is wrong in it.
std::vector<Question> ReadQuestions(const std::filesystem::path& content, const std::string& language);

// Whether a card can show it: two lines of 14 columns, broken at a blank, a hyphen or a soft one.
bool FitsOnCard(std::string_view name);
