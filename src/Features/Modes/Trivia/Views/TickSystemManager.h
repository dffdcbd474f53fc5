#pragma once

#include <vector>

#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane::Trivia {

class ITickable {
 public:
  virtual ~ITickable() = default;

  // Tells whether the next tick must follow at once. Otherwise the loop may sleep until something happens.
  virtual bool Update() = 0;
};

// Updates its systems once a frame, in the order in which they were added. It does not own them.
class TickSystemManager : public UIScreen {
 public:
  void AddUpdateSystem(ITickable& updateSystem);
  void RemoveUpdateSystem(ITickable& updateSystem);

 private:
  void Update() override;

  std::vector<ITickable*> _updateSystems;
};

}  // namespace Tilvane::Trivia
