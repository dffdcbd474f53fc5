/*
 * Shows the tutorials that a level calls for, each on a popup screen with five example words taken
 * from the board. Accompany starts the opening tutorials at once and subscribes the second one to
 * the opening of the extra category. Both paths end in Show, which holds the timers while the
 * screen is up, and the user's progress is recorded after it returns.
 */
#include "Features/Tutorials/LevelTutorials.h"

#include <algorithm>

namespace Tilvane {

namespace {

constexpr float BeforeSecondTutorial = 1.3f;

// Four of a category, around a stranger.
TutorialDemo::Words WordsOf(const BoardModel& board) {
  TutorialDemo::Words words;
  const std::string category = board.VisibleTiles().front().category;
  // The first tile sets the category. Its words fill places 0, 2, 3 and 4, because the step from 0
  // skips place 1, which is kept for the stranger.
  std::size_t next = 0;
  for (const Tile& tile : board.VisibleTiles()) {
    if (tile.category != category) {
      // Each tile of another category overwrites this place, so the last one stays.
      words[1] = tile.word;
    } else if (next < words.size()) {
      words[next] = tile.word;
      next += next == 0 ? 2 : 1;
    }
  }
  return words;
}

// A complete row, with the word of the extra category in the third place.
TutorialDemo::Words WordsWithExtraCategory(const BoardModel& board) {
  TutorialDemo::Words words;
  for (int x = 0; x < std::ssize(words); ++x) words[x] = board.At({x, 0})->word;
  const auto extra = std::ranges::find_if(board.VisibleTiles(), &Tile::isExtraCategory);
  const auto place = std::ranges::find(words, extra->word);
  // If the extra word is already in the row, it trades places with the third word, so that no word
  // appears twice: A B C D X becomes A B X D C. If it isn't, it replaces the third word.
  if (place != words.end()) *place = words[2];
  words[2] = extra->word;
  return words;
}

}  // namespace

void LevelTutorials::Accompany(IGameFieldHandler& field, const BoardModel& board) {
  // The tasks below read both pointers, so they are set first, and the field and the board must
  // outlive the tutorials.
  _field = &field;
  _board = &board;
  _extraCategory = field.OpenExtraCategoryView.Subscribe([this] { _work.Start(ShowSecondTutorial()); });
  _work.Start(ShowTutorials());
}

Engine::Task<> LevelTutorials::ShowTutorials() {
  const Record::LevelData& level = _board->Level();
  const Record::UserData& user = _user.UserData();
  // Text levels and other levels have separate flags, so a player can get the first tutorial once
  // for each kind.
  if (!(level.textLevel ? user.firstTutorialTextLevelCompleted : user.firstTutorialCompleted)) {
    co_await Show(level.textLevel ? "TutorialFirstScreenText" : "TutorialFirstScreen", WordsOf(*_board));
    _user.CompleteFirstTutorial(level.textLevel);
  }
  const Config::ApplicationData& application = _application.Config();
  // The comparison is strict: with a value of 5, the hint tutorial first appears at level 6.
  if (application.categoryHintEnabled && !user.categoryHintTutorialCompleted &&
      _user.LevelNumInMap() > application.categoryHintActivateAfterLevel) {
    _haptics.Play(HapticsType::MediumImpact);
    co_await Show("CategoryHintTutorial", WordsOf(*_board));
    _user.CompleteCategoryHintTutorial();
  }
  if (!_board->Specials().doubleSided.empty() && _doubleSidedTiles.RequiredTutorialPopup()) {
    co_await Show("TutorialDoubleSidedTile", WordsOf(*_board));
    _doubleSidedTiles.CompleteTutorial();
  }
}

Engine::Task<> LevelTutorials::ShowSecondTutorial() {
  const bool isTextLevel = _board->Level().textLevel;
  const Record::UserData& user = _user.UserData();
  if (isTextLevel ? user.secondTutorialTextLevelCompleted : user.secondTutorialCompleted) co_return;
  co_await _loop.GameTime().Delay(BeforeSecondTutorial);
  if (_board->IsLevelComplete()) co_return;  // it was already in place
  co_await Show(isTextLevel ? "TutorialSecondScreenText" : "TutorialSecondScreen",
                WordsWithExtraCategory(*_board));
  _user.CompleteSecondTutorial(isTextLevel);
}

Engine::Task<> LevelTutorials::Show(std::string address, TutorialDemo::Words words) {
  // Held until the coroutine ends, so the timers also stand still while the screen loads and
  // hides.
  const auto pause = _field->PauseTimers();
  auto* const screen = co_await _screenService->LoadScreenAssetAsync<TutorialScreen>(
      std::move(address), ScreenLocation::PopupContainer);
  if (!screen) co_return;
  _sounds.Play(SfxPresetId::PopupOpened);
  const Record::LevelData& level = _board->Level();
  co_await screen->ShowAndWaitToClose(words, GetColorCategoryData(level, level.allCategories.front()),
                                      level.size);
  co_await screen->HideAndDestroy();
}

}  // namespace Tilvane
