#include "Platform/DesktopCrashReporter.h"

#include <atomic>
#include <csignal>
#include <ctime>
#include <fcntl.h>
#include <set>
#include <sys/stat.h>
#include <unistd.h>

#include "Engine/Core/Console.h"
#include "Engine/Core/Format.h"
#include "Platform/BuildInfo.h"

namespace Velmora {

namespace fs = std::filesystem;

namespace {

constexpr int MostErrors = 50;  // of one run, so that a repeated one can't fill the disk
constexpr std::pair<int, std::string_view> FatalSignals[] = {
    {SIGSEGV, "SIGSEGV"}, {SIGABRT, "SIGABRT"}, {SIGBUS, "SIGBUS"}, {SIGFPE, "SIGFPE"}, {SIGILL, "SIGILL"}};

// Plain memory, because a signal handler may neither allocate nor lock.
struct {
  char folder[4096], file[4096];
  char about[1024];
  char log[8192];  // the end of the log, written round and round
  std::atomic<std::size_t> logged;
  std::atomic<bool> isOn;
} state;

// A fault of the stack itself leaves no room for the handler.
alignas(16) char handlerStack[64 * 1024];

template <std::size_t Size>
void Store(char (&place)[Size], std::string_view text) {
  place[text.copy(place, Size - 1)] = 0;
}

void Write(int file, std::string_view text) {
  while (!text.empty()) {
    const ssize_t count = write(file, text.data(), text.size());
    if (count <= 0) return;
    text.remove_prefix(count);
  }
}

// Without a stack trace it writes that of the caller.
void WriteReport(std::string_view message, std::string_view stackTrace = {}) {
  mkdir(state.folder, 0700);
  const int file = open(state.file, O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  if (file < 0) return;
  for (const std::string_view part : {message, {"\n"}, {state.about}, {"\nLast lines of the log:\n"}})
    Write(file, part);
  const std::size_t logged = state.logged, next = logged % sizeof state.log;
  if (logged > sizeof state.log) Write(file, {state.log + next, sizeof state.log - next});
  Write(file, {state.log, next});
  // Last, since a damaged stack may end the program here.
  Write(file, "Stack:\n");
  stackTrace.empty() ? Engine::Console::WriteStackTrace(file) : Write(file, stackTrace);
  Write(file, "\n");
  close(file);
}

void OnFatalSignal(int number) {
  if (state.isOn.exchange(false)) {
    for (const auto& [signal, name] : FatalSignals) {
      if (signal == number) WriteReport(name);
    }
  }
  std::raise(number);  // now with the system's own answer: the program ends as it would have without us
}

void Listen() {
  const stack_t stack{.ss_sp = handlerStack, .ss_flags = 0, .ss_size = sizeof handlerStack};
  sigaltstack(&stack, nullptr);
  struct sigaction action{};
  action.sa_handler = OnFatalSignal;
  action.sa_flags = static_cast<int>(SA_ONSTACK | SA_RESETHAND);
  for (const auto& [signal, name] : FatalSignals) sigaction(signal, &action, nullptr);
}

void KeepLogLine(const Engine::ConsoleLine& line) {
  const auto keep = [](char letter) { state.log[state.logged++ % sizeof state.log] = letter; };
  std::ranges::for_each(line.text, keep);
  keep('\n');
}

std::string NameOfReport() {
  const std::time_t now = std::time(nullptr);
  std::tm utc{};
  gmtime_r(&now, &utc);
  char name[64];
  std::strftime(name, sizeof name, "%Y-%m-%d %H.%M.%S.txt", &utc);
  return name;
}

void RemoveOldReports(const fs::path& folder) {
  std::error_code error;
  std::set<fs::path> reports;  // the oldest first
  for (const fs::path& report : fs::directory_iterator(folder, error)) reports.insert(report);
  while (reports.size() > DesktopCrashReporter::MostReports) {
    fs::remove(*reports.begin(), error);
    reports.erase(reports.begin());
  }
}

}  // namespace

DesktopCrashReporter::DesktopCrashReporter(const fs::path& folder) {
  Store(state.folder, folder.string());
  Store(state.file, (folder / NameOfReport()).string());
  state.logged = 0;
  state.isOn = true;
  SetCustomKey("System", LoadBuildInfo().platformName);
  RemoveOldReports(folder);
  _logLines = Engine::Console::Written().Subscribe(KeepLogLine);
  Engine::Console::StackTrace();  // the first one loads a library, which a signal handler must not do
  Listen();
}

DesktopCrashReporter::~DesktopCrashReporter() {
  for (const auto& [signal, name] : FatalSignals) std::signal(signal, SIG_DFL);
  state.isOn = false;
}

void DesktopCrashReporter::SetCollectionEnabled(bool isEnabled) { state.isOn = isEnabled; }
bool DesktopCrashReporter::IsCollectionEnabled() const { return state.isOn; }

void DesktopCrashReporter::SetCustomKey(const std::string& key, const std::string& value) {
  _keys[key] = value;
  std::string about = Engine::Fill("Tilvane {0} ({1})", LoadBuildInfo().version, LoadBuildInfo().buildNumber);
  for (const auto& [name, text] : _keys) about += ", " + name + " " + text;
  Store(state.about, about);
}

void DesktopCrashReporter::ReportError(const std::string& message, const std::string& stackTrace) {
  if (!state.isOn || ++_errors > MostErrors) return;
  WriteReport(message, stackTrace);
  RemoveOldReports(state.folder);
}

}  // namespace Velmora
