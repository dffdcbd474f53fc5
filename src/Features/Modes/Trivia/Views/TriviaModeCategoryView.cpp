/*
 * Sets up a card of the trivia table and moves it in and out, with a single number driving both
 * its scale and its opacity. Awake has to run before the rest, since it creates the animator and
 * finds the slots that styling and counting walk through. The queue and the landed count answer
 * different questions: the queue holds slots that nobody has claimed, while the count looks at
 * which slots have children.
 */
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Modes/Trivia/Content/TriviaCategoryStyleSettings.h"
#include "Features/Puzzle/Board/CategoryColors.h"

namespace Tilvane::Trivia {

namespace {

constexpr float ActivateDuration = 0.35f, CompleteDuration = 0.3f;

}  // namespace

void TriviaCategoryAnimator::PlayActivateCategoryAnimation(std::function<void()> onComplete) {
  _movement.Start(Play(0, 1, ActivateDuration, Engine::Eases::OutCubic, std::move(onComplete)));
}

void TriviaCategoryAnimator::PlayCompleteCategoryAnimation(std::function<void()> onComplete) {
  _movement.Start(Play(1, 0, CompleteDuration, Engine::Eases::InBack, std::move(onComplete)));
}

Engine::Task<> TriviaCategoryAnimator::Play(float from, float to, float seconds, Engine::Ease ease,
                                            std::function<void()> onComplete) {
  co_await Engine::Animate(_card, seconds, std::move(ease),
                           [=, this](float part) { Show(Engine::Mix(from, to, part)); });
  // Runs only after the animation has ended, and unchecked, so callers must pass a real function:
  // an empty std::function throws when called.
  onComplete();
}

void TriviaCategoryAnimator::Show(float part) {
  _card.SetScale(part);
  // InBack first swings the wrong way, so a part of -0.1 on the way from 1 to 0 gives a scale of
  // 1.1. The scale may overshoot like that, but opacity has to stay within 0 and 1.
  _card.SetAlpha(std::clamp(part, 0.0f, 1.0f));
}

void TriviaModeCategoryView::Awake() {
  _animator.emplace(Object().Get("card"));
  _slots = &Object().Get("slots");
  for (const auto& slot : _slots->Children()) CategoryTileContainerQueue.push(slot.get());
}

void TriviaModeCategoryView::Initialize(CategoryHandle categoryId, std::string categoryName,
                                        std::string icon) {
  _categoryId = categoryId;
  Object().Get<Engine::Label>("name").SetText(std::move(categoryName));
  Object().Get<Engine::Image>("icon").SetAddress(std::move(icon));
}

void TriviaModeCategoryView::InitializeCategoryStyle(const TriviaCategoryStyleSetting& styleSetting) {
  SetColors(Object().Get<Engine::Plate>("card"), {styleSetting.MainColor, styleSetting.BorderColor});
  for (const auto& slot : _slots->Children())
    slot->Find<Engine::Plate>()->SetColor(styleSetting.ContainerColor);
}

int TriviaModeCategoryView::LandedTiles() const {
  // A slot counts once however many children it has.
  return static_cast<int>(
      std::ranges::count_if(_slots->Children(), [](const auto& slot) { return !slot->Children().empty(); }));
}

}  // namespace Tilvane::Trivia
