/*
 * Animates the stars of a win into the league card. Initialize sets the counter to its value
 * before the win, a star from SpawnStar flies to the counter, and AnimateNum then counts up to the
 * new amount. AnimateIncreaseLeagueCounter runs the last two steps for a single star. Initialize
 * has to come first, as the others don't set the old amount.
 */
#include "Features/Meta/League/LeagueView.h"

#include <algorithm>

#include "Engine/Async/Combine.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/CountLabel.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/League/ImageByLeague.h"

namespace Tilvane {

using Engine::SceneObject;
using Engine::Task;

namespace {
constexpr float WaitForAnimateShowScreen = 1;
constexpr float FlyStarDuration = 0.75f, StarAwardTextFadeDuration = 1, FadeStarDuration = 0.25f;
constexpr float EndStarScale = 0.47f;
constexpr Engine::Vec2 TextEndpoint{0, -140};
constexpr float CountAnimationDuration = 0.5f;
}  // namespace

Task<> LeagueStarView::AnimateStarFly(Engine::Vec2 position) {
  // Ends with the longer part: the star lands after 0.75 s, the text takes 1 s.
  return Engine::AllOf(AnimateStar(position), AnimateText());
}

Task<> LeagueStarView::AnimateStar(Engine::Vec2 position) {
  SceneObject& star = Object().Get("star");
  co_await Engine::AllOf(Engine::MoveOnCanvasTo(star, position, FlyStarDuration, Engine::Eases::InQuad),
                         Engine::ScaleTo(star, EndStarScale, FlyStarDuration, Engine::Eases::InQuad));
  // Comes after the flight, so the tap is felt as the star lands.
  _haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
}

Task<> LeagueStarView::AnimateText() {
  SceneObject& text = Object().Get("amount");
  return Engine::AllOf(Engine::MoveTo(text, TextEndpoint, StarAwardTextFadeDuration),
                       Engine::FadeTo(text, 0, StarAwardTextFadeDuration));
}

Task<> LeagueStarView::AnimateStarFade() { return Engine::FadeTo(Object(), 0, FadeStarDuration); }

void LeagueView::Awake() {
  _click = Object().Get<Engine::Button>("leagueButton").Clicked.Subscribe([this] { LeagueButtonClick(); });
}

void LeagueView::Initialize(int starsAmount) {
  Object().SetActive(true);
  // The award is taken off so that the later count has something to add. The floor keeps a small
  // total from giving a negative number.
  Object().Get<Engine::CountLabel>("leagueCounterText").SetValue(std::max(starsAmount - StarsAwardAmount, 0));
}

void LeagueView::UpdateIconState(LeagueId league, bool isUpdateAvailable) {
  Object().Get<ImageByLeague>("emblem").SetImage(league);
  LocalizeText(Object().Get<Engine::Label>("leagueName"), "League_type_" + LeagueNameOf(league));
  Object().Get("warningIcon").SetActive(isUpdateAvailable);
}

LeagueStarView& LeagueView::SpawnStar() {
  return *_templates.Create("LeagueStarView", Object().Get("starContainer")).Find<LeagueStarView>();
}

Task<> LeagueView::AnimateIncreaseLeagueCounter(int starsAmount) {
  LeagueStarView& star = SpawnStar();
  co_await Engine::Pause(Object(), WaitForAnimateShowScreen);
  co_await star.AnimateStarFly(StarFlyTarget().CanvasPosition());
  // Started without waiting, so the 0.5 s count and the 0.25 s fade begin together, and the star
  // is destroyed while the count still runs.
  AnimateNum(starsAmount);
  co_await star.AnimateStarFade();
  star.Object().Destroy();
}

void LeagueView::AnimateNum(int starsAmount) {
  _counting.Start(
      Object().Get<Engine::CountLabel>("leagueCounterText").CountTo(starsAmount, CountAnimationDuration));
}

void LeagueView::PlayEffect() { Object().Get<Engine::Particles>("effect").Play(); }

}  // namespace Tilvane
