#pragma once

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

#include "Engine/Core/Random.h"

namespace Velmora {

// Draws that many distinct items at random.
template <class T>
std::vector<T> GetRandomElements(std::vector<T> source, int count, Engine::Random& random) {
  if (count < 0 || count > std::ssize(source)) {
    throw std::out_of_range("Count must be between 0 and the size of the list.");
  }
  std::vector<T> drawn;
  while (std::ssize(drawn) < count) {
    const auto item = source.begin() + random.NextInt(0, static_cast<int>(source.size()));
    drawn.push_back(std::move(*item));
    source.erase(item);
  }
  return drawn;
}

// Swaps every item from startIndex to endIndex, both included, with one that choose(index) picks.
template <class T, class Choice>
void ShuffleRange(std::vector<T>& list, int startIndex, int endIndex, Choice choose) {
  if (startIndex < 0 || endIndex < startIndex || endIndex >= std::ssize(list)) {
    throw std::out_of_range("Index out off range or not valid!");
  }
  for (int i = startIndex; i <= endIndex; ++i) std::swap(list[i], list[choose(i)]);
}

template <class T>
void ShuffleRange(std::vector<T>& list, Engine::Random& random, int startIndex, int endIndex) {
  ShuffleRange(list, startIndex, endIndex, [&](int i) { return random.NextInt(i, endIndex + 1); });
}

// Each step moves an item by at most maxOffset places; later steps may move it again.
template <class T>
void ShuffleRange(std::vector<T>& list, Engine::Random& random, int startIndex, int endIndex, int maxOffset) {
  ShuffleRange(list, startIndex, endIndex, [&](int i) {
    return random.NextInt(std::max(i - maxOffset, startIndex), std::min(i + maxOffset, endIndex) + 1);
  });
}

}  // namespace Velmora
