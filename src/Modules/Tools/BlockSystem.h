#pragma once

#include <set>
#include <string>

#include "Engine/Core/Format.h"
#include "Engine/Core/Signal.h"

namespace Velmora {

// An availability gate: open while at least one source allows it and none blocks it.
class BlockSystem {
 public:
  // With true the gate allows itself, so it starts open.
  explicit BlockSystem(bool defaultState) {
    if (defaultState) _allowers.insert(this);
  }

  bool IsAvailable() const { return IsAvailableUnforced() || _isForceAllowed; }
  bool IsAvailableUnforced() const { return _blocks.empty() && !_allowers.empty(); }
  bool IsForceAllowed() const { return _isForceAllowed; }
  std::size_t AllowersNum() const { return _allowers.size(); }
  std::size_t BlocksNum() const { return _blocks.size(); }

  // Sources are identified by address and count once. Each of these returns whether it changed anything.
  bool Allow(const void* source) {
    return Change([&] { return _allowers.insert(source).second; });
  }
  bool Disallow(const void* source) {
    return Change([&] { return _allowers.erase(source) > 0; });
  }
  bool Block(const void* source) {
    return Change([&] { return _blocks.insert(source).second; });
  }
  bool Unblock(const void* source) {
    return Change([&] { return _blocks.erase(source) > 0; });
  }

  // Keeps the gate open regardless of blocks.
  void ForceAllowOn() {
    Change([&] { return _isForceAllowed = true; });
  }
  void ForceAllowOff() {
    Change([&] { return _isForceAllowed = false; });
  }

  std::string ToString() const {
    return Engine::Fill("BlockSystem(IsAvailable:{0}, AllowersNum:{1}, BlocksNum:{2}, IsForceAllowed:{3})",
                        IsAvailable(), AllowersNum(), BlocksNum(), IsForceAllowed());
  }

  // Raised with the new answer whenever IsAvailable changes.
  Engine::Signal<bool> StateChanged;

 private:
  template <class Action>
  bool Change(Action action) {
    const bool wasAvailable = IsAvailable();
    const bool hasChanged = action();
    if (IsAvailable() != wasAvailable) StateChanged(IsAvailable());
    return hasChanged;
  }

  std::set<const void*> _allowers;
  std::set<const void*> _blocks;
  bool _isForceAllowed = false;
};

}  // namespace Velmora
