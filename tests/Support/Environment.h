#pragma once

#include <cstdlib>

// The seed or the length of a random run.
inline int FromEnvironment(const char* name, int fallback) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : fallback;
}
