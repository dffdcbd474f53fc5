#include <cstdlib>

#include "Engine/Window/Window.h"

// What a window alone costs: opened as the game opens its own, painted once, closed.
int main() {
  Engine::Window window("", 450, 975);
  window.Show({}, Engine::Atlas());
  std::_Exit(0);
}
