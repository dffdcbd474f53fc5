#include <benchmark/benchmark.h>
#include <chrono>
#include <fstream>
#include <string>
#include <sys/wait.h>
#include <thread>

#include "Spawn.h"

// From the start of the process to the first frame on the screen, beside that of an empty window. Needs a
// display.

namespace {

// The most that it has had at any time, asked while it runs: afterwards the system adds what this process
// has.
double Mebibytes(pid_t process) {
  double most = 0;
  while (waitpid(process, nullptr, WNOHANG) == 0) {
    std::ifstream lines("/proc/" + std::to_string(process) + "/status");
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with("VmHWM:")) most = std::stod(line.substr(6)) / 1024;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return most;
}

void Start(benchmark::State& state, const char* program) {
  for (auto _ : state) {
    const pid_t process = Spawn(program, {"--once"});
    int status = 0;
    if (process == 0 || waitpid(process, &status, 0) != process || status != 0) {
      return state.SkipWithError("It does not start: is there a display?");
    }
  }
  state.counters["MiB"] = Mebibytes(Spawn(program, {"--once"}));
}

// What the start would cost if libcurl were linked instead of loaded by the first request.
void StartWithCurl(benchmark::State& state) {
  setenv("LD_PRELOAD", "libcurl.so.4", 1);
  Start(state, "../tilvane");
  unsetenv("LD_PRELOAD");
}

BENCHMARK_CAPTURE(Start, Game, "../tilvane")->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(StartWithCurl)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(Start, EmptyWindow, "empty_window")
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);

}  // namespace
