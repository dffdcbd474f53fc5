#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <filesystem>

// From the start of the process to the first frame on the screen, beside that of an empty window. Needs a display.

namespace {

void Start(benchmark::State& state, const char* program) {
  const std::filesystem::path path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / program;
  std::string name = path.string(), once = "--once";
  char* arguments[] = {name.data(), once.data(), nullptr};
  long kibibytes = 0;
  for (auto _ : state) {
    pid_t process = 0;
    int status = 0;
    rusage usage{};
    if (posix_spawn(&process, name.c_str(), nullptr, nullptr, arguments, environ) != 0 ||
        wait4(process, &status, 0, &usage) != process || status != 0) {
      return state.SkipWithError("It does not start: is there a display?");
    }
    kibibytes = std::max(kibibytes, usage.ru_maxrss);
  }
  state.counters["MiB"] = static_cast<double>(kibibytes) / 1024;
}

BENCHMARK_CAPTURE(Start, Game, "../tilvane")->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(Start, EmptyWindow, "empty_window")->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
