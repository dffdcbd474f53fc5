/*
 * Writes a debug line before and after a state is entered or exited, by passing a text and the
 * state's type to one shared coroutine. Under CreateFirst the enter lines come before the old
 * state's exit lines.
 */
#pragma once

#include "Engine/Core/TypeName.h"
#include "Modules/Logging/Logger.h"
#include "Modules/StateMachine/StateMachineHook.h"

namespace Velmora {

class LoggerStateMachineHook : public IStateMachineHook {
 public:
  explicit LoggerStateMachineHook(ILogger& logger) : _logger(logger) {}

  Engine::Task<> OnBeforeEnter(HookEnterPayload payload) override {
    return Write("Starting enter to the state: {0}", payload.targetType);
  }
  Engine::Task<> OnAfterEnter(HookEnterPayload payload) override {
    return Write("Entered state: {0}", payload.targetType);
  }
  Engine::Task<> OnBeforeExit(HookExitPayload payload) override {
    return Write("Starting exit from the state: {0}", payload.currentType);
  }
  Engine::Task<> OnAfterExit(HookExitPayload payload) override {
    return Write("Exit from the state finished: {0}", payload.currentType);
  }

 private:
  // The coroutine keeps a view of the text, so callers must pass something that outlives it, such
  // as a string literal.
  Engine::Task<> Write(std::string_view text, std::type_index state) {
    _logger.Debug(text, Engine::NameOf(state));
    co_return;
  }

  ILogger& _logger;
};

}  // namespace Velmora
