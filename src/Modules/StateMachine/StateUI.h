#pragma once

namespace Tilvane {
class UIScreen;
}

namespace Velmora {

// The animation from the previous state's screen to this one's.
enum class UIStateAnimationType { None, Alpha, HorizontalMove, CircleMask };

// A state that shows a screen.
class IStateUI {
 public:
  virtual ~IStateUI() = default;
  virtual Tilvane::UIScreen* UIScreen() const = 0;
  virtual UIStateAnimationType AnimationType() const { return UIStateAnimationType::Alpha; }
};

}  // namespace Velmora
