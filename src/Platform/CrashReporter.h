#pragma once

#include <string>

namespace Velmora {

// Tells the makers how the game fares on players' devices. This one keeps silent; a phone's derives from it.
class CrashReporter {
 public:
  virtual ~CrashReporter() = default;

  virtual void SetCollectionEnabled(bool isEnabled) {}
  virtual bool IsCollectionEnabled() const { return false; }

  // What every report carries.
  virtual void SetUserId(const std::string& userId) {}
  virtual void SetCustomKey(const std::string& key, const std::string& value) {}

  // A breadcrumb: the next report tells what came before it.
  virtual void Log(const std::string& message) {}

  // An error that the game survives.
  virtual void ReportError(const std::string& message, const std::string& stackTrace) {}
};

}  // namespace Velmora
