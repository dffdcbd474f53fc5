#pragma once

#include <memory>

namespace Engine {

// Counts who holds something back. A handle counts as long as it is kept, so the first to let go doesn't
// start what a second one still holds.
class Holds {
 public:
  [[nodiscard]] std::shared_ptr<void> Take() const { return _count; }
  bool IsAny() const { return _count.use_count() > 1; }

 private:
  std::shared_ptr<int> _count = std::make_shared<int>();
};

}  // namespace Engine
