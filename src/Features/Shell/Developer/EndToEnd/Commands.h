#pragma once

#include <span>

#include "Features/Shell/Developer/EndToEnd/RecordingData.h"
#include "Features/Shell/Developer/EndToEnd/TestResult.h"

namespace Velmora::EndToEnd {

// Replays without a window, on a clock that is stepped by hand. After a failure the screen is saved to
// `failureShot`, if one is named.
TestResult Replay(ETEStateData stateData, const std::string& assets, const std::string& failureShot = {});

// The options --record and --replay. They return the program's exit code.
int RunRecording(const std::filesystem::path& file, std::vector<char*> otherArguments);
int RunReplay(const std::filesystem::path& file);

}  // namespace Velmora::EndToEnd
