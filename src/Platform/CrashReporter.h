#pragma once

#include <string>

namespace Velmora {

// Sends crash and error reports. This base class does nothing; a phone build overrides it.
class CrashReporter {
 public:
  virtual ~CrashReporter() = default;

  virtual void SetCollectionEnabled(bool isEnabled) {}
  virtual bool IsCollectionEnabled() const { return false; }

  // Attached to every report.
  virtual void SetUserId(const std::string& userId) {}
  virtual void SetCustomKey(const std::string& key, const std::string& value) {}

  // Adds a breadcrumb to the next report.
  virtual void Log(const std::string& message) {}

  // Reports a non-fatal error.
  virtual void ReportError(const std::string& message, const std::string& stackTrace) {}
};

}  // namespace Velmora
