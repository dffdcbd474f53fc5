/*
 * Gives the common game flow its daily parts: the level of the payload's stage, the board for the
 * day, the stage display and the restart.
 */
#include "Features/Modes/DailyScreens/DailyGameState.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Modes/Daily/DailyDates.h"

namespace Tilvane {

std::optional<LevelInfo> DailyGameState::GetNextLevelData() { return _levels.SelectedStage(Payload().stage); }

std::unique_ptr<BoardModel> DailyGameState::LoadLevel(const LevelInfo& level) {
  return _services.loader.LoadDailyLevel(Payload().dailyDate, level);
}

Engine::Task<> DailyGameState::OnFieldReady() {
  Screen().InitializeStages(Payload().stage, Record::DailyDayData::TotalStagesNum,
                            GetMonthAndDay(_levels.SelectedLevel().date));
  co_return;
}

Engine::Task<> DailyGameState::RequestLevelRestart() {
  // The day being restarted is already in play, so it is not passed as missed.
  co_await _launcher.TryPlayDay(_levels.SelectedLevel().date, LevelStartPlacement::Restart, false, true);
}

}  // namespace Tilvane
