#pragma once

#include <chrono>
#include <optional>

#include "Engine/Widgets/Button.h"

namespace Tilvane {

class CurrencyService;

// A button that offers coins for a video, or counts down to the next offer. Its template has the groups "get"
// and "timer" with the texts "getText" (optional) and "timerText".
class CurrencyRVButton : public Engine::Component {
 public:
  void Init(CurrencyService& service);
  void UpdateState();
  Engine::Button& Button() const;

 private:
  void Update() override { UpdateState(); }

  CurrencyService* _currencyService = nullptr;
  Engine::SceneObject* _get = nullptr;
  Engine::SceneObject* _timer = nullptr;
  std::optional<std::chrono::seconds> _lastTimerSeconds;
};

}  // namespace Tilvane
