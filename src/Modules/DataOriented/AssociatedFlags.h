#pragma once

#include <initializer_list>
#include <stdexcept>
#include <vector>

#include "Modules/DataOriented/StableArray.h"

namespace Velmora {

// A set of handles of one table, with constant-time Set and Remove. Remove moves the last member into the
// gap, so don't change the set while iterating over it.
template <class T>
class AssociatedFlagArray {
 public:
  explicit AssociatedFlagArray(const StableArray<T>& associatedArray)
      : _sparseArray(associatedArray.Capacity(), Absent) {
    _denseArray.reserve(associatedArray.Capacity());
  }

  void Set(IndexHandle<T> handle) {
    if (Contains(handle)) return;
    if (handle.Index >= _sparseArray.size()) {
      Detail::LogSetGrowth(typeid(*this), "_sparseArray", _denseArray.size());
      _sparseArray.resize(2 * (handle.Index + 1uz), Absent);
    }
    if (_denseArray.size() == _denseArray.capacity()) {
      Detail::LogSetGrowth(typeid(*this), "_denseArray", _denseArray.size() + 1);
    }
    _sparseArray[handle.Index] = Length();
    _denseArray.push_back(handle);
  }

  void Remove(IndexHandle<T> handle) {
    if (!Contains(handle)) return;
    const int position = _sparseArray[handle.Index];
    _denseArray[static_cast<std::size_t>(position)] = _denseArray.back();
    _sparseArray[_denseArray.back().Index] = position;
    _denseArray.pop_back();
    _sparseArray[handle.Index] = Absent;
  }

  bool Contains(IndexHandle<T> handle) const {
    return handle.Index < _sparseArray.size() && _sparseArray[handle.Index] != Absent;
  }
  IndexHandle<T> operator[](std::size_t position) const { return _denseArray.at(position); }
  std::uint16_t Length() const { return static_cast<std::uint16_t>(_denseArray.size()); }
  auto begin() const { return _denseArray.begin(); }
  auto end() const { return _denseArray.end(); }

 private:
  static constexpr int Absent = -1;

  std::vector<IndexHandle<T>> _denseArray;
  std::vector<int> _sparseArray;  // for each record, its position in _denseArray
};

// For each observed state, the records of one table that are in it.
template <class TEnum, class TAssociatedType>
class AssociatedFlagCollector {
 public:
  AssociatedFlagCollector(std::initializer_list<TEnum> observableStates,
                          const StableArray<TAssociatedType>& associatedArray) {
    for (const TEnum state : observableStates) {
      _flagArrays.push_back({state, AssociatedFlagArray(associatedArray)});
    }
  }

  // `state` is the record's own field. It changes together with the lists.
  void SetState(IndexHandle<TAssociatedType> handle, TEnum& state, TEnum newState) {
    if (state == newState) return;
    for (auto& [flag, array] : _flagArrays) {
      if (flag == state) array.Remove(handle);
      if (flag == newState) array.Set(handle);
    }
    state = newState;
  }

  // Throws std::out_of_range for a state that is not observed.
  const AssociatedFlagArray<TAssociatedType>& GetArray(TEnum state) const {
    for (const auto& [flag, array] : _flagArrays) {
      if (flag == state) return array;
    }
    throw std::out_of_range("The collector does not observe this state.");
  }

 private:
  struct FlagPair {
    TEnum Flag;
    AssociatedFlagArray<TAssociatedType> Array;
  };

  std::vector<FlagPair> _flagArrays;
};

}  // namespace Velmora
