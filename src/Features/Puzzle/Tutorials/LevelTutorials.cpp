#include "Features/Puzzle/Tutorials/LevelTutorials.h"

#include <algorithm>

namespace Tilvane {

namespace {

constexpr float BeforeSecondTutorial = 1.3f;

// Words of the category of that tile, and in the given place one that is told apart from them.
template <class IsApart>
TutorialDemo::Example ExampleFrom(const BoardModel& board, const Tile& first, std::size_t placeApart,
                                  IsApart isApart) {
  const std::string& category = first.category;
  TutorialDemo::Example example{{}, category, GetColorCategoryData(board.Level(), category)};
  std::size_t next = 0;
  for (const Tile& tile : board.VisibleTiles()) {
    if (next == placeApart) ++next;
    if (isApart(tile, category)) {
      example.words[placeApart] = tile.word;
    } else if (tile.category == category && next < example.words.size()) {
      example.words[next++] = tile.word;
    }
  }
  return example;
}

TutorialDemo::Example WithStranger(const BoardModel& board) {
  return ExampleFrom(board, board.VisibleTiles().front(), 1,
                     [](const Tile& tile, const std::string& category) { return tile.category != category; });
}

TutorialDemo::Example WithExtraWord(const BoardModel& board) {
  return ExampleFrom(board, board.VisibleTiles().front(), 2,
                     [](const Tile& tile, const std::string& category) {
                       return tile.category == category && tile.isExtraCategory;
                     });
}

TutorialDemo::Example WithCipher(const BoardModel& board) {
  const Tile& ciphered =
      *std::ranges::find_if(board.VisibleTiles(), [&](const Tile& tile) { return board.IsCiphered(tile); });
  TutorialDemo::Example example = ExampleFrom(
      board, ciphered, 1, [&](const Tile& tile, const std::string&) { return &tile == &ciphered; });
  example.cipher = board.ShownWord(ciphered);
  return example;
}

}  // namespace

void LevelTutorials::Accompany(IGameFieldHandler& field, const BoardModel& board) {
  _field = &field;
  _board = &board;
  _extraCategory = field.OpenExtraCategoryView.Subscribe([this] { _work.Start(ShowSecondTutorial()); });
  _work.Start(ShowTutorials());
}

Engine::Task<> LevelTutorials::ShowTutorials() {
  const Record::LevelData& level = _board->Level();
  Record::UserData& user = _user.UserData();
  if (!(level.textLevel ? user.firstTutorialTextLevelCompleted : user.firstTutorialCompleted)) {
    co_await Show(level.textLevel ? "TutorialFirstScreenText" : "TutorialFirstScreen", WithStranger(*_board),
                  [&] { _user.CompleteFirstTutorial(level.textLevel); });
  }
  const Config::ApplicationData& application = _application.Config();
  if (application.categoryHintEnabled && !user.categoryHintTutorialCompleted &&
      _user.LevelNumInMap() > application.categoryHintActivateAfterLevel) {
    _haptics.Play(HapticsType::MediumImpact);
    co_await Show("CategoryHintTutorial", WithStranger(*_board),
                  [this] { _user.CompleteCategoryHintTutorial(); });
  }
  if (_board->IsAnyCipherWordVisible()) {
    const bool isAnagram = _cipherWords.Type() == CipherWordsType::Anagram;
    bool& hasShown = isAnagram ? user.anagramData.hasShownTutorial : user.blanksData.hasShownTutorial;
    if (!hasShown) {
      co_await Show(isAnagram ? "TutorialAnagram" : "TutorialBlanks", WithCipher(*_board), [&] {
        hasShown = true;
        _user.Save();
      });
    }
  }
  if (!_board->Specials().doubleSided.empty() && _doubleSidedTiles.RequiredTutorialPopup()) {
    co_await Show("TutorialDoubleSidedTile", WithStranger(*_board),
                  [this] { _doubleSidedTiles.CompleteTutorial(); });
  }
  // The game may have ended before it was read.
  if (_board->IsExtraCategoryStarted()) co_await ShowSecondTutorial();
}

Engine::Task<> LevelTutorials::ShowSecondTutorial() {
  const bool isTextLevel = _board->Level().textLevel;
  const Record::UserData& user = _user.UserData();
  if (isTextLevel ? user.secondTutorialTextLevelCompleted : user.secondTutorialCompleted) co_return;
  co_await _loop.GameTime().Delay(BeforeSecondTutorial);
  if (_board->IsLevelComplete()) co_return;  // it was already in place
  co_await Show(isTextLevel ? "TutorialSecondScreenText" : "TutorialSecondScreen", WithExtraWord(*_board),
                [&] { _user.CompleteSecondTutorial(isTextLevel); });
}

Engine::Task<> LevelTutorials::Show(std::string address, TutorialDemo::Example example,
                                    std::function<void()> complete) {
  const auto pause = _field->PauseTimers();
  double since = _loop.GameTime().Now();
  const auto countPage = [&] {
    const double now = _loop.GameTime().Now();
    _user.UpdateTutorialTime(static_cast<float>(now - std::exchange(since, now)), false);
  };
  Engine::Connection next, last;
  co_await _popups.Show<TutorialScreen>({.address = std::move(address)}, [&](TutorialScreen& screen) {
    screen.Initialize(std::move(example), _board->Level().size);
    next = screen.NextButtonClick.Subscribe(countPage);
    last = screen.ContinueButtonClick.Subscribe([&] {
      countPage();
      complete();  // before the fade, in case the game ends during it
    });
  });
}

}  // namespace Tilvane
