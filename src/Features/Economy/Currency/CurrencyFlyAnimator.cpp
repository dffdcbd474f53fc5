/*
 * Plays one flight of coins as a coroutine that finishes when the last coin has landed and the
 * backdrop has faded. The backdrop, the particles and one task per coin run side by side, and the
 * first coin to land triggers the sound, the haptics and the caller's callback. SetShowing resets
 * the scene at both ends, also when the task is destroyed midway.
 */
#include "Features/Economy/Currency/CurrencyFlyAnimator.h"

#include <cmath>
#include <numbers>

#include "Engine/Async/Combine.h"
#include "Engine/Core/Random.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Tools/StringExtensions.h"

namespace Tilvane {

namespace Eases = Engine::Eases;

namespace {

constexpr int MinCoins = 10, MaxCoins = 19;
constexpr float CoinSize = 110, MinCoinScale = 1, MaxCoinScale = 1.25f;
constexpr float LandingScale = 0.65f;  // the size of the counter's icon
constexpr float ScatterRadius = 300;

// Seconds. The player waits for the whole flight, so together they stay under 1.5.
constexpr float SpawnDelay = 0.01f;
// With 19 coins the last one starts at 18 * 0.01 = 0.18, lands at 0.18 + 0.3 + 0.3 + 0.45 = 1.23,
// and the closing fade ends at 1.38.
constexpr float ScatterDuration = 0.3f;
constexpr float FlyDelay = 0.3f;
constexpr float FlyDuration = 0.45f;
constexpr float FadeTime = 0.15f;

}  // namespace

Engine::Task<> CurrencyFlyAnimator::SpawnAndMoveResources(int currencyNum, Engine::SceneObject& target,
                                                          std::function<void()> onFirstCoin) {
  // Runs however the coroutine ends. The weak handle tells whether the object still exists by
  // then, since the task may outlive it.
  const Velmora::Disposable clear([this, alive = Object().Weak()] {
    if (!alive.expired()) SetShowing(false);
  });
  Object().Get<Engine::Label>("amount").SetText("x " + Velmora::CurrencyToText(currencyNum));
  SetShowing(true);

  // The coins hold this by reference, which works because AllOf is awaited below before the locals
  // go. The exchange empties the callback before calling it, so later coins return at the first
  // check. Without a callback there is no sound or haptics either.
  const std::function<void()> onLanded = [&] {
    if (!onFirstCoin) return;
    _sounds.Play(SfxPresetId::CurrencyAnim);
    _haptics.Play(HapticsType::LightImpact);
    std::exchange(onFirstCoin, nullptr)();
  };
  std::vector<Engine::Task<>> parts;
  parts.push_back(FadeBackdrop(0, 1, FadeTime));
  parts.push_back(PlayCoinEffect());
  const int coins = _random.NextInt(MinCoins, MaxCoins + 1);
  for (int i = 0; i < coins; ++i) parts.push_back(FlyCoin(i, target, onLanded));
  co_await Engine::AllOf(std::move(parts));
  co_await FadeBackdrop(1, 0, FadeTime);
}

Engine::Task<> CurrencyFlyAnimator::FlyCoin(int index, Engine::SceneObject& target,
                                            const std::function<void()>& onLanded) {
  co_await Engine::Pause(Object(), static_cast<float>(index) * SpawnDelay);
  Engine::SceneObject& coin = MakeCoin();
  // The root spreads the coins evenly over the disc.
  const float distance = ScatterRadius * std::sqrt(RandomBetween(0, 1));
  const float angle = RandomBetween(0, 2 * std::numbers::pi_v<float>);
  co_await Engine::MoveTo(coin, Engine::Vec2{std::cos(angle), std::sin(angle)} * distance, ScatterDuration);
  co_await Engine::Pause(coin, FlyDelay);
  // Even and odd coins take opposite easings, so they spread out along the way but still need the
  // same FlyDuration.
  co_await Engine::AllOf(Engine::MoveOnCanvasTo(coin, target.CanvasRect().Center(), FlyDuration,
                                                index % 2 == 0 ? Eases::InSine : Eases::OutSine),
                         Engine::ScaleTo(coin, LandingScale, FlyDuration, Eases::InSine));
  coin.Destroy();
  onLanded();
}

Engine::SceneObject& CurrencyFlyAnimator::MakeCoin() {
  Engine::SceneObject& coin = Object().Get("coinsParent").AddChild("flyingCoin");
  coin.Add<Engine::Image>().SetAddress("pictures/coin");
  coin.SetSize({CoinSize, CoinSize});
  coin.SetScale(RandomBetween(MinCoinScale, MaxCoinScale));
  return coin;
}

Engine::Task<> CurrencyFlyAnimator::FadeBackdrop(float from, float to, float seconds) {
  // This isn't a coroutine itself: it returns the task, and its parameters are gone when the
  // animation runs, so the lambda copies them.
  return Engine::Animate(Object(), seconds, Eases::Linear, [=, this](float part) {
    for (Engine::SceneObject* object : {&Back(), &Object().Get("amount")})
      object->SetAlpha(Engine::Mix(from, to, part));
  });
}

Engine::Task<> CurrencyFlyAnimator::PlayCoinEffect() {
  co_await Engine::Pause(Object(), ScatterDuration / 2);
  auto& effect = Object().Get<Engine::Particles>("coinEffect");
  effect.Object().SetActive(true);
  effect.Play();
}

void CurrencyFlyAnimator::SetShowing(bool isShowing) {
  for (const auto& coin : Object().Get("coinsParent").Children()) coin->Destroy();
  Object().Get("coinEffect").SetActive(false);
  Back().SetActive(isShowing);
  Object().SetActive(isShowing);
}

float CurrencyFlyAnimator::RandomBetween(float min, float max) {
  constexpr int Steps = 1000;
  // Even steps with both ends included: a draw of 500 between 1 and 1.25 gives 1.125.
  return Engine::Mix(min, max, static_cast<float>(_random.NextInt(0, Steps + 1)) / Steps);
}

}  // namespace Tilvane
