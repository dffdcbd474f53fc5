#include "Engine/Window/Window.h"

#include <SDL.h>
#include <algorithm>
#include <cstring>
#include <filesystem>
#include <stdexcept>

#include "Engine/Draw/SoftScreen.h"
#include "Engine/Scene/RawInput.h"
#include "Engine/Window/GpuScreen.h"

namespace Engine {

namespace {

constexpr double LongestGoodbye = 2;

// A phone always has a graphics chip. On a desktop without one, OpenGL is emulated: slow to start and heavy.
bool HasGraphicsChip() {
#ifdef __linux__
  std::error_code error;
  return std::filesystem::exists("/dev/dri", error);
#else
  return true;
#endif
}

double Now() {
  return static_cast<double>(SDL_GetPerformanceCounter()) /
         static_cast<double>(SDL_GetPerformanceFrequency());
}

int MillisecondsUntil(double time) { return std::max(static_cast<int>((time - Now()) * 1000), 0); }

void PushWakeEvent() {
  SDL_Event event{.type = SDL_USEREVENT};
  SDL_PushEvent(&event);
}

}  // namespace

// Draws into the window's own pixels, or converts for a display of another kind, such as one with 16 bits.
class Window::WindowScreen : public IScreen {
 public:
  explicit WindowScreen(SDL_Window* window) : _window(window) {}

  void Show(const DrawList& frame, const Atlas& atlas) override {
    const SDL_Surface* surface = SDL_GetWindowSurface(_window);
    if (!surface) return;
    const Uint32 format = surface->format->format;
    const bool isAlike = format == SDL_PIXELFORMAT_RGB888 || format == SDL_PIXELFORMAT_ARGB8888;
    const SoftScreen::Target target{surface->w, surface->h, static_cast<std::uint32_t*>(surface->pixels),
                                    surface->pitch / 4};
    if (std::exchange(_target, target) != target || !_pixels) {
      _pixels = isAlike ? std::make_unique<SoftScreen>(target)
                        : std::make_unique<SoftScreen>(target.width, target.height);
    }
    _pixels->Show(frame, atlas);
    const Rect& changed = _pixels->Changed();
    if (changed.IsEmpty()) return;
    if (!isAlike) {
      SDL_ConvertPixels(target.width, target.height, SDL_PIXELFORMAT_ARGB8888, _pixels->Pixels().Row(0),
                        target.width * 4, format, surface->pixels, surface->pitch);
    }
    const Vec2 size = changed.Size();
    const SDL_Rect rect{static_cast<int>(changed.min.x), static_cast<int>(changed.min.y),
                        static_cast<int>(size.x), static_cast<int>(size.y)};
    SDL_UpdateWindowSurfaceRects(_window, &rect, 1);
  }

  void Forget() override { _pixels.reset(); }

 private:
  SDL_Window* _window;
  SoftScreen::Target _target{};
  std::unique_ptr<SoftScreen> _pixels;
};

Window::Window(const std::string& title, int width, int height) {
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_POLL_SENTINEL, "0");  // it would hold back the touch that ends a sleep for one frame
  const bool usesGraphicsChip = HasGraphicsChip();
  if (!usesGraphicsChip) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(std::string("There is no display: ") + SDL_GetError());
  // Without a display, SDL silently falls back to its offscreen driver.
  if (std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0 && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw std::runtime_error("There is no display.");
  }
  _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!_window) throw std::runtime_error(std::string("No window opens: ") + SDL_GetError());
  if (usesGraphicsChip) {
    _screen = std::make_unique<GpuScreen>(_window);
  } else {
    _screen = std::make_unique<WindowScreen>(_window);
  }
}

