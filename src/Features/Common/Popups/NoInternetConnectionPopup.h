#pragma once

#include "Engine/Async/Task.h"

namespace Tilvane {

class PopupService;

// Ends when the player has closed it.
Engine::Task<> ShowNoInternetConnectionPopup(PopupService& popups);

}  // namespace Tilvane
