/*
 * Plays a trivia table through the screen while knowing the level's answers. The looking methods
 * turn visible tile and category views into the level's numbers, and the touching ones turn a
 * number back into the object whose place they press. The answers come from _level, which
 * WaitForTable fills, so CardOf, RightWord, WrongCardFor and the moves built on them need Enter,
 * EnterLevel or WaitForTable to have run first.
 */
#include "Support/TriviaPlayer.h"

#include <algorithm>

#include "Features/Modes/Trivia/Content/TriviaLevelContainer.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Support/Sight.h"

namespace Tilvane {

using Engine::SceneObject;
using Trivia::TriviaModeCategoryView;
using Trivia::TriviaModeTileView;

namespace {

int NumberOf(const TriviaModeTileView& word) { return word.TileId().Index; }
int NumberOf(const TriviaModeCategoryView& card) { return card.CategoryId().Index; }

template <class View>
std::vector<View*> ViewsBelow(const SceneObject* parent) {
  std::vector<View*> views;
  // A null parent gives an empty list rather than a crash; Numbered then ends in its own error,
  // which names the missing number.
  if (!parent) return views;
  for (const SceneObject* object : Sight::VisibleBelow(*parent)) {
    if (View* view = object->Find<View>()) views.push_back(view);
  }
  return views;
}

template <class View>
std::vector<int> NumbersBelow(const SceneObject* parent) {
  std::vector<int> numbers;
  for (const View* view : ViewsBelow<View>(parent)) numbers.push_back(NumberOf(*view));
  return numbers;
}

template <class View>
SceneObject& Numbered(const SceneObject* parent, int number) {
  for (const View* view : ViewsBelow<View>(parent)) {
    if (NumberOf(*view) == number) return view->Object();
  }
  throw std::runtime_error("No " + Engine::NameOf<View>() + " " + std::to_string(number) +
                           " is on the screen.");
}

}  // namespace

std::vector<Trivia::TriviaLevelConfig> TriviaPlayer::LevelsIn(const Engine::Catalog& catalog,
                                                              std::string language) {
  // Only the language counts, not the region: "en-US" is cut to "en" and then raised to "EN", the
  // key for the container.
  language = language.substr(0, 2);
  std::ranges::transform(language, language.begin(), [](char letter) { return std::toupper(letter); });
  return Trivia::TriviaLevelContainer(catalog).GetTriviaLevelContainerData(language).Levels;
}

void TriviaPlayer::Enter() {
  WaitUntil([this] { return TryTap("genericGameModesButtonView"); });
  WaitForTable();
}

void TriviaPlayer::EnterLevel(int number) {
  Progress().SetTutorialShownAndSave();
  // Levels count from 1 here but from 0 in the progress, so level 3 is saved as 2. This must
  // precede Enter, whose WaitForTable reads the index back to pick the answers.
  Progress().SetTotalLevelProgressIndexAndSave(number - 1);
  Enter();
}

void TriviaPlayer::WaitForTable() {
  WaitFor("TriviaGameScreen");
  Wait(1.5);
  const auto levels = LevelsIn(Engine::Catalog(Setup().assets), Setup().language);
  _level = levels.at(static_cast<std::size_t>(Progress().CurrentLevelIndex()));
}

std::vector<int> TriviaPlayer::Cards() const {
  return NumbersBelow<TriviaModeCategoryView>(Find("categoryContainer"));
}

std::vector<int> TriviaPlayer::WordsOnField() const {
  return NumbersBelow<TriviaModeTileView>(Find("tileContainer"));
}

std::set<int> TriviaPlayer::WordsIn(int card) const {
  const std::vector<int> words = NumbersBelow<TriviaModeTileView>(&Card(card));
  return {words.begin(), words.end()};
}

std::vector<int> TriviaPlayer::HintedWords() const {
  std::vector<int> words = WordsOnField();
  // A tile whose face has the default colour is dropped; one with another colour counts as hinted.
  std::erase_if(words, [this](int word) { return ColorOf(Word(word)) == Engine::Color(); });
  return words;
}

int TriviaPlayer::Hearts() const {
  return static_cast<int>(Sight::VisibleBelow(*Find("healthBar"), "heart").size());
}

SceneObject& TriviaPlayer::Word(int word) const {
  // Searches the whole screen, not just tileContainer, so a word that already lies in a card is
  // found too.
  return Numbered<TriviaModeTileView>(Find("TriviaGameScreen"), word);
}

SceneObject& TriviaPlayer::Card(int card) const {
  return Numbered<TriviaModeCategoryView>(Find("categoryContainer"), card);
}

Engine::Color TriviaPlayer::ColorOf(const SceneObject& wordOrCard) const {
  return wordOrCard.Get<Engine::Plate>(wordOrCard.Find<TriviaModeTileView>() ? "face" : "card").GetLook().top;
}

std::optional<int> TriviaPlayer::RightWord(std::optional<int> card) const {
  // Without a card, each visible one will do. Words are tried in field order, so the first that
  // fits is returned.
  const std::vector<int> cards = card ? std::vector{*card} : Cards();
  for (const int word : WordsOnField()) {
    if (std::ranges::count(cards, CardOf(word)) > 0) return word;
  }
  return {};
}

int TriviaPlayer::WrongCardFor(int word) const {
  for (const int card : Cards()) {
    const auto& freeSlots = Card(card).Find<TriviaModeCategoryView>()->CategoryTileContainerQueue;
    if (card != CardOf(word) && !freeSlots.empty()) return card;
  }
  throw std::runtime_error("No other card has a free slot.");
}

void TriviaPlayer::Hold(int word, Engine::Vec2 at) {
  Press(Word(word).CanvasPosition());
  // The finger stays down after this method; Drop lifts it.
  Wait(0.05);
  MoveTo(at);
  Wait(0.05);
}

void TriviaPlayer::Drop(int word, int card) {
  Hold(word, Card(card).CanvasPosition());
  Lift();
}

int TriviaPlayer::PlaceWord(std::optional<int> card) {
  // Waits for a fitting word to be visible, so that value() below has one to give.
  WaitUntil([&] { return RightWord(card).has_value(); });
  const int word = RightWord(card).value();
  Drop(word, CardOf(word));
  return word;
}

int TriviaPlayer::MisplaceWord() {
  const int word = WordsOnField().at(0);
  Drop(word, WrongCardFor(word));
  return word;
}

}  // namespace Tilvane
