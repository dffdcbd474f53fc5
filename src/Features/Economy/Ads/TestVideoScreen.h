#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

// The cross answers whether the reward is earned, which it is once the countdown has run out.
class TestVideoScreen : public PopupView<bool> {
 public:
  static constexpr int Seconds = 5;

 private:
  void PostAwake() override;
  Engine::Task<> CountDown();

  bool _isEarned = false;
};

}  // namespace Tilvane
