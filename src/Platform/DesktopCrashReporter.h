#pragma once

#include <filesystem>
#include <map>

#include "Engine/Core/Signal.h"
#include "Platform/CrashReporter.h"

namespace Velmora {

// Writes errors and fatal signals, each with its stack and the last lines of the log, to a text file in the
// folder: one file for every run that has any, and the last ten stay. Nothing is sent. There can be only one
// reporter at a time.
class DesktopCrashReporter : public CrashReporter {
 public:
  static constexpr int MostReports = 10;

  explicit DesktopCrashReporter(const std::filesystem::path& folder);
  ~DesktopCrashReporter() override;

  void SetCollectionEnabled(bool isEnabled) override;  // it is on from the start
  bool IsCollectionEnabled() const override;
  void SetUserId(const std::string& userId) override { SetCustomKey("User", userId); }
  void SetCustomKey(const std::string& key, const std::string& value) override;
  void ReportError(const std::string& message, const std::string& stackTrace) override;

 private:
  std::map<std::string, std::string> _keys;
  int _errors = 0;
  Engine::Connection _logLines;
};

}  // namespace Velmora
