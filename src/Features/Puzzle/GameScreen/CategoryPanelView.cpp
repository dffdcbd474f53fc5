/*
 * Shows a level's progress as a text and a row of pills, which are filled up to the completed
 * count. The pills already exist as children; a change of the total only switches them on or off.
 * The last total is remembered to notice a category that joins during the level.
 */
#include "Features/Puzzle/GameScreen/CategoryPanelView.h"

#include "Engine/Core/Format.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/ProgressBar.h"

namespace Tilvane {

namespace {

constexpr float FillTime = 0.3f, PopTime = 0.45f, PulseTime = 0.8f;

Engine::Task<> FillTo(Engine::ProgressBar& pill, float value) {
  return Engine::Animate(
      pill.Object(), FillTime, Engine::Eases::OutQuad,
      [&pill, from = pill.Value(), value](float part) { pill.SetValue(Engine::Mix(from, value, part)); });
}

Engine::Task<> PopIn(Engine::SceneObject& pill) {
  const Engine::Vec2 size = pill.Size();
  co_await Engine::Animate(pill, PopTime, Engine::Eases::OutBack,
                           [&](float part) { pill.SetSize({size.x * part, size.y}); });
  co_await Engine::Punch(pill, 0.3f, PulseTime);
}

}  // namespace

void CategoryPanelView::SetCategoryCount(int completed, int all) {
  const int before = std::exchange(_all, all);
  auto& count = Object().Get<Engine::Label>("count");
  count.SetText(Engine::Fill("{0}/{1}", completed, all));
  // The total is 0 before the first call, so a level's first display doesn't pop.
  const bool hasGrown = before > 0 && all > before;
  if (hasGrown) count.Object().Work().Start(Engine::Punch(count.Object(), 0.3f, PulseTime));
  int index = 0;
  for (const auto& pill : Object().Get("pills").Children()) {
    pill->SetActive(index < all);
    // Ends an earlier fill, so that the new one starts from the value now shown and the two don't
    // compete.
    pill->Work().Cancel();
    pill->Work().Start(FillTo(*pill->Find<Engine::ProgressBar>(), index < completed ? 1 : 0));
    // Growing from four to five pops in index 4. This runs in the panel's scope, not the pill's,
    // so a later update doesn't cancel it and leave the pill too narrow.
    if (hasGrown && index == before) Object().Work().Start(PopIn(*pill));
    ++index;
  }
}

}  // namespace Tilvane
