/*
 * Declares what the game asks of Firebase: a check of its dependencies, a log level, and events
 * with typed parameters. The interface is abstract and keeps no state.
 */
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "Engine/Async/Task.h"

namespace Velmora {

struct FirebaseParameter {
  std::string name;
  // Comparison includes the type held: the integer 1 and the double 1.0 are different values.
  std::variant<std::int64_t, double, std::string> value;

  friend bool operator==(const FirebaseParameter&, const FirebaseParameter&) = default;
};

// Firebase and its analytics. Its crash reports are CrashReporter.
class FirebaseSdk {
 public:
  enum class DependencyStatus { Available, UnavailableDisabled, UnavailableUpdateRequired, UnavailableOther };
  enum class LogLevel { Verbose, Debug, Info, Warning, Error };

  virtual ~FirebaseSdk() = default;

  // Resumes on the main thread.
  virtual Engine::Task<DependencyStatus> CheckAndFixDependencies() = 0;
  virtual void SetLogLevel(LogLevel level) = 0;

  virtual void LogEvent(const std::string& name, const std::vector<FirebaseParameter>& parameters) = 0;
};

}  // namespace Velmora
