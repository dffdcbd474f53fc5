/*
 * Turns the time left until a target into localized label text, working in whole minutes and
 * touching the label only when that number changes.
 */
#include "Features/Common/Widgets/CountdownTimerUI.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

void CountdownTimerUI::Init(const Velmora::DateTime& targetTime) {
  _targetTime = targetTime;
  Update();
}

void CountdownTimerUI::Update() {
  using std::chrono::minutes;
  const Velmora::Ticks left = _targetTime - Velmora::DateTimeWrapper::Now();
  const minutes whole = std::max(duration_cast<minutes>(left), minutes(0));
  // Stores the new value and compares the old one in a single step. The initial -1 can't equal a
  // value clamped to 0 or more, so the first call fills the label.
  if (std::exchange(_shown, whole) == whole) return;
  auto& label = *Object().Find<Engine::Label>();
  const auto total = whole.count(), hours = total / 60;
  // 62 hours are shown as 2 days and 14 hours; 320 minutes as 5 hours and 20 minutes.
  if (hours >= 24) {
    LocalizeText(label, _texts + "Days", hours / 24, hours % 24);
  } else {
    LocalizeText(label, _texts + "Hours", hours, total % 60);
  }
}

}  // namespace Tilvane
