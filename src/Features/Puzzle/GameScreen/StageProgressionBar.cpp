/*
 * Shows the progress through stages as a fill that runs along a row of circles. Awake gathers the
 * circles and works out how far the bar is filled at each; Init then gives them their stages, by
 * which the other methods find them. AnimateCompletion runs Complete for one circle after another,
 * and each run ends with ActivateStage for the stage that follows. A hold in _completions keeps
 * two such sequences from overlapping.
 */
#include "Features/Puzzle/GameScreen/StageProgressionBar.h"

#include <algorithm>

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using Engine::Animate;
using Engine::Mix;
using Engine::SceneObject;
using Engine::Task;

namespace {

constexpr float CircleScaleLow = 0.81f, CircleScaleHigh = 1, CircleScaleDuration = 0.5f,
                CircleAlphaDuration = 0.15f;
constexpr float CheckmarkScaleLow = 1, CheckmarkScaleHigh = 2, CheckmarkAnimationDuration = 1;
constexpr float PastNumber = 24;  // the bar's fill ends behind the number of its stage
constexpr float FillAnimationDuration = 0.67f, AnimWaitFlagPercentage = 0.95f;

}  // namespace

void StageProgressionBar::Awake() {
  SceneObject& bar = Object().Get("fill");
  const float length = bar.Size().x;
  for (const auto& circle : Object().Get("circles").Children()) {
    // The number of circles gathered so far is this circle's index, so the numbers must be in the
    // same order and at least as many.
    const auto& number = Object().Get("numbers").Children()[_circles.size()];
    // Positions count from the bar's middle, hence the 0.5. On a bar 600 long, a circle at 0 gets
    // 0.5 + 24 / 600 = 0.54.
    _circles.push_back({circle.get(), &circle->Get("checkmark"), &circle->Get("text"),
                        number->Find<Engine::Label>(),
                        0.5f + (circle->Place().position.x + PastNumber) / length});
  }
  // Taken before SetFill turns any number white, so that it can be restored. There must be at
  // least one circle.
  _numberColor = _circles.front().number->GetColor();
  HideAllStageCircles();
  for (const Circle& circle : _circles) circle.checkmark->SetAlpha(0);
}

void StageProgressionBar::Init(int leftStage, int centralStage, int rightStage) {
  std::vector stages{leftStage, centralStage, rightStage};
  if (_circles.size() == 2) stages.erase(stages.begin() + 1);
  // Every circle needs a stage of its own, in their order.
  int limit = std::max(stages.back(), static_cast<int>(stages.size()) - 1);
  // Goes from right to left, so that each circle leaves room for those before it. From 3, 4, 4 the
  // last stays 4, the middle is held down to 3 and the first to 2. From -1, 0, 4 the index as
  // lower bound gives 0, 1, 4.
  for (int i = static_cast<int>(stages.size()) - 1; i >= 0; --i) {
    stages[i] = std::clamp(std::max(stages[i], i), 0, limit);
    limit = stages[i] - 1;
  }
  for (std::size_t i = 0; i < _circles.size(); ++i) {
    _circles[i].stage = stages[i];
    for (Engine::Label* label : {_circles[i].text->Find<Engine::Label>(), _circles[i].number})
      label->SetText(std::to_string(stages[i] + 1));
  }
}

std::vector<StageProgressionBar::Circle>::iterator StageProgressionBar::Find(int stage) {
  const auto circle = std::ranges::find(_circles, stage, &Circle::stage);
  // A stage past the last circle is no error, since completing the last stage asks for the one
  // after it.
  if (circle == _circles.end() && stage >= 0 && stage < _circles.back().stage) {
    Logger().Error("StageProgressionBar couldn't get stage with index {0}", stage);
  }
  return circle;
}

void StageProgressionBar::ShowCirclesText(bool show) {
  for (const Circle& circle : _circles) circle.text->SetAlpha(show ? 1 : 0);
}

void StageProgressionBar::HideAllStageCircles() {
  for (const Circle& circle : _circles) circle.object->SetActive(false);
}

