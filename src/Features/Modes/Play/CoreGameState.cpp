#include "Features/Modes/Play/CoreGameState.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Popups/SingleButtonPopup.h"

namespace Tilvane {

namespace {

constexpr float FadeTime = 0.2f, TimeForWin = 1.5f;

// Pictures have a sky of their own.
std::string ScreenOf(const LevelInfo& level) {
  return "Game_" + level.size + (level.pictureLevel && level.size == "6x4" ? "_PL" : "");
}

}  // namespace

Engine::Task<> CoreGameState::OnEnter(CoreStatePayload) {
  UserDataProvider& user = _levels.user;
  const LevelInfo level = _levels.content.GetLevelData(user.LevelNumInMap());
  _screen = co_await _screenService->LoadScreenAssetAsync<GameplayScreen>(ScreenOf(level),
                                                                          ScreenLocation::MainContainer);
  if (!_screen) co_return;
  _board = _levels.loader.LoadLevel(level);
  const bool isHard = level.hardLevel && _levels.application.Config().hardLevelsEnabled;
  _screen->Initialize({user.LevelNum(), user.IsRandomLevel(), isHard}, _board->Level());
  _gameFieldHandler->Initialize({*_screen, *_board});
  _connections.push_back(_gameFieldHandler->LevelWon.Subscribe([this] { CountWin(); }));
  _connections.push_back(_gameFieldHandler->FailedLevel.Subscribe([this] { _work.Start(OfferRestart()); }));
  _connections.push_back(_gameFieldHandler->CompleteLevel.Subscribe([this] { _work.Start(GoOn(*_screen)); }));

  _tutorials->Accompany(*_gameFieldHandler, *_board);
  _sounds.Play(SfxPresetId::LevelStart);
  _screen->Object().SetAlpha(0);
  co_await Engine::FadeTo(_screen->Object(), 1, FadeTime);
}

void CoreGameState::CountWin() {
  _levels.user.IncrementLevelsCompletedTillSegmentUpdate();
  _levels.user.UpdateLevelId();
  _levels.updateAttempts.ConsumeAttempt();
  _levels.updates.RequestContentUpdate();
}

Engine::Task<> CoreGameState::GoOn(GameplayScreen& screen) {
  _sounds.Play(SfxPresetId::WinScreenOpened);
  screen.Celebrate();
  co_await _loop.GameTime().Delay(TimeForWin);
  _notifier.RequestCoreGame({});
}

Engine::Task<> CoreGameState::OfferRestart() {
  _levels.user.IncreaseLevelAttempts();
  co_await _popups.Show<SingleButtonPopup>(
      {.address = "OutOfTimePopup", .sound = SfxPresetId::LoseScreenOpened});
  _gameFieldHandler->OnResetLevel();
  _levels.loader.UpdateSeed(_levels.user.LevelData()->levelAttempt);
  _notifier.RequestCoreGame({});
}

}  // namespace Tilvane
