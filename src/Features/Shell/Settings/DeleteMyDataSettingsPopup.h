#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

// Asks before the deletion, and tells how it went. Its delete button is locked for the first three seconds.
class DeleteMyDataSettingsPopup : public PopupView<> {
 public:
  enum class Stage { Question, WaitingForServer, ServerFailed, Deleted, PartlyDeleted };

  Engine::Signal<> DeleteDataButtonClick;  // also "try again"
  Engine::Signal<> DeviceOnlyButtonClick;

  void SetStage(Stage stage);

 private:
  void PostAwake() override;
  void Update() override;
  Engine::Task<> CountDown();
};

}  // namespace Tilvane
