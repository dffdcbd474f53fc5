#pragma once

namespace Tilvane {

// The choice between two sequences of levels.
class ILevelsChangeService {
 public:
  virtual ~ILevelsChangeService() = default;
  virtual bool IsAlternative() const = 0;
};

class LevelsChangeServiceNull : public ILevelsChangeService {
 public:
  bool IsAlternative() const override { return false; }
};

}  // namespace Tilvane
