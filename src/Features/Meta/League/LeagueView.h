#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Config/Sections/League.h"

namespace Tilvane {

class IHapticsService;

// The star that a win has earned, with its amount.
class LeagueStarView : public Engine::Component {
 public:
  explicit LeagueStarView(IHapticsService& haptics) : _haptics(haptics) {}

  // The star flies to a place on the canvas while the amount floats away.
  Engine::Task<> AnimateStarFly(Engine::Vec2 position);
  Engine::Task<> AnimateStarFade();

 private:
  Engine::Task<> AnimateStar(Engine::Vec2 position);
  Engine::Task<> AnimateText();

  IHapticsService& _haptics;
};

// The win screen's card with the player's league and stars. It opens the league.
class LeagueView : public Engine::Component {
 public:
  explicit LeagueView(Engine::Templates& templates) : _templates(templates) {}

  Engine::Signal<> LeagueButtonClick;

  // Shows the card, with the counter as it was before the win.
  void Initialize(int starsAmount);
  void UpdateIconState(Config::LeagueId league, bool isUpdateAvailable);

  // Without coins, a single star flies into the counter.
  Engine::Task<> AnimateIncreaseLeagueCounter(int starsAmount);

  // With coins, the win screen flies a stream of stars from a spawned one, which it then destroys.
  LeagueStarView& SpawnStar();
  Engine::SceneObject& StarFlyTarget() const { return Object().Get("leagueCounterStar"); }
  void AnimateNum(int starsAmount);
  void PlayEffect();

 private:
  void Awake() override;

  Engine::Templates& _templates;
  Engine::Connection _click;
  Engine::Movement _counting;
};

}  // namespace Tilvane
