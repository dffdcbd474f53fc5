/*
 * Sums up one finished test as text: a headline with its result and time, then an indented line
 * for each missing or ignored event.
 */
#include "Features/Shell/Developer/EndToEnd/TestResult.h"

#include "Engine/Core/Format.h"

namespace Velmora::EndToEnd {

namespace {

std::string List(const char* title, const std::vector<InvalidEvent>& events) {
  std::string text;
  for (const auto& [name, parameters] : events) {
    text += Engine::Fill("\n  {0} {1}", title, name);
    for (const std::string& parameter : parameters) text += ' ' + parameter;
  }
  return text;
}

}  // namespace

std::string TestResult::ToString() const {
  std::string text = Engine::Fill("{0} {1} after {2} ms", TestName, Error ? "failed" : "passed", Playtime);
  // Missing events belong to an error, whereas the ignored ones are listed after a passed test
  // too.
  if (Error) text += ": " + Error->Description + List("missing:", Error->InvalidEvents);
  return text + List("ignored:", BlackListEvents);
}

}  // namespace Velmora::EndToEnd