void StageProgressionBar::AnimateProgress(int stage, float progress) {
  // Measured from the start of the bar, not from the circle before: at a fill of 0.54, half the
  // progress gives 0.27. An unknown stage leaves the bar as it is.
  if (const auto circle = Find(stage); circle != _circles.end()) SetFill(circle->fill * progress);
}

void StageProgressionBar::SetFill(float amount) {
  Object().Get<Engine::ProgressBar>("fill").SetValue(amount);
  for (const Circle& circle : _circles)
    circle.number->SetColor(amount < circle.fill ? _numberColor : Engine::Color::Hex(0xFFFFFF));
}

Task<> StageProgressionBar::ActivateStage(int stage, bool hideAllStages, bool isInstant) {
  const auto circle = Find(stage);
  // Leaves before anything is hidden, so the finished circle stays in view when no stage follows.
  if (circle == _circles.end()) co_return;
  if (hideAllStages) HideAllStageCircles();
  SceneObject& object = *circle->object;
  object.SetActive(true);
  object.SetAlpha(0);
  object.SetScale(CircleScaleLow);
  co_await Engine::AllOf(Engine::ScaleTo(object, CircleScaleHigh, isInstant ? 0 : CircleScaleDuration),
                         Engine::FadeTo(object, 1, isInstant ? 0 : CircleAlphaDuration));
}

Task<> StageProgressionBar::Complete(std::vector<Circle>::iterator circle, bool isInstant,
                                     bool animateCheckmark, bool hideAllStages) {
  const auto seconds = [isInstant](float duration) { return isInstant ? 0 : duration; };
  SceneObject& checkmark = *circle->checkmark;
  circle->text->SetAlpha(1);
  checkmark.SetAlpha(0);
  // Starting at the circle before makes consecutive completions join without a gap.
  const float from = circle == _circles.begin() ? 0 : std::prev(circle)->fill;
  SetFill(from);
  co_await ActivateStage(circle->stage, hideAllStages, true);
  // The checkmark shrinks from double to normal size as it appears. At a part of 0.25 its scale is
  // 1.75, and the text, if it gives way, has an alpha of 0.75.
  co_await Animate(checkmark, seconds(CheckmarkAnimationDuration), Engine::Eases::OutQuad, [&](float part) {
    checkmark.SetAlpha(part);
    checkmark.SetScale(Mix(CheckmarkScaleHigh, CheckmarkScaleLow, part));
    if (animateCheckmark) circle->text->SetAlpha(1 - part);
  });
  co_await Engine::ScaleTo(*circle->object, CircleScaleLow, seconds(CircleScaleDuration));

  // The next circle starts to grow just before the fill ends.
  float filled = 0;
  // The reference to filled stays valid because it lives in this coroutine's frame, which waits
  // for both tasks below.
  const auto whenNearlyFilled = [](Engine::Loop& loop, const float& part, Task<> next) -> Task<> {
    co_await loop.Until([&] { return part > AnimWaitFlagPercentage; });
    co_await std::move(next);
  };
  co_await Engine::AllOf(Animate(Object(), seconds(FillAnimationDuration), Engine::Eases::OutQuad,
                                 [&](float part) {
                                   filled = part;
                                   SetFill(Mix(from, circle->fill, part));
                                 }),
                         whenNearlyFilled(GetScene().GetLoop(), filled,
                                          ActivateStage(circle->stage + 1, hideAllStages, isInstant)));
}

Task<> StageProgressionBar::AnimateCompletion(int stage, bool isInstant, bool animateCheckmark,
                                              bool hideAllStages) {
  if (IsBusy()) co_return;
  const auto last = Find(stage);
  if (last == _circles.end()) co_return;
  // Held in the coroutine's frame, so IsBusy is true until the last circle is done. It is taken
  // only once the stage is found, so an unknown stage blocks nothing.
  const auto busy = _completions.Take();
  // Earlier stages take no time, but they still go through Complete, which leaves their checkmarks
  // set.
  for (auto circle = _circles.begin(); circle != last; ++circle) {
    co_await Complete(circle, true, animateCheckmark, hideAllStages);
  }
  co_await Complete(last, isInstant, animateCheckmark, hideAllStages);
}

}  // namespace Tilvane
