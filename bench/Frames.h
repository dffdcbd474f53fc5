#pragma once

#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>

#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"

// Not the wall clock, which also counts the time in which the server's threads have the processor.
inline double ThreadMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Plays frames until the task has ended.
inline double LongestFrame(Engine::Loop& loop, Engine::Task<> task) {
  Engine::TaskScope call;
  double start = ThreadMilliseconds();
  call.Start(std::move(task));
  double longest = ThreadMilliseconds() - start;
  while (!call.IsIdle()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    start = ThreadMilliseconds();
    loop.RunFrame(0.001);
    longest = std::max(longest, ThreadMilliseconds() - start);
  }
  return longest;
}
