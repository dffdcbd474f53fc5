#pragma once

#include "Engine/Async/TaskScope.h"

namespace Engine {
class Loop;
class Speaker;
}  // namespace Engine

namespace Velmora {

class ApplicationEventsInvoker;

// The application is paused while it is in the background, and while something of the system covers it, such
// as a full-screen ad. It is silent then, and its listeners hear of one pause, however the two overlap.
class ApplicationPause {
 public:
  ApplicationPause(Engine::Loop& loop, Engine::Speaker& speaker, ApplicationEventsInvoker& listeners)
      : _loop(loop), _speaker(speaker), _listeners(listeners) {}

  // Ends when the listeners are done.
  Engine::Task<> SetInBackground(bool isInBackground);

  // Frames go on under a cover, so it stops game time itself.
  void SetCovered(bool isCovered);

 private:
  Engine::Task<> Announce(bool isPaused);

  Engine::Loop& _loop;
  Engine::Speaker& _speaker;
  ApplicationEventsInvoker& _listeners;
  bool _isInBackground = false;
  bool _isCovered = false;
  double _uncoveredTimeScale = 1;
  Engine::TaskScope _work;
};

}  // namespace Velmora
