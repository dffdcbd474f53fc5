/*
 * Waits for the storage to report that saving keeps failing, and answers the first report with a
 * popup. Initialize makes the subscription, and its callback starts Show, which waits for the
 * canvas before it opens anything.
 */
#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Container/Container.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Popups/PopupService.h"
#include "Modules/Di/InstanceContainer.h"
#include "Modules/Storage/Storage.h"

namespace Tilvane {

// Tells the player, once in a run, that their progress is not being saved.
class SaveNotice : public Engine::IInitializable {
 public:
  SaveNotice(Velmora::IStorage& storage, PopupService& popups,
             Velmora::IInstanceContainer<MainCanvas>& canvas, Engine::Loop& loop)
      : _storage(storage), _popups(popups), _canvas(canvas), _loop(loop) {}

  void Initialize() override;

 private:
  Engine::Task<> Show();

  Velmora::IStorage& _storage;
  PopupService& _popups;
  Velmora::IInstanceContainer<MainCanvas>& _canvas;
  Engine::Loop& _loop;
  // Set when the first report arrives, before the popup is up, so reports during the wait start no
  // second one.
  bool _wasShown = false;
  Engine::Connection _failing;
  // Runs Show, because the subscription's callback is a plain function and can't await it.
  Engine::TaskScope _work;
};

}  // namespace Tilvane
