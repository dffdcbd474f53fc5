#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Modes/Daily/CalendarMonth.h"

namespace Tilvane {

// Paints one day of the calendar; the view of "CalendarDay".
class CalendarDayPresenter : public Engine::Component {
 public:
  // The day just completed waits this long, then gets its tick.
  static constexpr float CompletionDelay = 0.65f, CompletionTime = 0.75f;

  struct ColorsPack {
    explicit ColorsPack(const Engine::Templates& templates);

    Engine::Plate::Look open, chosen, done, future;
    Engine::Color futureNumber;
  };

  // The colours must outlive the view.
  void Init(const CalendarDay& day, const ColorsPack& colors);
  void SetChosen(bool isChosen);

  Engine::Task<> AnimateSelectionAsync();    // of a day that is chosen
  Engine::Task<> AnimateAsCompletedAsync();  // of a day that is done

 private:
  Engine::Plate& Backdrop() const { return *Object().Find<Engine::Plate>(); }

  const ColorsPack* _colors = nullptr;
  const Engine::Plate::Look* _unchosen = nullptr;
};

}  // namespace Tilvane
