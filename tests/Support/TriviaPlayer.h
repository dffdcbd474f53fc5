#pragma once

#include <set>

#include "Features/Modes/Trivia/Content/TriviaLevelConfig.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {

// A player of trivia who knows the answers, and sees and touches only what is on the screen. Words and cards
// are numbered as in the level.
class TriviaPlayer : public MenuPlayer {
 public:
  using MenuPlayer::MenuPlayer;

  static std::vector<Trivia::TriviaLevelConfig> LevelsIn(const Engine::Catalog& catalog,
                                                         std::string language);

  // From the menu to a table on which everything has appeared. A tutorial is left open.
  void Enter();
  void EnterLevel(int number);  // as one who has seen the tutorial
  void WaitForTable();          // for a level that has started by itself

  Trivia::TriviaProgressDataProvider& Progress() const { return Get<Trivia::TriviaProgressDataProvider>(); }
  const Trivia::TriviaLevelConfig& Level() const { return _level; }

  // --- Looking ---
  std::vector<int> Cards() const;         // from left to right
  std::vector<int> WordsOnField() const;  // in their slots, row by row
  std::set<int> WordsIn(int card) const;
  std::vector<int> HintedWords() const;
  int Hearts() const;
  int CardOf(int word) const {
    return _level.PlayfieldWords.at(static_cast<std::size_t>(word)).CategoryIndex;
  }
  Engine::SceneObject& Word(int word) const;
  Engine::SceneObject& Card(int card) const;
  Engine::Color ColorOf(const Engine::SceneObject& wordOrCard) const;

  // A word on the field that belongs to an open card, or to this one; and a card that a word doesn't fit.
  std::optional<int> RightWord(std::optional<int> card = {}) const;
  int WrongCardFor(int word) const;

  // --- Touching. None of these waits for the animation. ---
  void Hold(int word, Engine::Vec2 at);
  void Drop(int word, int card);
  int PlaceWord(std::optional<int> card = {});  // returns the word
  int MisplaceWord();

 private:
  Trivia::TriviaLevelConfig _level;
};

}  // namespace Tilvane
