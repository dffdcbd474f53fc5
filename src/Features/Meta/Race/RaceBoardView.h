#pragma once

#include "Engine/Async/Task.h"
#include "Engine/Scene/Component.h"
#include "Features/Meta/Race/RaceContainers.h"

namespace Tilvane {

class IHapticsService;
class ISfxPlayer;

struct RaceViewSettings {
  std::string planeSprite;
  std::string positionSprite;
  Engine::Color color;

  bool HasPositionIcon() const { return !positionSprite.empty(); }
};

// How the player's lane and a rival's look in a given place.
namespace RacePlayerSettingsView {
RaceViewSettings GetPlayerViewSettings(int position);
RaceViewSettings GetRivalViewSettings(int position);
}  // namespace RacePlayerSettingsView

// One lane: a name, a medal and a plane that tows the score.
class RacePlayerView : public Engine::Component {
 public:
  RacePlayerView(ISfxPlayer& sounds, IHapticsService& haptics) : _sounds(sounds), _haptics(haptics) {}

  void SetupPlayerView(const RaceMemberContainer& member);

  // From the start to the member's progress. A winner of a finished race then flies past the line.
  Engine::Task<> PlayMovePlaneAnimationAsync(RaceState raceState, RaceMemberContainer member, int raceGoal);

 private:
  float PlaneXAt(float fraction) const;  // 0 is the start, 1 the finish line
  void SetPlaneX(float x);
  Engine::Task<> FlyTo(float x, float seconds, float (*ease)(float));

  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
};

// The lanes, the leader's on top. They share the board's height.
class RaceBoardView : public Engine::Component {
 public:
  // Both do nothing unless there are as many members as lanes.
  void SetupRaceBoard(std::span<const RaceMemberContainer> members);
  Engine::Task<> PlayRaceFieldAnimationAsync(const RaceDataContainerRemake& race);

 private:
  void Arrange() override;
  RacePlayerView& Lane(std::size_t index) const;
};

}  // namespace Tilvane
