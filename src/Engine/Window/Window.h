#pragma once

#include <memory>
#include <string>

#include "Engine/Scene/Scene.h"
#include "Engine/Window/CanvasFit.h"
#include "Engine/Window/Lifecycle.h"

struct SDL_Window;
union SDL_Event;

namespace Engine {

// The game's window: it runs the loop, hands touches to the scene and draws it when it has changed. While
// the loop is idle it sleeps, and while the window is minimised the game is paused.
class Window {
 public:
  // Throws when there is no display.
  Window(const std::string& title, int width, int height);
  ~Window();

  // Until the player closes the window, or Close is called.
  void Run(Loop& loop, Scene& scene, ILifecycle& lifecycle);
  void Close() { _isClosing = true; }

  CanvasFit Fit() const;

  void Show(const DrawList& frame, const Atlas& atlas) { _screen->Show(frame, atlas); }

  // Raised when the first frame is on the screen.
  Signal<>& FirstFrameShown() { return _firstFrameShown; }

 private:
  class WindowScreen;

  void Handle(const SDL_Event& event, Loop& loop, Scene& scene, ILifecycle& lifecycle);
  bool RunFrame(Loop& loop, Scene& scene);  // true when it has drawn
  void Sleep(Loop& loop, double seconds);
  void SetFocused(bool isFocused, ILifecycle& lifecycle);
  void SendToBackground(Loop& loop, Scene& scene, ILifecycle& lifecycle);
  void BringToForeground(Loop& loop, Scene& scene, ILifecycle& lifecycle);

  SDL_Window* _window;
  std::unique_ptr<IScreen> _screen;
  DrawList _frame;
  Signal<> _firstFrameShown;
  bool _isClosing = false;
  bool _isPaused = false;
  bool _isFocused = true;
  bool _hasShownFrame = false;
  double _lastFrame = 0;  // when it began, in seconds
  TaskScope _events;
};

}  // namespace Engine
