/*
 * Shows the time popup, waits for the answer, grants the time on Get and reports the choice. Show
 * takes the reward from the configuration by board size, and the popup's address, sound and
 * analytics by whether time has run out.
 */
#include "Features/Modes/Play/TimeOffer.h"

#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

namespace {

const char* ActionOf(LimitationResult result) {
  switch (result) {
    case LimitationResult::Get: return "add_time";
    case LimitationResult::Restart: return "restart";
    case LimitationResult::Skip: return "skip_level";
    case LimitationResult::Cancel: break;
  }
  return "close";
}

PopupRequest RequestFor(bool isOutOfTime, bool canSkip) {
  if (!isOutOfTime) {
    return {.address = "MoreTimePopup",
            .analytics = {.name = "need_more_time", .placement = "in_game", .type = "click"}};
  }
  return {.address = "OutOfTimePopup",
          .sound = SfxPresetId::LoseScreenOpened,
          .analytics = {.name = canSkip ? "skip_level" : "out_of_time", .placement = "in_game"}};
}

}  // namespace

Engine::Task<LimitationResult> TimeOffer::Show(const CoreStatePayload& level, GameFieldHandler& field,
                                               bool isOutOfTime, bool canSkip) {
  const Config::TimerData timer = _configs.GetConfig().data.configs.timer;
  const int reward = field.IsDefaultSize() ? timer.timePerReward_6x4 : timer.timePerReward_7x5;
  PopupRequest request = RequestFor(isOutOfTime, canSkip);
  // A reference into the request, so the level fields set below travel with it to the popup
  // service.
  PopupEvent& event = request.analytics;
  event.levelType = ToAnalytics(level.levelType);
  event.levelNum = _user.LevelNum();

  const auto answer = co_await _popups.Show<GetTimePopup>(request, [&](GetTimePopup& popup) {
    popup.Initialize({reward, static_cast<float>(timer.timePopupAutoRestartTime), canSkip, event.levelType});
  });
  // The popup ended without a choice. With time out this counts as Restart, since Cancel would
  // leave the board locked; no action event is sent.
  if (!answer) co_return isOutOfTime ? LimitationResult::Restart : LimitationResult::Cancel;

  if (answer == LimitationResult::Get) Grant(reward, field);
  // From here on, levels of other types report their own number; the popup was requested with the
  // player's LevelNum.
  if (level.levelType != LevelType::Default) event.levelNum = level.levelNumber;
  _analytics.SendPopupActionEvent(event, ActionOf(*answer));
  co_return *answer;
}

void TimeOffer::Grant(int seconds, GameFieldHandler& field) {
  if (seconds < 1) {
    Logger().Error("Config's parameter for limitation reward is invalid, value: {0}", seconds);
  }
  // The limit is raised first, so the field continues with the new time in place.
  _user.IncreaseLimitationTimeLimit(static_cast<float>(seconds));
  field.OnContinueFailedLevel();
}

}  // namespace Tilvane
