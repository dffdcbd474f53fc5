/*
 * Gives GameStateBase the level at the player's place in the default sequence, loads its board,
 * and restarts by requesting the core game again with a payload marked as a restart.
 */
#include "Features/Modes/Play/CoreGameState.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"

namespace Tilvane {

std::optional<LevelInfo> CoreGameState::GetNextLevelData() {
  return _levels.GetLevelData(_services.user.LevelNumInMap());
}

std::unique_ptr<BoardModel> CoreGameState::LoadLevel(const LevelInfo& level) {
  return _services.loader.LoadLevel(level);
}

Engine::Task<> CoreGameState::RequestLevelRestart() {
  _services.notifier.RequestCoreGame(_services.tracker.WithStartEvent(
      RestartPayload(_services.user.LevelNumInMap()), LevelStartPlacement::Restart));
  co_return;
}

}  // namespace Tilvane
