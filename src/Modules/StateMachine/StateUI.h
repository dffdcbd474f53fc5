#pragma once

namespace Tilvane {
class UIScreen;
}

namespace Velmora {

// How the screen of the state before gives way to this one's.
enum class UIStateAnimationType { None, Alpha, HorizontalMove, CircleMask };

// A state that shows a screen.
class IStateUI {
 public:
  virtual ~IStateUI() = default;
  virtual Tilvane::UIScreen* UIScreen() const = 0;
  virtual UIStateAnimationType AnimationType() const = 0;
};

}  // namespace Velmora
