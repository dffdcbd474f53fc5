#pragma once

#include <vector>

#include "Engine/Async/Task.h"
#include "Engine/Core/Holds.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

// The stages of a daily or event level: a bar that fills from circle to circle, three on the long bar and two
// on the short one. Their numbers stand on the bar. Stages count from 0 here and from 1 on screen.
class StageProgressionBar : public Engine::Component {
 public:
  void Init(int leftStage, int centralStage, int rightStage);

  // The circle of a stage grows in.
  Engine::Task<> ActivateStage(int stage, bool hideAllStages, bool isInstant);

  // Ticks off every stage up to this one, animating the last, and moves on to the next. Calls made during the
  // animation are ignored.
  Engine::Task<> AnimateCompletion(int stage, bool isInstant, bool animateCheckmark, bool hideAllStages);
  bool IsBusy() const { return _completions.IsAny(); }

  // Fills the bar at once to that part of the way to the stage.
  void AnimateProgress(int stage, float progress);

  void ShowCirclesText(bool show);
  void HideAllStageCircles();

 private:
  struct Circle {
    Engine::SceneObject* object;
    Engine::SceneObject* checkmark;
    Engine::SceneObject* text;
    Engine::Label* number;  // on the bar, below the circle
    float fill;             // the bar's fill at this stage
    int stage = 0;
  };

  void Awake() override;
  std::vector<Circle>::iterator Find(int stage);  // logs a stage that lies between the circles
  void SetFill(float amount);
  Engine::Task<> Complete(std::vector<Circle>::iterator circle, bool isInstant, bool animateCheckmark,
                          bool hideAllStages);

  std::vector<Circle> _circles;
  Engine::Color _numberColor;  // before the bar has reached it
  Engine::Holds _completions;
};

}  // namespace Tilvane
