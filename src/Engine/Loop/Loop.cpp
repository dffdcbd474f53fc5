/*
 * Runs the phases of a frame in a fixed order and resumes waiting coroutines between early update
 * and update: first those whose jobs are finished, then the clocks' sleepers, next-frame waiters
 * and watchers. Worker threads only run jobs and queue their reports under a mutex; the next frame
 * calls the reports on its own thread. Resumptions request another frame, and IdleTime combines
 * such requests with the clocks and waiting lists into the length of a sleep, which SkipIdleTime
 * then adds to the clocks.
 */
#include "Engine/Loop/Loop.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Engine {

namespace {

constexpr double LongestStep = 0.1;  // of game time in one frame
constexpr double LongestSleep = 1;
constexpr double WatcherInterval = 0.1;

}  // namespace

// Threads that start with the first job. Jobs end in the order in which the workers finish them.
class Loop::Workers {
 public:
  ~Workers() {
    {
      std::lock_guard lock(_mutex);
      // Set under the lock, or a thread between its test and its wait would miss the notification.
      _isClosing = true;
    }
    _changed.notify_all();
  }

  void Start(std::function<void()> job, std::function<void()> finished) {
    {
      std::lock_guard lock(_mutex);
      _waiting.push_back({std::move(job), std::move(finished)});
    }
    // Each job adds a thread until there are three. The list is not locked, so Start belongs to
    // one thread.
    if (_threads.size() < MaxThreads) _threads.emplace_back([this] { Work(); });
    _changed.notify_one();
  }

  // False when no job has finished.
  bool ReportFinished() {
    std::deque<std::function<void()>> finished;
    {
      std::lock_guard lock(_mutex);
      // Taken out so that the reports run unlocked: one that starts another job would otherwise
      // deadlock.
      finished.swap(_finished);
    }
    for (const auto& report : finished) report();
    return !finished.empty();
  }

  void SetWakeHandler(std::function<void()> handler) {
    std::lock_guard lock(_mutex);
    _wake = std::move(handler);
  }

  void Wake() {
    std::lock_guard lock(_mutex);
    // Called under the lock, so the handler must not call Wake or Start itself. In return, a
    // replaced handler is no longer running once SetWakeHandler returns.
    if (_wake) _wake();
  }

 private:
  static constexpr std::size_t MaxThreads = 3;

  struct Job {
    std::function<void()> run;
    std::function<void()> finished;
  };

  void Work() {
    std::unique_lock lock(_mutex);
    while (true) {
      _changed.wait(lock, [this] { return _isClosing || !_waiting.empty(); });
      // Closing alone doesn't end a thread: jobs that still wait are run first.
      if (_waiting.empty()) return;
      Job job = std::move(_waiting.front());
      _waiting.pop_front();
      lock.unlock();
      job.run();
      // Destroys what the job captured while unlocked, and before its end is reported.
      job.run = nullptr;
      lock.lock();
      _finished.push_back(std::move(job.finished));
      if (_wake) _wake();
    }
  }

  std::mutex _mutex;
  std::condition_variable _changed;
  std::deque<Job> _waiting;
  std::deque<std::function<void()>> _finished;
  std::function<void()> _wake;
  bool _isClosing = false;
  std::vector<std::jthread> _threads;  // joined first
};

Loop::Loop(double wallTime) : _wallTime(wallTime), _workers(std::make_unique<Workers>()) {}
// Defined here, where Workers is a complete type that the unique_ptr can delete.
Loop::~Loop() = default;

