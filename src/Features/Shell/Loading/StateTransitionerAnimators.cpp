/*
 * Moves from one screen to another in three ways that share a helper. Each animator builds the
 * helper before its first wait, while both references are sure to be valid, lets the settling
 * frames pass and then animates. The helper passes the eased part on only while both screens
 * exist, and this check is what lets the callbacks use plain references to them.
 */
#include "Features/Shell/Loading/StateTransitionerAnimators.h"

#include "Engine/Motion/Motion.h"
#include "Features/Common/Screens/PutIntoMask.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

using Engine::SceneObject;
using Engine::Task;
using Engine::Vec2;

namespace {

// The two screens of a transition, which their states may unload at any time.
struct Screens {
  Screens(SceneObject& prev, SceneObject& next)
      : loop(next.GetScene().GetLoop()), _prev(prev.Weak()), _next(next.Weak()) {}

  bool AreAlive() const { return !_prev.expired() && !_next.expired(); }

  // Requests a frame before each wait, so that the wait doesn't depend on something else having
  // asked for one.
  Task<> Settle() const {
    for (int frame = 0; frame < IStateTransitionerAnimator::AdditionalFramesDelay; ++frame) {
      loop.RequestFrame();
      co_await loop.EndOf(Engine::Phase::EndOfFrame);
    }
  }

  // The wrapper captures this, so the Screens object has to outlive the returned task. The
  // animators ensure it by awaiting the task while their local is in scope.
  Task<> Animate(Engine::Ease ease, std::function<void(float)> apply) const {
    return Engine::Animate(loop, IStateTransitionerAnimator::AnimTime, std::move(ease),
                           [=, this](float part) {
                             if (AreAlive()) apply(part);
                           });
  }

  Engine::Loop& loop;

 private:
  // Weak, so a running transition doesn't keep an unloaded screen in memory.
  std::weak_ptr<SceneObject> _prev, _next;
};

}  // namespace

Task<> StateTransitionerAnimatorAlpha::Animate(SceneObject& prev, SceneObject& next) {
  const Screens screens(prev, next);
  SceneObject& backdrop = _templates.Create("UITransitionBackdrop", next.GetScene().Root());
  // Held to the end of the coroutine, so the backdrop goes away even when the animation throws.
  const auto removal = backdrop.DestroyWithHandle();
  // Placed before its siblings, behind the screens: halfway through, both have an alpha of 0.5 and
  // what lies behind them shows through.
  backdrop.SetSiblingIndex(0);
  co_await screens.Settle();
  co_await screens.Animate(Engine::Eases::Linear, [&](float part) {
    prev.SetAlpha(1 - part);
    next.SetAlpha(part);
  });
}

Task<> StateTransitionerAnimatorHorizontalMove::Animate(SceneObject& prev, SceneObject& next) {
  const Screens screens(prev, next);
  co_await screens.Settle();
  co_await screens.Animate(Engine::Eases::InOutSine, [&](float part) {
    // Read at each step, so a change of the scene's size midway is followed.
    const float width = next.GetScene().Size().x;
    next.SetAlpha(1);
    // Both screens shift by the same distance and stay edge to edge: with a width of 1000 and a
    // part of 0.25, the old one is at -250 and the new one at 750.
    prev.SetPosition({-width * part, 0});
    next.SetPosition({width * (1 - part), 0});
  });
}

Task<> StateTransitionerAnimatorCircleMask::Animate(SceneObject& prev, SceneObject& next) {
  const Screens screens(prev, next);
  const auto context = _memory.MemoryContext().CreateChildContextSource();
  const auto loaded =
      co_await _assets.LoadAssetAsync<Engine::Template>(Velmora::AddressAssetReference(MaskAddress), context);
  co_await screens.Settle();
  // The load and the settling frames have given the states time to unload a screen, so next must
  // not be touched before this check.
  if (!loaded || !screens.AreAlive()) co_return;

  SceneObject& mask = loaded.Asset().Instantiate(*next.Parent());
  // Declared after the asset and its memory context, so the masking is undone before those are
  // released.
  const Velmora::Disposable masked = PutIntoMask(next, mask);
  const Vec2 fullSize = FullMaskSize(next.GetScene());
  next.SetAlpha(1);
  co_await screens.Animate(Engine::Eases::Linear, [&](float part) { mask.SetSize(fullSize * part); });
}

}  // namespace Tilvane
