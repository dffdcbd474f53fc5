#pragma once

#include <functional>

#include "Engine/Async/Task.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

class IGenericPopupController;
class ISfxPlayer;

// Reports a missing connection, or with other texts any failure.
class NoInternetConnectionPopup {
 public:
  struct Options {
    bool isSilent = false;
    std::function<void(IGenericPopupController&)> setTexts;
  };

  NoInternetConnectionPopup(Velmora::IFactory& factory, ISfxPlayer& sounds, Engine::Loop& loop)
      : _factory(factory), _sounds(sounds), _loop(loop) {}

  // Ends when the player has closed it, or when it can't be loaded, which is logged.
  Engine::Task<> Show() { return Show({}); }
  Engine::Task<> Show(Options options);

 private:
  Velmora::IFactory& _factory;
  ISfxPlayer& _sounds;
  Engine::Loop& _loop;
};

}  // namespace Tilvane
