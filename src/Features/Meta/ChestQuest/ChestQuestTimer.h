#pragma once

#include <optional>

#include "Engine/Loop/Loop.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

// Notices when the running quest ends or the next one starts.
class ChestQuestTimer {
 public:
  ChestQuestTimer(const ChestQuestService& quest, Engine::Loop& loop)
      : _quest(quest), _tick(loop.During(Engine::Phase::Update).Subscribe([this] { Tick(); })) {}

  Engine::Signal<> TimerCompleted;  // once for each Initialize

  void Initialize() { _target = _quest.NextChangeDate(); }

 private:
  void Tick() {
    if (!_target || Velmora::DateTimeWrapper::Now() <= *_target) return;
    _target.reset();
    TimerCompleted();
  }

  const ChestQuestService& _quest;
  std::optional<Velmora::DateTime> _target;
  Engine::Connection _tick;
};

}  // namespace Tilvane
