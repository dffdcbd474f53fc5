#pragma once

#include <functional>

#include "Engine/Async/Task.h"
#include "Engine/Widgets/Label.h"

namespace Engine {

// A text that shows a number and can count to another one.
class CountLabel : public Label {
 public:
  int Value() const { return _value; }
  void SetValue(int value);

  // Counts from the current value.
  Task<> CountTo(int value, float seconds);

  // Formats the number; plain digits by default.
  std::function<std::string(int)> write = [](int value) { return std::to_string(value); };

 private:
  int _value = 0;
};

}  // namespace Engine