Window::~Window() {
  _screen.reset();
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

CanvasFit Window::Fit() const {
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(_window, &width, &height);
  return {width, height};
}

void Window::Run(Loop& loop, Scene& scene, ILifecycle& lifecycle) {
  loop.SetWallTimeSource(Loop::DeviceTime);
  loop.SetWakeHandler(PushWakeEvent);
  _lastFrame = Now();
  bool hadEvents = false;
  while (!_isClosing) {
    const bool hasDrawn = RunFrame(loop, scene);
    const double idleTime = hasDrawn || hadEvents ? 0 : loop.IdleTime();
    if (idleTime > Loop::FrameTime && !_isClosing) Sleep(loop, idleTime);
    // Until the next frame is due, touches are taken in as they come. After a sleep it is due at once. In the
    // background no frame is due.
    hadEvents = false;
    SDL_Event event;
    while (!_isClosing &&
           SDL_WaitEventTimeout(&event, _isPaused ? -1 : MillisecondsUntil(_lastFrame + Loop::FrameTime))) {
      Handle(event, loop, scene, lifecycle);
      hadEvents = true;
    }
  }
  SetFocused(false, lifecycle);  // a window that closes may not report it
  SendToBackground(loop, scene, lifecycle);
  loop.SetWakeHandler(nullptr);
}

bool Window::RunFrame(Loop& loop, Scene& scene) {
  const double now = Now();
  loop.RunFrame(now - std::exchange(_lastFrame, now));
  if (!scene.HasChanged()) return false;
  _frame.quads.clear();
  scene.Draw(_frame, Fit().pixelScale, Scene::Decoding::OnWorkers);
  Show(_frame, scene.Resources().atlas);
  if (!std::exchange(_hasShownFrame, true)) _firstFrameShown();
  return true;
}

// Leaves the event that ends the sleep in the queue: the clocks must be right before it is handled.
void Window::Sleep(Loop& loop, double seconds) {
  SDL_WaitEventTimeout(nullptr, MillisecondsUntil(_lastFrame + seconds) + 1);
  // The coming frame keeps its usual length, so a movement that a touch starts shows its first step in it.
  const double slept = std::max(Now() - _lastFrame - Loop::FrameTime, 0.0);
  loop.SkipIdleTime(slept);
  _lastFrame += slept;
}

void Window::Handle(const SDL_Event& event, Loop& loop, Scene& scene, ILifecycle& lifecycle) {
  const auto onCanvas = [&](int x, int y) {
    // The window may count in larger units than pixels.
    int width = 0, height = 0;
    SDL_GetWindowSize(_window, &width, &height);
    return Vec2{static_cast<float>(x), static_cast<float>(y)} * scene.Size() /
           Vec2{static_cast<float>(width), static_cast<float>(height)};
  };
  switch (event.type) {
    case SDL_QUIT: _isClosing = true; break;
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT)
        scene.Pointer().Press(onCanvas(event.button.x, event.button.y));
      break;
    case SDL_MOUSEMOTION: scene.Pointer().Move(onCanvas(event.motion.x, event.motion.y)); break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) scene.Pointer().Release();
      break;
    case SDL_KEYDOWN:
      if (!event.key.repeat) RawInput::Get().KeyPressed(SDL_GetKeyName(event.key.keysym.sym));
      break;
    case SDL_APP_WILLENTERBACKGROUND: SendToBackground(loop, scene, lifecycle); break;
    case SDL_APP_DIDENTERFOREGROUND: BringToForeground(loop, scene, lifecycle); break;
    case SDL_WINDOWEVENT:
      switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: {
          const Vec2 size = Fit().size;
          scene.SetSize(size, {{0, 0}, size});
          break;
        }
        case SDL_WINDOWEVENT_EXPOSED:
          _screen->Forget();
          scene.MarkChanged();
          break;
        case SDL_WINDOWEVENT_MINIMIZED: SendToBackground(loop, scene, lifecycle); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED: BringToForeground(loop, scene, lifecycle); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: SetFocused(false, lifecycle); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
          // A window with the focus is in front, whether or not the system reports it as restored.
          BringToForeground(loop, scene, lifecycle);
          SetFocused(true, lifecycle);
          break;
        default: break;
      }
      break;
    default: break;
  }
}

void Window::SetFocused(bool isFocused, ILifecycle& lifecycle) {
  if (std::exchange(_isFocused, isFocused) != isFocused) _events.Start(lifecycle.OnFocus(isFocused));
}

// The process may end after this: at once on a desktop, at any moment on a phone.
void Window::SendToBackground(Loop& loop, Scene& scene, ILifecycle& lifecycle) {
  if (std::exchange(_isPaused, true)) return;
  _events.Start(lifecycle.OnPause(true));
  const double end = loop.RealTime().Now() + LongestGoodbye;
  do {
    RunFrame(loop, scene);
    SDL_Delay(1);
  } while (!_events.IsIdle() && loop.RealTime().Now() < end);
}

void Window::BringToForeground(Loop& loop, Scene& scene, ILifecycle& lifecycle) {
  if (!std::exchange(_isPaused, false)) return;
  RunFrame(loop, scene);  // the clocks first: a listener may ask how long the pause was
  _events.Start(lifecycle.OnPause(false));
}

}  // namespace Engine
