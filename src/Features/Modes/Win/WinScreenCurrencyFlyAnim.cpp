/*
 * Sends eight icons from a source to a target along a curve while the source fades out. The first
 * icon to come near the target triggers playEffect, and endEffect follows when the last has
 * landed. Then the source fades back in. Cancelling the task removes the icons and restores the
 * source's alpha.
 */
#include "Features/Modes/Win/WinScreenCurrencyFlyAnim.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Image.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

using Engine::SceneObject;
using Engine::Task;
using Engine::Vec2;

namespace {

constexpr float InitialDelay = 1.2f;  // until the celebration has shown the source
constexpr int FlyCount = 8;
constexpr float FlyInterval = 0.07f, FlyTime = 0.7f;
constexpr Vec2 IconSize{100, 100};
constexpr float FlyInitialScale = 0.7f, FlyTargetScale = 1;  // of the last icon to fly, and of the first
constexpr float FlyPercentToActivateEffect = 0.9f;
constexpr float FlySideCurveStrength = 140;
constexpr float SourceAlphaTime = 0.4f;

// The path bulges to the right of the direction of travel.
Vec2 PointOnArc(Vec2 from, Vec2 to, float part) {
  const Vec2 way = to - from;
  const float length = std::hypot(way.x, way.y);
  // From (0, 0) to (100, 0) the side is (0, 1), so the midpoint is (50, 140). Two points that
  // coincide give no side instead of a division by zero.
  const Vec2 side = length > 1e-5f ? Vec2{-way.y / length, way.x / length} : Vec2{};
  return from + way * part + side * (std::sin(std::numbers::pi_v<float> * part) * FlySideCurveStrength);
}

Vec2 CenterOf(const SceneObject& object) { return object.CanvasRect().Center(); }

}  // namespace

Task<> WinScreenCurrencyFlyAnim::Animate(Flight flight, std::string picture, Velmora::AsyncSemaphore& queue) {
  // Held until the coroutine ends, so the next flight's opening delay starts only after this one
  // is over.
  const auto turn = co_await queue.Acquire();
  co_await GetScene().GetLoop().RealTime().Delay(InitialDelay);

  SceneObject& icons = Object().AddChild("flight");
  const auto removal = icons.DestroyWithHandle();
  std::vector<Task<>> movements;
  for (int i = 0; i < FlyCount; ++i) {
    SceneObject& icon = icons.AddChild("icon");
    icon.Add<Engine::Image>().SetAddress(picture);
    icon.SetSize(IconSize);
    icon.SetScale(Engine::Mix(FlyInitialScale, FlyTargetScale, static_cast<float>(i) / FlyCount));
    icon.SetActive(false);
    // Fly refers to the flight in this frame, which stays alive because the movements are awaited
    // below. The icon at position 7 starts after 0.49 s and lands at 1.19 s.
    movements.push_back(Fly(icon, FlyCount - 1 - i, flight));  // the topmost goes first
  }
  movements.push_back(Engine::FadeTo(flight.source, 0, SourceAlphaTime, Engine::Eases::InOutCubic));
  // The source's card would be left with a gap, also when the flight is cut short.
  const Velmora::Disposable refill([source = flight.source.Weak()] {
    // The source may be gone by the time a cancelled flight unwinds.
    if (const auto alive = source.lock()) alive->SetAlpha(1);
  });
  co_await Engine::AllOf(std::move(movements));
  flight.endEffect();
  co_await Engine::FadeTo(flight.source, 1, SourceAlphaTime);
}

Task<> WinScreenCurrencyFlyAnim::Fly(SceneObject& icon, int position, Flight& flight) {
  co_await Engine::Pause(icon, static_cast<float>(position) * FlyInterval);
  icon.SetActive(true);
  icon.SetCanvasPosition(CenterOf(flight.source));
  co_await Engine::Animate(icon, FlyTime, Engine::Eases::InOutCubic, [&](float part) {
    // Both centres are read on each step, so the icons follow a source or target that moves.
    icon.SetCanvasPosition(PointOnArc(CenterOf(flight.source), CenterOf(flight.target), part));
    // The icons share one playEffect; taking it out before the call makes it run once.
    if (part > FlyPercentToActivateEffect && flight.playEffect) std::exchange(flight.playEffect, nullptr)();
  });
  icon.SetActive(false);
  if (position > 0) co_return;
  _sounds.Play(SfxPresetId::CurrencyAnim);
  _haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
}

}  // namespace Tilvane
