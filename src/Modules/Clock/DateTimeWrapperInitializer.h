#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Container/Container.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Velmora {

// Connects the game's clock to the server's time and asks for it once.
class DateTimeWrapperInitializer : public Engine::IInitializable {
 public:
  explicit DateTimeWrapperInitializer(IServerTime& serverTime)
      : _serverTime(serverTime), _serverClock(DateTimeWrapper::SetServerTime(serverTime)) {}

  void Initialize() override { _work.Start(Synchronise()); }

 private:
  Engine::Task<> Synchronise() { co_await _serverTime.UpdateServerTimeAsync(nullptr); }

  IServerTime& _serverTime;
  Disposable _serverClock;
  Engine::TaskScope _work;
};

}  // namespace Velmora
