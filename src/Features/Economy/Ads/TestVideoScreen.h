#pragma once

#include "Engine/Async/Completion.h"
#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane {

// The placeholder for a full-screen ad. It runs on real time, since game time stands still under it.
class TestVideoScreen : public UIScreen {
 public:
  static constexpr int Seconds = 5;

  // Starts the countdown. The cross closes the screen at any time.
  void Play(bool isRewarded, std::function<void()> onWatched);
  void ShowSample(Velmora::IFactory&) override {
    Play(true, [] {});
  }

  Engine::Completion<> Closed;

 private:
  void PostAwake() override;
  Engine::Task<> CountDown(bool isRewarded, std::function<void()> onWatched);
};

}  // namespace Tilvane
