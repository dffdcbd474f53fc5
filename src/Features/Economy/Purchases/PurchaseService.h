#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Features/Economy/Purchases/InAppItemData.h"
#include "Modules/StartUp/BootstrapInitialize.h"
#include "Modules/Storage/Storage.h"
#include "Platform/Store.h"

namespace Tilvane {

class CurrencyService;
class IConfigsProvider;
class ICurrencyCore;
class INoAdsPersistent;
class InappsPopups;
class UserDataProvider;

struct PurchaseOrder {
  InAppItemData item;                         // as it was shown
  Velmora::InAppPurchasePayload payload;      // its product id is taken from the item
  std::function<void()> onGranted;            // may run after the seller's screen has gone
  std::weak_ptr<Engine::SceneObject> screen;  // which the coins fly over, if it is still there
};

// Runs one purchase at a time: request, grant, confirmation, coin flight. A purchase outlives whoever asked
// for it. Nothing else puts bought things into the records.
class PurchaseService : public Velmora::IBootstrapInitialize {
 public:
  struct Records {
    UserDataProvider& user;
    ICurrencyCore& coins;  // the real balance: coins that were paid for are kept even while coins are off
    INoAdsPersistent& noAds;
    Velmora::IStorage& storage;
  };

  PurchaseService(Velmora::IStore& store, Records& records, const IConfigsProvider& configs,
                  InappsPopups& popups, CurrencyService& currency, Engine::Loop& loop);

  // Starts the store. Not earlier, because it may deliver a purchase at once, which needs the records.
  Engine::Task<> Initialize() override { co_return _store.Start(); }

  // Ends when the store has answered; true when the item has arrived. False at once while busy, and for a
  // product that the store doesn't list.
  Engine::Task<bool> Request(PurchaseOrder order);

  // Busy from the request until its last popup has closed and its coins have landed.
  bool IsBusy() const { return !_work.IsIdle(); }
  Engine::Task<> UntilIdle();

  // Records saved by a handler reach the disk together with the contents.
  Engine::Signal<const Velmora::InAppPurchasePayload&> Granted;

 private:
  struct Purchase;

  Engine::Task<> Run(std::shared_ptr<Purchase> purchase, Velmora::InAppItem product);
  void OnGranted(const Velmora::InAppPurchasePayload& payload);
  void Grant(const Velmora::InAppPurchasePayload& payload, const PurchaseContents& contents);

  Velmora::IStore& _store;
  Records& _records;
  const IConfigsProvider& _configs;
  InappsPopups& _popups;
  CurrencyService& _currency;
  Engine::Loop& _loop;
  std::weak_ptr<Purchase> _current;
  Engine::Connection _granted;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
