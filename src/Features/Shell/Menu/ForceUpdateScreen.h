#pragma once

#include <string>

#include "Features/Common/Popups/PopupView.h"
#include "Platform/AddressOpener.h"

namespace Tilvane {

enum class UpdatePopupType { ForceUpdate, SoftUpdate };

// Offers the game's store page. Only a soft update can be closed.
class ForceUpdateScreen : public PopupView<> {
 public:
  explicit ForceUpdateScreen(Velmora::AddressOpener& opener) : _opener(opener) {}

  void Initialize(std::string updatePath, UpdatePopupType updateType);

 private:
  void PostAwake() override;
  void OnUpdateClick();

  Velmora::AddressOpener& _opener;
  std::string _updatePath;
};

}  // namespace Tilvane
