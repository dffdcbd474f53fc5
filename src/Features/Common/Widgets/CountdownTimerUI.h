#pragma once

#include "Engine/Scene/Component.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// Shows the remaining time in the label on its object: "2 d 14 h", and on the last day "5 h 20 min".
class CountdownTimerUI : public Engine::Component {
 public:
  void Init(const Velmora::DateTime& targetTime);

 private:
  void Update() override;

  Velmora::DateTime _targetTime;
  std::chrono::minutes _shown{-1};  // -1 until a time is shown
};

}  // namespace Tilvane
