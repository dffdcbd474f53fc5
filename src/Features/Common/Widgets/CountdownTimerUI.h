#pragma once

#include <string>

#include "Engine/Scene/Component.h"
#include "Engine/Templates/Attributes.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// Shows the remaining time in the label on its object: "2 d 14 h", and on the last day "5 h 20 min".
class CountdownTimerUI : public Engine::Component {
 public:
  void Init(const Velmora::DateTime& targetTime);

  // texts="Event_TimeLeft_" shows Event_TimeLeft_Days and Event_TimeLeft_Hours.
  void ReadTemplate(const Engine::Attributes& attributes) { _texts = attributes.Text("texts", _texts); }

 private:
  void Update() override;

  std::string _texts = "Event_Timer_";
  Velmora::DateTime _targetTime;
  std::chrono::minutes _shown{-1};  // -1 until a time is shown
};

}  // namespace Tilvane
