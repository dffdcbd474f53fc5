/*
 * Builds the events for screens and popups and sends each through the wrapper. Optional texts go
 * through AddText, and optional numbers are added only from 0 up. A screen's additional parameters
 * are applied last with Set, so they win over the standard ones. Both popup events end in
 * AddStatus, which keeps their status and streak parameters alike.
 */
#include "Features/Common/Analytics/UIAnalyticsSender.h"

#include "Features/Common/Analytics/AnalyticsWords.h"

namespace Tilvane {

using namespace AnalyticsConstants;

namespace {

// Returns the same params that it extends, so that the call can stand directly in SendEvent.
AnalyticsParams& AddStatus(AnalyticsParams& params, const PopupEvent& popup) {
  // 0 streak days are sent; only the default of -1, or another negative number, is left out.
  return params.AddText("popup_status", popup.status)
      .AddIf(popup.streakDays >= 0, {{StreakAnalyticsConstants::StreakDaysKey, popup.streakDays}});
}

}  // namespace

void UIAnalyticsSender::SendScreenShowEvent(const ScreenEvent& screen) {
  AnalyticsParams params{{"screen_name", screen.name}, {PlacementKey, screen.placement}};
  params.AddText(ThemeNameKey, screen.themeName).AddText(Difficulty, screen.difficulty);
  _analytics.SendEvent("g_screen_show", params.Set(screen.additionalParameters));
}

void UIAnalyticsSender::SendScreenActionEvent(const ScreenEvent& screen, const std::string& action) {
  AnalyticsParams params{{"screen_name", screen.name}, {PlacementKey, screen.placement}, {ActionKey, action}};
  // Undefined means that no language was chosen, so no locale is reported.
  if (screen.language != GameLanguage::Undefined) {
    params.Add(LocaleNameKey, LocalizationConstants::ToLocaleStr(screen.language));
  }
  params.AddText(ThemeNameKey, screen.themeName)
      .AddText("text_style", screen.fontStyle)
      .AddText(Difficulty, screen.difficulty);
  _analytics.SendEvent("g_screen_action", params.Set(screen.additionalParameters));
}

// Wraps the win statistics into a screen event and reuses SendScreenShowEvent.
void UIAnalyticsSender::SendWinFakeStatsScreenShowEvent(int tier, int percent,
                                                        const std::string& difficulty) {
  // The tier counts from 0 and the event from 1: tier 2 goes out as range_wfs 3.
  AnalyticsParams stats{{"range_wfs", tier + 1}, {"percent_wfs", percent}};
  SendScreenShowEvent({.name = WinFakeStats,
                       .placement = Win,
                       .themeName = "redesign",
                       .additionalParameters = stats.AddText(Difficulty, difficulty)});
}

void UIAnalyticsSender::SendPopupShowEvent(const PopupEvent& popup) {
  AnalyticsParams params{{"popup_name", popup.name},
                         {PlacementKey, popup.placement},
                         {PopupType, popup.type},
                         {LevelTypeKey, ToAnalytics(popup.levelType)}};
  // Here the number depends only on being 0 or more, while the action event also looks at the
  // level type.
  params.AddIf(popup.levelNum >= 0, {{LevelNumKey, popup.levelNum}});
  _analytics.SendEvent("g_popup_show", AddStatus(params, popup));
}

void UIAnalyticsSender::SendPopupActionEvent(const PopupEvent& popup, const std::string& action) {
  // Just these two types report a level number with an action. For a daily level it is left out
  // even when levelNum is set.
  const bool isNumbered =
      popup.levelType == AnalyticsLevelType::standard || popup.levelType == AnalyticsLevelType::trivia;
  AnalyticsParams params{{"popup_name", popup.name},
                         {PlacementKey, popup.placement},
                         {ActionKey, action},
                         {LevelTypeKey, ToAnalytics(popup.levelType)}};
  params.AddText("topic", popup.topic)
      .AddIf(isNumbered && popup.levelNum >= 0, {{LevelNumKey, popup.levelNum}});
  _analytics.SendEvent("g_popup_action", AddStatus(params, popup));
}

}  // namespace Tilvane
