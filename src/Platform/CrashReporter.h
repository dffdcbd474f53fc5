#pragma once

#include <string>

namespace Velmora {

// Collects crash and error reports. This base class does nothing; each platform derives from it.
class CrashReporter {
 public:
  static constexpr const char* Folder = "crashes";  // in the data folder, for reports that stay on the device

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
