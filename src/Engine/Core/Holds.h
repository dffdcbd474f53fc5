#pragma once

#include <memory>

namespace Engine {

// A count of outstanding holds, such as pauses or input blocks. A hold lasts as long as its handle is kept,
// so releasing one doesn't release the others.
class Holds {
 public:
  [[nodiscard]] std::shared_ptr<void> Take() const { return _count; }
  bool IsAny() const { return _count.use_count() > 1; }

 private:
  std::shared_ptr<int> _count = std::make_shared<int>();
};

}  // namespace Engine
