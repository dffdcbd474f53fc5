#pragma once

#include <memory>
#include <vector>

namespace Velmora {

// Reads and changes the tables of a world once per tick. Systems never call one another. Clean-up belongs in
// the destructor, which runs while the world still exists.
class CoreSystem {
 public:
  CoreSystem() = default;
  CoreSystem(const CoreSystem&) = delete;
  CoreSystem& operator=(const CoreSystem&) = delete;
  virtual ~CoreSystem() = default;

  virtual void Initialize() {}
  virtual void Update() {}
};

using SystemList = std::vector<std::unique_ptr<CoreSystem>>;

}  // namespace Velmora
