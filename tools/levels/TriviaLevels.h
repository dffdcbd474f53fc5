#pragma once

#include <filesystem>
#include <iosfwd>
#include <span>
#include <string>
#include <vector>

#include "TriviaQuestions.h"

struct TriviaWord {
  std::string text;
  int card;
};

struct TriviaLevel {
  std::vector<const Question*> cards;  // in the order in which they open
  std::vector<TriviaWord> words;       // in the order in which they come to the table
};

// As many levels as the questions carry: 120, 60 or 30, harder as they go. They point into the questions.
std::vector<TriviaLevel> DealTrivia(const std::vector<Question>& questions, std::string_view language);

// Whether a word of an open card lies on the table until the last is placed; given is each word's card. One
// run proves it for every order of play, because a right drop never takes another away.
bool CanBeWon(std::span<const int> cardOfWord);

// deal trivia: writes the levels of a language to "<levels>/trivia/<language>.json.gz".
void WriteTrivia(const std::filesystem::path& content, const std::string& language,
                 const std::filesystem::path& levels);

// deal trivia-sample: prints random levels, card by card.
void PrintTrivia(std::ostream& out, const std::filesystem::path& content, const std::string& language,
                 int count, int seed);
