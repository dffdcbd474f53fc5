#pragma once

#include <string>

#include "Engine/Async/Task.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Level/LevelType.h"

namespace Tilvane {

class IShopService {
 public:
  virtual ~IShopService() = default;

  virtual void Initialize() = 0;                // before the store starts
  virtual bool IsNewItemAvailable() const = 0;  // despite its name: the shop has been opened before

  // Ends when the shop has closed, was refused or has failed, so a guard held around it is always released.
  // Destroying the task closes the shop. A request while the shop is open does nothing.
  virtual Engine::Task<> RequestShopView(std::string placement, LevelType levelType) = 0;

  Engine::Signal<> OnShopOpened, OnShopClosed;
  Engine::Signal<> OnBoosterCountChanged;  // after every granted purchase, an offer's too
};

}  // namespace Tilvane
