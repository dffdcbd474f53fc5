/*
 * Shows the tutorials that a level calls for, one at a time. Accompany stores the field and board,
 * which must stay valid while the work runs, and starts ShowTutorials, which awaits each check in
 * turn so that popups don't overlap. A check returns early if its tutorial is done or doesn't
 * apply; otherwise it builds an example from the words of a board and passes it to Show with its
 * callbacks. Show pauses the timers, reports the time spent on each page and marks the tutorial as
 * completed on the last click.
 */
#include "Features/Puzzle/Tutorials/LevelTutorials.h"

#include <algorithm>

#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Puzzle/Board/CategoryName.h"
#include "Features/Puzzle/LevelLoading/LevelLayout.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"

namespace Tilvane {

namespace {

constexpr float BeforeSecondTutorial = 1.3f;

// Words of the category of that tile, and in the given place one that is told apart from them. Hidden
// tiles and those that a merge will make count too, or else the row could stay incomplete.
template <class IsApart>
TutorialDemo::Example ExampleFrom(const BoardModel& board, const Tile& first, std::size_t placeApart,
                                  IsApart isApart) {
  const std::string& category = first.category;
  TutorialDemo::Example example{
      {}, GetShownCategoryName(board.Level(), category), GetColorCategoryData(board.Level(), category)};
  example.showsPictures = board.Level().pictureLevel && !board.Level().textLevel;
  const auto wordOf = [&](const Tile& tile) {
    // A merged tile's word is its category's name, so the board supplies what is shown instead.
    return tile.isPictureCategoryCompleted ? board.ShownWord(tile) : tile.word;
  };
  std::size_t next = 0;
  const auto add = [&](const Tile& tile) {
    // Leaves the apart place free: with placeApart 1 the words fill 0, 2, 3 and so on.
    if (next == placeApart) ++next;
    const bool isNew = std::ranges::count(example.words, wordOf(tile)) == 0;
    if (tile.category == category && isNew && next < example.words.size())
      example.words[next++] = wordOf(tile);
  };
  for (const Tile& tile : board.Level().tileData) {
    // A later match overwrites an earlier one, so the last in tileData stays.
    if (isApart(tile, category)) {
      example.words[placeApart] = wordOf(tile);
    } else {
      add(tile);
    }
  }
  // Adds the merged tiles that don't exist yet; one whose word is already in the row is skipped as
  // a repeat.
  for (const TileInfo& cell : board.PictureCategoryCells())
    add(GetNewMergedTileInfo(cell.word, board.PictureCategoryCells()));
  return example;
}

TutorialDemo::Example WithStranger(const BoardModel& board) {
  // The first visible tile sets the category, so the board must not be empty.
  return ExampleFrom(board, board.VisibleTiles().front(), 1,
                     [](const Tile& tile, const std::string& category) { return tile.category != category; });
}

// For a tutorial that names the category: one that the player has solved already.
TutorialDemo::Example FromLevelBefore(int level, ILevelsConverterHandler& levels) {
  LevelInfo last = levels.GetLevelData(level - 1);
  const auto tiles = std::make_shared<Record::LevelData>(LayOut(last, 0));
  // The temporary board lasts until WithStranger has returned.
  return WithStranger(BoardModel(tiles, last.pictureCategoryCells, {}));
}

TutorialDemo::Example WithExtraWord(const BoardModel& board) {
  return ExampleFrom(board, board.VisibleTiles().front(), 2,
                     [](const Tile& tile, const std::string& category) {
                       // The extra word shares the category, so the flag is what tells it apart.
                       return tile.category == category && tile.isExtraCategory;
                     });
}

TutorialDemo::Example WithCipher(const BoardModel& board) {
  // Needs a visible ciphered tile, which ShowCipherWordsTutorial checks for first.
  const Tile& ciphered =
      *std::ranges::find_if(board.VisibleTiles(), [&](const Tile& tile) { return board.IsCiphered(tile); });
  // The tile is recognized by its address, so VisibleTiles must give references into the level's
  // tileData.
  TutorialDemo::Example example = ExampleFrom(
      board, ciphered, 1, [&](const Tile& tile, const std::string&) { return &tile == &ciphered; });
  // The row keeps the plain word in place 1, and this is its ciphered form.
  example.cipher = board.ShownWord(ciphered);
  example.cipherType = board.Specials().cipherWords.type;
  return example;
}

void AddMerge(const BoardModel& board, TutorialDemo::Example& example) {
  const auto part = std::ranges::find(board.VisibleTiles(), true, &Tile::isPictureCategory);
  // A board with no visible picture part leaves the example as it was.
  if (part == board.VisibleTiles().end()) return;
  for (const Tile& tile : board.VisibleTiles()) {
    if (tile.isPictureCategory && tile.category == part->category) example.merging.push_back(tile.word);
  }
  example.merged = board.ShownWord(GetNewMergedTileInfo(part->category, board.PictureCategoryCells()));
  example.mergingColors = GetColorCategoryData(board.Level(), part->category);
}

}  // namespace

void LevelTutorials::Accompany(GameFieldHandler& field, const BoardModel& board) {
  _field = &field;
  _board = &board;
  _work.Start(ShowTutorials());
}

Engine::Task<> LevelTutorials::ShowTutorials() {
  co_await CheckFirstTutorial();
  co_await ShowCategoryHintTutorial();
  co_await ShowCipherWordsTutorial();
  co_await ShowDoubleSidedTileTutorial();
  co_await ShowPictureLevelTutorial();
  // Subscribed after the opening tutorials, so that this popup can't appear on top of them.
  _extraCategory = _field->OpenExtraCategoryView.Subscribe([this] { _work.Start(CheckSecondTutorial()); });
  // A resumed level may be in its extra phase already.
  if (!_field->IsDefaultCategory()) co_await CheckSecondTutorial();
}

Engine::Task<> LevelTutorials::CheckFirstTutorial() {
  const bool isTextLevel = _board->Level().textLevel;
  const Record::UserData& user = _user.UserData();
  // Text levels keep their own flag, so a player can see this tutorial once in each form.
  if (isTextLevel ? user.firstTutorialTextLevelCompleted : user.firstTutorialCompleted) co_return;
  TutorialDemo::Example example = WithStranger(*_board);
  example.hintWordCount = _features.application.Config().boosterDefaultWordCount;
  // Has to come before the example is moved into Show.
  if (isTextLevel) AddMerge(*_board, example);
  // The callbacks refer to this coroutine's locals, which live on because Show is awaited.
  co_await Show({.popup = {.address = isTextLevel ? "TutorialFirstScreenText" : "TutorialFirstScreen"},
                 .example = std::move(example),
                 .pageRead =
                     [&](int step, float seconds) {
                       _user.UpdateTutorialTime(seconds, false);
                       _analytics.SendFirstTutorialStep(step, isTextLevel);
                     },
                 .complete = [&] { _user.CompleteFirstTutorial(isTextLevel); }});
}

Engine::Task<> LevelTutorials::ShowCategoryHintTutorial() {
  const Config::ApplicationData& application = _features.application.Config();
  // Needs the feature on, the tutorial not yet done and the configured level passed.
  if (!application.categoryHintEnabled || _user.UserData().categoryHintTutorialCompleted ||
      !_user.HasPassed(application.categoryHintActivateAfterLevel)) {
    co_return;
  }
  _haptics.Play(HapticsType::MediumImpact);
  co_await Show({.popup = {.address = "CategoryHintTutorial",
                           .analytics = {.name = "category_tutorial",
                                         .placement = "in_game",
                                         .levelType = ToAnalytics(_field->GetLevelType()),
                                         .levelNum = _user.LevelNum()}},
                 .example = FromLevelBefore(_user.LevelNum(), _features.levels),
                 .complete = [this] { _user.CompleteCategoryHintTutorial(); }});
}

Engine::Task<> LevelTutorials::ShowCipherWordsTutorial() {
  const CipherWordsType type = _board->Specials().cipherWords.type;
  const bool isAnagram = type == CipherWordsType::Anagram;
  Record::UserData& user = _user.UserData();
  // A reference into the user's record, so setting it through complete changes what Save stores.
  bool& hasShown = isAnagram ? user.anagramData.hasShownTutorial : user.blanksData.hasShownTutorial;
  // With no ciphered word in view the flag stays unset, and a later level can still show the
  // tutorial.
  if (hasShown || !_board->IsAnyCipherWordVisible()) co_return;
  const auto complete = [&] {
    hasShown = true;
    _user.Save();
  };
  co_await Show({.popup = {.address = isAnagram ? "TutorialAnagram" : "TutorialBlanks"},
                 .example = WithCipher(*_board),
                 .hasPageSound = true,
                 .pageRead =
                     [&](int step, float seconds) {
                       // The analytics take whole seconds: 3.8 is sent as 3.
                       _analytics.SendCipherWordsStep(step, static_cast<int>(seconds), type);
                     },
                 .complete = complete});
  if (!hasShown) complete();  // a popup that can't be loaded is not tried again
}

Engine::Task<> LevelTutorials::ShowDoubleSidedTileTutorial() {
  DoubleSidedTileService& service = _features.doubleSidedTiles;
  // The service is asked last, after the board has shown that it has such tiles and isn't a text
  // level.
  if (_board->Specials().doubleSided.empty() || _board->Level().textLevel || !service.RequiredTutorialPopup())
    co_return;
  co_await Show(
      {.popup = {.address = "TutorialDoubleSidedTile"},
       .example = WithStranger(*_board),
       .hasPageSound = true,
       .pageRead = [this](int step,
                          float seconds) { _analytics.SendDoubleSidedStep(step, static_cast<int>(seconds)); },
       .complete = [&] { service.CompleteTutorial(); }});
}

Engine::Task<> LevelTutorials::ShowPictureLevelTutorial() {
  IPictureLevelTutorialSettings& settings = _features.pictureLevels;
  if (!_board->Level().pictureLevel || !settings.RequiredTutorialPopup()) co_return;
  // The timer setting picks between two templates; the example and the callbacks are the same.
  co_await Show(
      {.popup = {.address = settings.IsTimerEnabled() ? "TutorialPictureLevelTimer" : "TutorialPictureLevel"},
       .example = WithStranger(*_board),
       .hasPageSound = true,
       .pageRead =
           [this](int step, float seconds) {
             _analytics.SendPictureStep(step, static_cast<int>(seconds), _field->GetLevelType());
           },
       .complete = [&] { settings.CompleteTutorial(); }});
}

Engine::Task<> LevelTutorials::CheckSecondTutorial() {
  const bool isTextLevel = _board->Level().textLevel;
  const Record::UserData& user = _user.UserData();
  if (isTextLevel ? user.secondTutorialTextLevelCompleted : user.secondTutorialCompleted) co_return;
  // Paused before the delay, so that the wait doesn't cost the player time.
  const auto pause = _field->PauseTimers();
  co_await _loop.GameTime().Delay(BeforeSecondTutorial);
  // The game goes on during the delay, so the board may have been finished or closed by now.
  if (_board->IsLevelComplete() || _board->IsClosed()) co_return;
  co_await Show({.popup = {.address = isTextLevel ? "TutorialSecondScreenText" : "TutorialSecondScreen"},
                 .example = WithExtraWord(*_board),
                 .pageRead =
                     [&](int step, float seconds) {
                       // The count starts with the first click, so step 1 reports the stored time.
                       if (step > 1) _user.UpdateTutorialTime(seconds, false);
                       _analytics.SendSecondTutorialStep(step, isTextLevel);
                     },
                 .complete = [&] { _user.CompleteSecondTutorial(isTextLevel); }});
}

Engine::Task<> LevelTutorials::Show(Tutorial tutorial) {
  // Held until the popup has closed and this coroutine ends.
  const auto pause = _field->PauseTimers();
  double since = _loop.GameTime().Now();
  const auto report = [&](int step) {
    const double now = _loop.GameTime().Now();
    // Takes the time since the last click and restarts the count: begun at 10 and clicked at 12
    // and 15.5, the pages report 2 and 3.5 seconds.
    const double shown = now - std::exchange(since, now);
    if (tutorial.pageRead) tutorial.pageRead(step, static_cast<float>(shown));
  };
  // Declared outside the callback so that the clicks stay connected while the popup is open.
  Engine::Connection next, last;
  co_await _popups.Show<TutorialScreen>(tutorial.popup, [&](TutorialScreen& screen) {
    // The example is moved out, so a Tutorial can be shown only once.
    screen.Initialize(std::move(tutorial.example), _features.loader.GetCurrentLevelSize());
    next = screen.NextButtonClick.Subscribe([&] {
      report(screen.CurrentPage());
      if (tutorial.hasPageSound) _sounds.Play(SfxPresetId::PopupOpened);
    });
    last = screen.ContinueButtonClick.Subscribe([&] {
      // The last page has no next click, so its time is reported here.
      report(screen.CurrentPage());
      tutorial.complete();  // before the fade, in case the game ends during it
    });
  });
}

}  // namespace Tilvane
