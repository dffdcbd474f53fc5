/*
 * Paints the strip of level signs and plays the step from a finished level to the next one.
 * LevelMapView hands each sign's data to the LevelContainerView at the same index, which sets its
 * colours, sizes, icons and transparency. After a win, the middle sign is first marked as
 * complete, then the strip slides while the next sign grows and takes on the unlocked look. The
 * animations start from what SetupLevelMapView has set, so it has to run before them.
 */
#include "Features/Meta/LevelMap/LevelMapView.h"

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Meta/LevelMap/LevelMapService.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

using Engine::Color;
using Engine::FadeTo;
using Engine::Image;
using Engine::Task;

namespace {

constexpr float DelayBeforeWinScreenShows = 1;
constexpr float CompleteAnimationDuration = 0.5f, BackgroundAnimationDuration = 0.4f,
                IconFadeDuration = 0.25f;
constexpr float TargetXPosition = -200;  // one sign to the left
constexpr Engine::Vec2 ContainerSize{136, 136}, MainContainerSize{184, 184};
constexpr float CompleteFadeAlpha = 0.3f, CompleteLabelAlpha = 0.5f;
constexpr unsigned CompleteIconColor = 0x23856A;

// Drops the leading character and reads the rest as hex: "#23856A" becomes 0x23856A. With no hex
// digit after that character, std::stoul throws.
Color BackgroundOf(const LevelContainerViewData& look) {
  return Color::Hex(std::stoul(look.backgroundColor.substr(1), nullptr, 16));
}

}  // namespace

void LevelContainerView::SetupLevelContainer(const LevelViewData& data) {
  // A sign without a look turns transparent but stays in the strip, so the others keep their
  // index.
  Object().SetAlpha(data.look ? 1 : 0);
  if (!data.look) return;
  Sign().Find<Engine::Plate>()->SetColor(BackgroundOf(*data.look));
  Sign().SetSize(data.isCurrentLevel ? MainContainerSize : ContainerSize);
  Object().Get<Engine::Label>("number").SetText(std::to_string(data.levelNumber));
  Object().Get<Image>("type-icon").SetAddress(data.look->levelTypeIcon);

  const bool isComplete = data.isLevelComplete;
  Object().Get("fade").SetAlpha(isComplete ? CompleteFadeAlpha : 0);
  Object().Get("label").SetAlpha(isComplete ? CompleteLabelAlpha : 1);
  Object().Get("complete-icon").SetAlpha(isComplete ? 1 : 0);
  // SignOf keeps hasModificator set for passed levels, so completion has to be checked here too.
  Object().Get("type-icon").SetAlpha(data.hasModificator && !isComplete ? 1 : 0);

  const bool isRandom = data.look->levelType == LevelModificatorType::Random ||
                        data.look->levelType == LevelModificatorType::RandomLocked;
  Object().Get("random-icon").SetActive(isRandom);
  Object().Get("number").SetActive(!isRandom);
}

Task<> LevelContainerView::PlayCompleteLevelAnimationAsync() {
  return Engine::AllOf(FadeTo(Object().Get("type-icon"), 0, IconFadeDuration),
                       TurnBackgroundTo(Color::Hex(CompleteIconColor)),
                       FadeTo(Object().Get("label"), CompleteLabelAlpha, BackgroundAnimationDuration),
                       LevelCompleteAnimation());
}

Task<> LevelContainerView::PlayShowCurrentIconAnimationAsync(std::optional<LevelContainerViewData> unlocked) {
  // Without a look the sign still grows, but keeps its icon and colour.
  if (!unlocked) return LevelIncreaseSizeAnimation();
  auto& icon = Object().Get<Image>("next-icon");
  icon.SetAddress(unlocked->levelTypeIcon);
  return Engine::AllOf(LevelIncreaseSizeAnimation(), FadeTo(icon.Object(), 1, BackgroundAnimationDuration),
                       TurnBackgroundTo(BackgroundOf(*unlocked)));
}

Task<> LevelContainerView::LevelCompleteAnimation() {
  return Engine::AllOf(FadeTo(Object().Get("complete-icon"), 1, IconFadeDuration),
                       FadeTo(Object().Get("fade"), CompleteFadeAlpha, BackgroundAnimationDuration),
                       Engine::Punch(Sign(), 0.12f, 0.6f));
}

Task<> LevelContainerView::LevelIncreaseSizeAnimation() {
  return Engine::ResizeTo(Sign(), MainContainerSize, CompleteAnimationDuration, Engine::Eases::OutBack);
}

Task<> LevelContainerView::LevelDecreaseSizeAnimation() {
  return Engine::ResizeTo(Sign(), ContainerSize, CompleteAnimationDuration);
}

Task<> LevelContainerView::TurnBackgroundTo(Color color) {
  auto& background = *Sign().Find<Engine::Plate>();
  return Engine::Animate(Object(), BackgroundAnimationDuration, Engine::Eases::OutQuad,
                         [&background, color, from = background.GetLook().top](float part) {
                           background.SetColor(Mix(from, color, part));
                         });
}

LevelContainerView& LevelMapView::Container(std::size_t index) const {
  // Each child of the strip must carry a LevelContainerView, as the result is dereferenced.
  return *Strip().Children().at(index)->Find<LevelContainerView>();
}

void LevelMapView::SetupLevelMapView(const std::vector<LevelViewData>& levels) {
  for (std::size_t index = 0; index < levels.size(); ++index)
    Container(index).SetupLevelContainer(levels[index]);
}

Task<> LevelMapView::PlayCompleteLevelAnimationAsync(std::optional<LevelContainerViewData> unlocked) {
  co_await Engine::Pause(Object(), DelayBeforeWinScreenShows);
  // With 5 signs this gives 3, so the finished level is at index 2, the middle. That needs an odd
  // number of signs and at least one after the middle.
  const std::size_t next = (Strip().Children().size() + 1) / 2;
  LevelContainerView& finished = Container(next - 1);
  // Awaited on its own so that the sign is marked complete before the strip begins to move.
  co_await finished.PlayCompleteLevelAnimationAsync();
  co_await Engine::AllOf(Engine::MoveTo(Strip(), {TargetXPosition, 0}, CompleteAnimationDuration),
                         finished.PlayHideCurrentIconAnimationAsync(),
                         Container(next).PlayShowCurrentIconAnimationAsync(std::move(unlocked)));
}

void LevelMapView::ShowSample(Velmora::IFactory& factory) {
  // The service is a parameter, so the coroutine's frame owns it until Fill ends. A capture would
  // live in the lambda, which is gone when ShowSample returns.
  const auto fill = [](std::unique_ptr<LevelMapService> service, LevelMapView& view) -> Task<> {
    co_await service->Fill(view, 48);
  };
  Object().SetPlace({.size = Object().Size()});
  Object().Work().Start(fill(factory.Create<LevelMapService>(), *this));
}

}  // namespace Tilvane
