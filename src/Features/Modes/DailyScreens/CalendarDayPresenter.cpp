/*
 * Paints a calendar cell from the state of its day and animates it becoming chosen or completed.
 * Init must come first: it stores the shared colours and the look of the day when it isn't chosen,
 * which SetChosen and the animations read.
 */
#include "Features/Modes/DailyScreens/CalendarDayPresenter.h"

#include "Engine/Async/Combine.h"
#include "Engine/Templates/Elements.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Ring.h"

namespace Tilvane {

using Engine::Task;
namespace Eases = Engine::Eases;

namespace {
constexpr float SelectionDelay = 0.15f, SelectionTime = 0.35f;
constexpr float CompletionPunch = 0.25f;
constexpr int FutureWeight = 500;
}  // namespace

CalendarDayPresenter::ColorsPack::ColorsPack(const Engine::Templates& templates)
    : open(Engine::LookFrom(templates.Style("day-open"))),
      chosen(Engine::LookFrom(templates.Style("day-chosen"))),
      done(Engine::LookFrom(templates.Style("day-done"))),
      future(Engine::LookFrom(templates.Style("day-future"))),
      futureNumber(templates.Style("day-future").OneColor("color").value_or(Engine::Color{})) {}

void CalendarDayPresenter::Init(const CalendarDay& day, const ColorsPack& colors) {
  const bool isDone = day.state == DayState::Done, isFuture = day.state == DayState::Future;
  _colors = &colors;
  // Begun and missed days share the open look; the ring and the mark set below tell them apart.
  _unchosen = isDone ? &colors.done : isFuture ? &colors.future : &colors.open;
  SetChosen(false);
  Object().Find<Engine::Button>()->SetInteractable(day.CanBeChosen());

  auto& number = Object().Get<Engine::Label>("number");
  number.SetText(std::to_string(day.number));
  // A done day shows the checkmark in place of its number.
  number.Object().SetActive(!isDone);
  if (isFuture) {
    number.SetColor(colors.futureNumber);
    // The style is replaced as a whole, so the current size is carried over beside the new weight.
    number.SetStyle({.size = number.Style().size, .weight = FutureWeight});
  }
  Object().Get("checkmark").SetActive(isDone);
  Object().Get("ring").SetActive(day.state == DayState::Begun);
  Object().Get<Engine::Ring>("progress").SetFill(day.progress);
  Object().Get("missedDayMark").SetActive(day.state == DayState::Missed);
  Object().Get("suggestion").SetActive(day.isSuggested);
}

void CalendarDayPresenter::SetChosen(bool isChosen) {
  Backdrop().SetLook(isChosen ? _colors->chosen : *_unchosen);
}

Task<> CalendarDayPresenter::AnimateSelectionAsync() {
  // The cell goes back to its unchosen look for the delay, so that the change to the chosen one
  // can be seen.
  SetChosen(false);
  co_await Engine::Pause(Object(), SelectionDelay);
  co_await Engine::Animate(Object(), SelectionTime, Eases::OutQuad, [this](float part) {
    Backdrop().SetLook(Mix(_colors->open, _colors->chosen, part));
  });
}

Task<> CalendarDayPresenter::AnimateAsCompletedAsync() {
  Engine::SceneObject &number = Object().Get("number"), &checkmark = Object().Get("checkmark");
  // The done look with no opacity, so the two ends of the blend differ in nothing else.
  Engine::Plate::Look clear = _colors->done;
  clear.top.a = clear.bottom.a = 0;
  Backdrop().SetLook(clear);
  // Init has hidden the number of a done day; it is shown again so that it can fade out.
  number.SetActive(true);
  checkmark.SetAlpha(0);
  co_await Engine::Pause(Object(), CompletionDelay);

  const auto fillIn = [&](float part) { Backdrop().SetLook(Mix(clear, _colors->done, part)); };
  // The number is gone after 0.375 of the 0.75 seconds, while the checkmark is still coming in.
  // The blend refers to locals of this coroutine, which stay alive because all four animations are
  // awaited here.
  co_await Engine::AllOf(Engine::FadeTo(checkmark, 1, CompletionTime),
                         Engine::FadeTo(number, 0, CompletionTime / 2),
                         Engine::Animate(Object(), CompletionTime, Eases::OutQuad, fillIn),
                         Engine::Punch(Object(), CompletionPunch, CompletionTime, 1));
}

}  // namespace Tilvane