double Loop::DeviceTime() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void Loop::RunFrame(double seconds) {
  // A frame of 0.5 s at double speed advances game time by 0.2 s, real time by 0.5 s.
  _deltaTime = std::min(seconds, LongestStep) * _timeScale;
  // Reset before anything runs, so that requests made during this frame shorten the sleep after
  // it.
  _requestedIdleTime = LongestSleep;
  Run(Phase::EarlyUpdate);
  // A frame that resumes anybody is followed by another, in which the earlier phases see what has changed.
  if (_workers->ReportFinished()) RequestFrame();
  if (_gameTime.AdvanceTo(_gameTime.Now() + _deltaTime)) RequestFrame();
  if (_realTime.AdvanceTo(_realTime.Now() + seconds)) RequestFrame();
  if (_wallTime.AdvanceTo(WallTimeAfter(seconds))) RequestFrame();
  if (!_nextFrame.IsEmpty()) RequestFrame();
  _nextFrame.ResumeAll();
  ResumeWatchers();
  Run(Phase::Update);
  Run(Phase::LateUpdate);
  Run(Phase::EndOfFrame);
  DestroyRetired();
}

void Loop::DestroyRetired() {
  // A destructor may retire further objects.
  while (!_retired.empty()) std::exchange(_retired, {}).clear();
}

void Loop::Advance(double seconds) {
  for (; seconds > FrameTime; seconds -= FrameTime) RunFrame(FrameTime);
  // The loop leaves the last full frame to this line; a tiny residue of the subtractions gets no
  // frame.
  if (seconds > 1e-9) RunFrame(seconds);
}

double Loop::IdleTime() {
  const auto isAwaited = [](const PhaseEvents& phase) { return !phase.atEnd.IsEmpty(); };
  if (!_nextFrame.IsEmpty() || !_retired.empty() || std::ranges::any_of(_phases, isAwaited)) return 0;
  const double toWholeSecond = std::floor(_wallTime.Now()) + 1 - _wallTime.Now();
  double idle = std::min({_requestedIdleTime, toWholeSecond, _realTime.TimeToNext(), _wallTime.TimeToNext()});
  // Converts to real seconds: 3 s of game time at double speed are 1.5 s. While paused, game time
  // wakes nobody, and the division would be by zero.
  if (_timeScale > 0) idle = std::min(idle, _gameTime.TimeToNext() / _timeScale);
  if (!_watchers.IsEmpty()) idle = std::min(idle, WatcherInterval);
  // After SkipIdleTime a sleeper may be overdue, which makes its time negative.
  return std::max(idle, 0.0);
}

void Loop::SkipIdleTime(double seconds) {
  // Anything longer was not a sleep: the process was stopped.
  _gameTime.SkipTo(_gameTime.Now() + std::min(seconds, LongestSleep) * _timeScale);
  _realTime.SkipTo(_realTime.Now() + seconds);
  _wallTime.SkipTo(WallTimeAfter(seconds));
}

void Loop::RequestFrame(double withinSeconds) {
  _requestedIdleTime = std::min(_requestedIdleTime, withinSeconds);
}

void Loop::Wake() { _workers->Wake(); }

void Loop::SetWakeHandler(std::function<void()> handler) { _workers->SetWakeHandler(std::move(handler)); }

double Loop::WallTimeAfter(double seconds) const {
  return _wallTimeSource ? _wallTimeSource() : _wallTime.Now() + seconds;
}

void Loop::Run(Phase phase) {
  Of(phase).during();
  // Set before the waiters resume, so they already see this phase as ended.
  _endedPhase = phase;
  if (!Of(phase).atEnd.IsEmpty()) RequestFrame();
  Of(phase).atEnd.ResumeAll();
}

void Loop::ResumeWatchers() {
  // Tested one at a time, because a resumed coroutine may change the next condition.
  WaitList tested;
  while (Waiter* first = _watchers.First()) {
    auto& watcher = static_cast<Watcher&>(*first);
    if (watcher.IsMet()) {
      RequestFrame();
      WaitList::Resume(watcher);
    } else {
      // Set aside so that First moves on and the loop ends. Watchers added meanwhile are still
      // tested in this pass.
      _watchers.MoveTo(tested, watcher);
    }
  }
  while (Waiter* first = tested.First()) tested.MoveTo(_watchers, *first);
}

void Loop::StartOnWorker(std::function<void()> job, std::function<void()> finished) {
  _workers->Start(std::move(job), std::move(finished));
}

}  // namespace Engine
