#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Motion/Motion.h"
#include "Features/Meta/Race/RaceContainers.h"

namespace Tilvane {

class IHapticsService;
class ISfxPlayer;
class RewardToolBarView;

// The chest of a prize place, with a bubble that lists what is in it.
class RaceChestView : public Engine::Component {
 public:
  RaceChestView(ISfxPlayer& sounds, IHapticsService& haptics) : _sounds(sounds), _haptics(haptics) {}

  // The chest of place 1 to 3 below that object. Throws std::out_of_range for any other place.
  static RaceChestView& OfPlace(const Engine::SceneObject& parent, int positionNumber);

  void SetupChestView(std::span<const RewardData> rewards, bool useRewardLabel);
  Engine::Task<> ShowChestRewardsAsync();
  Engine::Task<> HideChestRewardsAsync();

  void StartShaking() { _shake.Start(PlayShakeChestAnimationAsync()); }
  Engine::Task<> PlayShakeChestAnimationAsync();

  // Shakes, opens, shows the rewards and vanishes.
  Engine::Task<> PlayCollectRewardAnimationAsync();

  Engine::Signal<RaceChestView&> ChestButtonClicked;

 private:
  void Awake() override;
  RewardToolBarView& RewardBar() const;

  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  Engine::Connection _click;
  Engine::Movement _shake;
};

// The podium. A tap on a chest shows its rewards and hides those of the chest tapped before.
class RaceChestContainerView : public Engine::Component {
 public:
  // Both ignore positions other than 1 to 3.
  void SetupChestContainer(const RacePrizes& chestContainers, bool useRewardLabel);
  void DisableChestByPosition(int positionNumber);

 private:
  void Awake() override;
  void OnDisable() override { _work.Cancel(); }
  void Arrange() override;
  void OnChestClicked(RaceChestView& chest);

  RaceChestView* _lastClickedChestView = nullptr;
  std::vector<Engine::Connection> _clicks;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
