#pragma once

#include "Engine/Loop/Loop.h"

namespace Velmora {

// Resumes in the frames that run anyway, at least once a second. Unlike Loop::NextFrame and Loop::Until it
// never shortens the loop's sleep.
//   while (!HasWork()) co_await _frames.Next();
class PassiveFrames {
 public:
  explicit PassiveFrames(Engine::Loop& loop)
      : _update(loop.During(Engine::Phase::Update).Subscribe([this] { _waiting.ResumeAll(); })) {}

  auto Next() { return _waiting.Wait(); }

 private:
  Engine::WaitList _waiting;
  Engine::Connection _update;
};

}  // namespace Velmora
