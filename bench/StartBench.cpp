#include <benchmark/benchmark.h>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <spawn.h>
#include <string>
#include <sys/wait.h>
#include <thread>

// From the start of the process to the first frame on the screen, beside that of an empty window. Needs a
// display.

namespace {

// 0 when it does not start.
pid_t Spawn(const char* program) {
  const std::filesystem::path path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / program;
  std::string name = path.string(), once = "--once";
  char* arguments[] = {name.data(), once.data(), nullptr};
  pid_t process = 0;
  return posix_spawn(&process, name.c_str(), nullptr, nullptr, arguments, environ) == 0 ? process : 0;
}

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
    const pid_t process = Spawn(program);
    int status = 0;
    if (process == 0 || waitpid(process, &status, 0) != process || status != 0) {
      return state.SkipWithError("It does not start: is there a display?");
    }
  }
  state.counters["MiB"] = Mebibytes(Spawn(program));
}

BENCHMARK_CAPTURE(Start, Game, "../tilvane")->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(Start, EmptyWindow, "empty_window")
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);

}  // namespace
