#pragma once

#include <optional>
#include <vector>

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Modes/Daily/CalendarMonth.h"

namespace Tilvane {

class DailyChallengeCalendar;
class GalleryIconLoader;

// The calendar, the picture of its month, and the button that plays the chosen day. The screen is transparent
// until the transition reveals it.
class DailyChallengesScreen : public UIScreen {
 public:
  explicit DailyChallengesScreen(GalleryIconLoader& icons) : _icons(icons) {}

  // The record that the rules refer to must outlive the screen.
  void Init(const DailyRules& rules, const std::optional<Velmora::DateTime>& justCompleted);

  Engine::Signal<const CalendarDay&> PlayRequested;  // the day as the screen shows it
  Engine::Signal<> BackPressed, ShowTutorialRequested;

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  void Play();
  void OnCurrentMonthChanged();
  void CheckPlayButtonAvailability();
  void SetProgress(float completedDays);
  Engine::Task<> AnimateNewStrip();

  GalleryIconLoader& _icons;
  DailyChallengeCalendar* _calendar = nullptr;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
