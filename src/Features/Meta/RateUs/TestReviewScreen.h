#pragma once

#include "Engine/Async/Completion.h"
#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane {

// The placeholder for the store's rating dialog: five stars, of which a tap fills the first ones.
class TestReviewScreen : public UIScreen {
 public:
  void ShowSample(Velmora::IFactory&) override { Fill(4); }

  Engine::Completion<> Closed;  // by the cross, or shortly after the stars were chosen

 private:
  void PostAwake() override;
  void Fill(int stars);
  Engine::Task<> Rate(int stars);
};

}  // namespace Tilvane
