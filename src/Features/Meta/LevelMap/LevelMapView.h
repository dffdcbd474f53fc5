#pragma once

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Meta/LevelMap/LevelViewData.h"

namespace Tilvane {

// The sign of one level.
class LevelContainerView : public Engine::Component {
 public:
  void SetupLevelContainer(const LevelViewData& data);

  Engine::Task<> PlayCompleteLevelAnimationAsync();
  Engine::Task<> PlayShowCurrentIconAnimationAsync(std::optional<LevelContainerViewData> unlocked);
  Engine::Task<> PlayHideCurrentIconAnimationAsync() { return LevelDecreaseSizeAnimation(); }

 private:
  // The clips.
  Engine::Task<> LevelCompleteAnimation();
  Engine::Task<> LevelIncreaseSizeAnimation();
  Engine::Task<> LevelDecreaseSizeAnimation();

  Engine::Task<> TurnBackgroundTo(Engine::Color color);
  Engine::SceneObject& Sign() const { return Object().Get("sign"); }
};

// A strip of level signs, with the current level in the middle.
class LevelMapView : public UIScreen {
 public:
  int LevelContainerViewAmount() const { return static_cast<int>(Strip().Children().size()); }
  void SetupLevelMapView(const std::vector<LevelViewData>& levels);  // one for each sign, from the left

  // Ticks the middle level off and moves on to the next. Run it in Object().Work().
  Engine::Task<> PlayCompleteLevelAnimationAsync(std::optional<LevelContainerViewData> unlocked);

  void ShowSample(Velmora::IFactory& factory) override;

 private:
  Engine::SceneObject& Strip() const { return Object().Get("strip"); }
  LevelContainerView& Container(std::size_t index) const;
};

}  // namespace Tilvane
