#pragma once

#include <cstddef>
#include <cstdint>
#include <ranges>
#include <string_view>
#include <typeindex>
#include <vector>

namespace Velmora {

// The index of a record in a StableArray<T>. Handles of different tables are different types.
template <class T>
struct IndexHandle {
  std::uint16_t Index = 0;

  friend bool operator==(IndexHandle, IndexHandle) = default;
};

namespace Detail {
void LogTableGrowth(std::type_index table, std::size_t size);
void LogSetGrowth(std::type_index set, std::string_view part, std::size_t size);
}  // namespace Detail

// An append-only table of records. Its capacity is meant to be final: growth works, but logs an error.
// Handles stay valid until Clear, references only until the table grows.
template <class T>
class StableArray {
 public:
  using Handle = IndexHandle<T>;

  explicit StableArray(std::size_t initialCapacity) { _records.reserve(initialCapacity); }

  Handle Add(T record) {
    const bool isFull = _records.size() == _records.capacity();
    _records.push_back(std::move(record));
    if (isFull) Detail::LogTableGrowth(typeid(*this), _records.capacity());
    return ToIndexHandle(_records.size() - 1);
  }

  // These throw std::out_of_range for a record that was never added.
  auto& operator[](this auto& self, Handle handle) { return self._records.at(handle.Index); }
  auto& operator[](this auto& self, std::size_t index) { return self._records.at(index); }

  std::uint16_t Length() const { return static_cast<std::uint16_t>(_records.size()); }
  std::uint16_t Capacity() const { return static_cast<std::uint16_t>(_records.capacity()); }
  static Handle ToIndexHandle(std::size_t index) { return {static_cast<std::uint16_t>(index)}; }
  auto Handles() const {
    return std::views::iota(0uz, _records.size()) | std::views::transform(ToIndexHandle);
  }
  auto begin(this auto& self) { return self._records.begin(); }
  auto end(this auto& self) { return self._records.end(); }
  void Clear() { _records.clear(); }

 private:
  std::vector<T> _records;
};

}  // namespace Velmora
