#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Velmora::EndToEnd {

enum class ErrorType {
  AnalyticalEventsInvalid,
  UnableToProcessInteraction,
  ExceptionDuringInteractionProcessing,
  InvalidRecording
};

struct InvalidEvent {
  std::string EventName;
  std::vector<std::string> Parameters;

  bool operator==(const InvalidEvent&) const = default;
};

struct TestError {
  std::string Description;
  EndToEnd::ErrorType ErrorType = EndToEnd::ErrorType::AnalyticalEventsInvalid;
  std::vector<InvalidEvent> InvalidEvents = {};  // recorded but not heard; names and values alternate
};

struct TestResult {
  std::string TestName;
  int Playtime = 0;  // milliseconds
  std::optional<TestError> Error;
  std::vector<InvalidEvent> BlackListEvents;  // of the last batch that was loaded: what the list excused

  bool IsSuccess() const { return !Error; }
  std::string ToString() const;
};

}  // namespace Velmora::EndToEnd
