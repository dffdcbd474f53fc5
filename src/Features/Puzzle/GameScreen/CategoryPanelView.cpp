#include "Features/Puzzle/GameScreen/CategoryPanelView.h"

#include "Engine/Core/Format.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/ProgressBar.h"

namespace Tilvane {

namespace {

constexpr float FillTime = 0.3f;

Engine::Task<> FillTo(Engine::ProgressBar& pill, float value) {
  return Engine::Animate(
      pill.Object(), FillTime, Engine::Eases::OutQuad,
      [&pill, from = pill.Value(), value](float part) { pill.SetValue(Engine::Mix(from, value, part)); });
}

}  // namespace

void CategoryPanelView::SetCategoryCount(int completed, int all) {
  Object().Get<Engine::Label>("count").SetText(Engine::Fill("{0}/{1}", completed, all));
  int index = 0;
  for (const auto& pill : Object().Get("pills").Children()) {
    pill->SetActive(index < all);
    pill->Work().Cancel();
    pill->Work().Start(FillTo(*pill->Find<Engine::ProgressBar>(), index < completed ? 1 : 0));
    ++index;
  }
}

}  // namespace Tilvane
