#pragma once

namespace Tilvane {

// The choice between two sequences of levels.
class ILevelsChangeService {
 public:
  virtual ~ILevelsChangeService() = default;
  virtual bool IsAvailable() const = 0;
  virtual bool IsButtonAvailable(int levelNum) const = 0;  // a player on that level is offered the choice
  virtual bool IsAlternative() const = 0;

  // False when the choice is not available. The levels of the chosen sequence are loaded when next asked for.
  virtual bool ChangeLevels(bool isAlternative) = 0;
};

}  // namespace Tilvane
