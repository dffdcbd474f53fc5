/*
 * Fills and animates the win screen and reports its taps. One of the three Initialize methods sets
 * the texts and what stands in the middle: the trophy, or a daily or event reward. All three pass
 * through InitializeClassic, which brings back the trophy, so whatever replaces it, a book
 * included, has to come later. Once the screen is set up, Celebrate plays the table of cues, and
 * the flight methods send coins and stars through WinScreenCurrencyFlyAnim. Buttons only raise
 * signals; what a tap leads to is decided by whoever subscribes.
 */
#include "Features/Modes/Win/WinScreenView.h"

#include <algorithm>

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Economy/Currency/WinScreenCurrencyView.h"
#include "Features/Meta/Books/WinScreenBooksView.h"
#include "Features/Meta/ChestQuest/ChestQuestViews.h"
#include "Features/Meta/League/LeagueView.h"
#include "Features/Modes/Win/WinScreenCurrencyFlyAnim.h"
#include "Features/Puzzle/GameScreen/StageProgressionBar.h"
#include "Features/Puzzle/PlayButton/LevelModificatorView.h"
#include "Features/Puzzle/PlayButton/PlayButtonView.h"

namespace Tilvane {

using Engine::Label;
using Engine::SceneObject;
using Engine::Task;
namespace Eases = Engine::Eases;

namespace {

constexpr const char* FakeTextLocaleId = "FakeStats_Text";

// The root transition opens its circle from now on. What lies in the middle grows with it.
constexpr float RevealTime = 0.05f;

Task<> PopIn(SceneObject& object, float delay) {
  // Set before the pause, so the object doesn't show at full size while it waits for its turn.
  object.SetScale(0);
  co_await Engine::Pause(object, RevealTime + delay);
  co_await Engine::ScaleTo(object, 1, 0.45f, Eases::OutBack);
}

Task<> Unroll(SceneObject& object, float delay) {
  object.SetScale({0, 1});
  co_await Engine::Pause(object, RevealTime + delay);
  co_await Engine::Animate(object, 0.4f, Eases::OutBack, [&](float part) { object.SetScale({part, 1}); });
}

Task<> FadeIn(SceneObject& object, float delay) {
  object.SetAlpha(0);
  co_await Engine::Pause(object, RevealTime + delay);
  co_await Engine::FadeTo(object, 1, 0.3f);
}

Task<> Burst(SceneObject& object, float delay) {
  co_await Engine::Pause(object, RevealTime + delay);
  object.Find<Engine::Particles>()->Play();
}

// Pairs an object's name with the coroutine that animates it. The delay is counted from the
// reveal, so the coroutines add RevealTime to it.
struct Cue {
  float delay;
  const char* object;
  Task<> (*play)(SceneObject& object, float delay);
};

// The cues run side by side, so their delays matter and their order here doesn't. The last star
// starts after 0.05 + 0.51 = 0.56 s and ends its growth at 1.01 s, before the 1.2 s that a flight
// waits are over.
constexpr Cue Celebration[] = {
    {0, "prize", PopIn},         {0.05f, "ribbon", Unroll},    {0.15f, "rewards", PopIn},
    {0.3f, "confetti", Burst},   {0.35f, "sparkles", Burst},   {0.35f, "fake-stats", FadeIn},
    {0.35f, "star-left", PopIn}, {0.43f, "star-right", PopIn}, {0.51f, "star-low", PopIn},
};

}  // namespace

void WinScreenView::PostAwake() {
  Object().SetAlpha(0);
  OnClick("main-menu", [this] { ToMainMenuButtonClick(); });
  OnClick("no-ads", [this] { NoAdsButtonClick(); });
  OnClick("double", [this] { RewardStarsButtonClick(); });
  OnClick("chest-quest", [this] { ChestQuestButtonClick(); });
  OnClick("view-board", [this] { ViewCompleteLevelButtonClick(); });
  // The flag is read at the tap, because the screen is initialized only after this runs. A
  // finished stage has no next level, so the button then leads to the menu.
  _nextLevel = Object().Get<PlayButtonView>("next-level").OnPlayButtonClick.Subscribe([this] {
    _isStageCompleted ? ToMainMenuButtonClick() : NextLevelButtonClick();
  });
}

void WinScreenView::InitializeClassic(const WinScreenClassicData& data) {
  Object().Get<Label>("level-completed").SetText(data.levelCompletedLabel);
  Object().Get<PlayButtonView>("next-level").SetupPlayButton(data.playButtonSetupContainer);
  auto& fakeStats = Object().Get<Label>("fake-stats");
  // Decided before InitBooks, which reads whether the label is active.
  fakeStats.Object().SetActive(data.fakeStatsPercent > 0);
  LocalizeText(fakeStats, FakeTextLocaleId, data.fakeStatsPercent);
  Object().Get("double-coins").SetActive(data.isCurrencyEnabled);
  InitBooks({});
}

void WinScreenView::InitBooks(const BookCoverViewArgs& args) {
  const bool hasBook = BooksView().Init(args);
  BooksView().SetCompleteLevelVisible(!Object().Get("fake-stats").IsActive());
  BooksView().Object().SetActive(hasBook);
  Object().Get("classic").SetActive(!hasBook);
}

WinScreenBooksView& WinScreenView::BooksView() const { return Object().Get<WinScreenBooksView>("books"); }

void WinScreenView::InitializeDaily(const WinScreenDailyData& data) {
  InitializeStaged(data.common, data.isStageCompleted, data.currentStage, data.totalStages);
  // The trophy stays unless the whole month is done; a finished stage alone changes just the
  // buttons.
  if (!data.isMonthCompleted) return;
  ShowInsteadOfTrophy("daily-reward");
  Object().Get<Label>("daily-reward-text").SetText(data.cardUnlockedLabel);
  Object().Get<Engine::Image>("daily-reward-image").SetAddress(data.rewardPicture);
}

void WinScreenView::InitializeEvent(const WinScreenEventData& data) {
  InitializeStaged(data.common, data.isStageCompleted, data.currentStage, data.totalStages);
  if (!data.isStageCompleted) return;
  ShowInsteadOfTrophy("event-reward");

  // The image starts as large as its window. It grows to the whole picture and moves the won cell there.
  auto& image = Object().Get<Engine::Image>("event-reward-image");
  image.SetAddress(data.rewardPicture);
  // At least 1, since the index is divided by it below.
  const int side = std::max(data.eventStageSize, 1);
  // Index 5 with 3 cells a side is column 2, row 1. A window of 200 by 200 then gives an image of
  // 600 by 600, placed at (-400, -200).
  const int column = data.currentLevelIndexInStage % side, row = data.currentLevelIndexInStage / side;
  // Read before the resize below; a second call would start from the enlarged image.
  const Engine::Vec2 cell = image.Object().Size();
  image.Object().SetSize(cell * static_cast<float>(side));
  image.Object().SetPosition({-cell.x * static_cast<float>(column), -cell.y * static_cast<float>(row)});
}

void WinScreenView::InitializeStaged(const WinScreenClassicData& data, bool isStageCompleted, int stage,
                                     int totalStages) {
  InitializeClassic(data);
  _isStageCompleted = isStageCompleted;
  // A finished stage turns the next button into the way to the menu, so the separate menu button
  // goes.
  Object().Get("main-menu").SetActive(!isStageCompleted);
  if (!isStageCompleted) Object().Work().Start(AnimateStages(stage, totalStages));
}

Task<> WinScreenView::AnimateStages(int stageCompleted, int totalStages) {
  // A single stage has no progress to show.
  if (totalStages < 2) co_return;
  auto& bar = Object().Get<StageProgressionBar>(totalStages == 2 ? "two-stages" : "stages");
  bar.Object().SetActive(true);
  // Stage 1 of 4 gives Init(1, 2, 3) and then completes index 1. The clamp below keeps that index
  // from passing 3.
  bar.Init(stageCompleted, stageCompleted + 1, totalStages - 1);
  co_await bar.AnimateCompletion(std::min(stageCompleted, totalStages - 1), false, true, false);
}

void WinScreenView::ShowInsteadOfTrophy(std::string_view placeholder) {
  Object().Get("classic").SetActive(false);
  Object().Get(placeholder).SetActive(true);
}

void WinScreenView::EnableLevelModificatorForCurrentLevel(LevelModificatorType type) {
  auto& badge = Object().Get<LevelModificatorView>("level-kind");
  badge.Object().SetActive(true);
  badge.SetupLevelModificator(type);
}

void WinScreenView::InitVcl() { Object().Get("view-board").SetActive(true); }

void WinScreenView::UpdateNoAdsButtonState(bool enable) { Object().Get("no-ads").SetActive(enable); }

void WinScreenView::InitializeChestQuestButton(const std::optional<ChestQuestWidgetData>& quest) {
  // The widget destroys itself once there is no quest, so a later call may not find it.
  Engine::SceneObject* button = Object().FindBelow("chest-quest");
  if (!button) return;
  auto& widget = *button->Find<ChestQuestWidgetButton>();
  if (quest)
    widget.Initialize(*quest);
  else if (button->IsActive())
    widget.HideAndDestroy();
}

void WinScreenView::ShowRewardButton(int coins) {
  Object().Get("double").SetActive(true);
  Object().Get<Label>("double-amount").SetText(Engine::Fill("+{0}", coins));
}

void WinScreenView::HideRewardButton() { Object().Get("double").SetActive(false); }

WinScreenCurrencyView& WinScreenView::CurrencyView() const {
  return Object().Get<WinScreenCurrencyView>("coins");
}

LeagueView& WinScreenView::LeagueView() const { return Object().Get<Tilvane::LeagueView>("league"); }

void WinScreenView::Celebrate() {
  for (const Cue& cue : Celebration) Object().Work().Start(cue.play(Object().Get(cue.object), cue.delay));
}

Task<> WinScreenView::PlayCurrencyFlyAnim(SceneObject& target, std::function<void()> startEffect,
                                          std::function<void()> endEffect) {
  // The source is the icon on the coin card, which fades while the coins fly and comes back
  // afterwards.
  return Object().Get<WinScreenCurrencyFlyAnim>("flights").AnimateCurrency(
      {CurrencyView().Coins().Icon(), target, std::move(startEffect), std::move(endEffect)});
}

Task<> WinScreenView::PlayLeagueStarsFlyAnim(int starsAmount) {
  auto& league = LeagueView();
  SceneObject& star = league.SpawnStar().Object();
  const auto removal = star.DestroyWithHandle();
  const auto countIn = [&] {
    league.PlayEffect();
    league.AnimateNum(starsAmount);
  };
  // The star is hidden when the flight lands, before the flight fades its source back in;
  // otherwise it would reappear for a moment.
  co_await Object().Get<WinScreenCurrencyFlyAnim>("flights").AnimateLeagueStars(
      {star, league.StarFlyTarget(), countIn, [&] { star.SetActive(false); }});
}

void WinScreenView::MakeRoomFor(const Engine::SceneObject& map) {
  // The positions below are only right after a layout with the current contents.
  Object().LayOutNow();
  Engine::SceneObject& results = Object().Get("results");
  const Engine::SceneObject& rewards = results.Get("rewards");
  const float pivot = results.CanvasPosition().y;
  const float bottom = rewards.CanvasPosition().y + rewards.Size().y / 2;  // its scale may be animated
  // With the pivot at 400, the rewards' bottom at 900 and the map's top at 800, the scale is 400 /
  // 500 = 0.8. When there is room enough the ratio passes 1 and is capped, so the results don't
  // grow.
  const float scale = std::min((map.CanvasRect().min.y - pivot) / (bottom - pivot), 1.0f);
  results.SetScale({scale, scale});
}

void WinScreenView::ShowSample(Velmora::IFactory&) {
  // PostAwake made the screen transparent, and a sample has no root transition to reveal it.
  Object().SetAlpha(1);
  InitializeClassic({.levelCompletedLabel = GetLocalizedString("LevelCompletedN", 48),
                     .playButtonSetupContainer = {.levelModificatorType = LevelModificatorType::DoubleSided,
                                                  .hasModificator = true,
                                                  .playLevelText = GetLocalizedString("NextLevelN", 49)},
                     .fakeStatsPercent = 87,
                     .isCurrencyEnabled = true});
  InitBooks({"secret_garden", 8, 12});
  CurrencyView().Initialize(25);
  LeagueView().Initialize(130);
  LeagueView().UpdateIconState(Config::LeagueId::Gold, true);
  InitVcl();
  UpdateNoAdsButtonState(true);
  InitializeChestQuestButton(ChestQuestWidgetData{.savedKeys = 7, .goalKeys = 20});
  ShowRewardButton(25);
}

}  // namespace Tilvane
