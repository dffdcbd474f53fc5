#include "Engine/Loop/Loop.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Engine {

// Threads that start with the first job. Jobs end in the order in which the workers finish them.
class Loop::Workers {
 public:
  ~Workers() {
    {
      std::lock_guard lock(_mutex);
      _isClosing = true;
    }
    _changed.notify_all();
  }

  void Start(std::function<void()> job, std::function<void()> finished) {
    {
      std::lock_guard lock(_mutex);
      _waiting.push_back({std::move(job), std::move(finished)});
    }
    if (_threads.size() < MaxThreads) _threads.emplace_back([this] { Work(); });
    _changed.notify_one();
  }

  void ReportFinished() {
    std::deque<std::function<void()>> finished;
    {
      std::lock_guard lock(_mutex);
      finished.swap(_finished);
    }
    for (const auto& report : finished) report();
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
      if (_waiting.empty()) return;
      Job job = std::move(_waiting.front());
      _waiting.pop_front();
      lock.unlock();
      job.run();
      job.run = nullptr;
      lock.lock();
      _finished.push_back(std::move(job.finished));
    }
  }

  std::mutex _mutex;
  std::condition_variable _changed;
  std::deque<Job> _waiting;
  std::deque<std::function<void()>> _finished;
  bool _isClosing = false;
  std::vector<std::jthread> _threads;  // joined first
};

Loop::Loop(double wallTime) : _wallTime(wallTime) {}
Loop::~Loop() = default;

double Loop::DeviceTime() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void Loop::RunFrame(double seconds) {
  constexpr double LongestStep = 0.1;
  _deltaTime = std::min(seconds, LongestStep) * _timeScale;
  Run(Phase::EarlyUpdate);
  if (_workers) _workers->ReportFinished();
  _gameTime.AdvanceTo(_gameTime.Now() + _deltaTime);
  _realTime.AdvanceTo(_realTime.Now() + seconds);
  _wallTime.AdvanceTo(_wallTimeSource ? _wallTimeSource() : _wallTime.Now() + seconds);
  _nextFrame.ResumeAll();
  ResumeWatchers();
  Run(Phase::Update);
  Run(Phase::LateUpdate);
  Run(Phase::EndOfFrame);
  // What goes may retire more.
  while (!_retired.empty()) std::exchange(_retired, {}).clear();
}

void Loop::Advance(double seconds) {
  for (; seconds > FrameTime; seconds -= FrameTime) RunFrame(FrameTime);
  if (seconds > 1e-9) RunFrame(seconds);
}

void Loop::Run(Phase phase) {
  Of(phase).during();
  _endedPhase = phase;
  Of(phase).atEnd.ResumeAll();
}

void Loop::ResumeWatchers() {
  // Tested one by one, since what one does may decide the next.
  WaitList tested;
  while (Waiter* first = _watchers.First()) {
    auto& watcher = static_cast<Watcher&>(*first);
    if (watcher.IsMet()) {
      WaitList::Resume(watcher);
    } else {
      _watchers.MoveTo(tested, watcher);
    }
  }
  while (Waiter* first = tested.First()) tested.MoveTo(_watchers, *first);
}

void Loop::StartOnWorker(std::function<void()> job, std::function<void()> finished) {
  if (!_workers) _workers = std::make_unique<Workers>();
  _workers->Start(std::move(job), std::move(finished));
}

}  // namespace Engine
