/*
 * Supplies the picture-level steps of a game state: which level comes next, how its board is
 * loaded and how a restart is requested.
 */
#include "Features/Modes/Play/PictureModeGameState.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"

namespace Tilvane {

std::optional<LevelInfo> PictureModeGameState::GetNextLevelData() {
  return _pictureLevels->TryGetLevelData();
}

std::unique_ptr<BoardModel> PictureModeGameState::LoadLevel(const LevelInfo& level) {
  return _services.loader.LoadPictureLevel(level);
}

Engine::Task<> PictureModeGameState::RequestLevelRestart() {
  CoreStatePayload payload = RestartPayload(_pictureLevels->LevelId());
  // Both flags are set here, so they hold whatever RestartPayload has filled in.
  payload.isPictureLevel = true;
  payload.isTextLevel = false;
  _services.notifier.RequestPictureLevelGame(
      _services.tracker.WithStartEvent(std::move(payload), LevelStartPlacement::Restart));
  co_return;
}

}  // namespace Tilvane
