#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace Velmora {

// Empty collections for code that runs at every frame or event. They keep their capacity between uses
// and return to the pool when the handle is destroyed:
//   const auto words = ListPool<std::string>::Get();
//   words->push_back("lemon");
template <class Collection, std::size_t Capacity>
class Pool {
 public:
  struct Return {
    void operator()(Collection* borrowed) const {
      borrowed->clear();
      const std::lock_guard lock(_mutex);
      _idle.emplace_back(borrowed);
    }
  };

  static std::unique_ptr<Collection, Return> Get() {
    const std::lock_guard lock(_mutex);
    if (_idle.empty()) {
      _idle.push_back(std::make_unique<Collection>());
      _idle.back()->reserve(Capacity);
    }
    std::unique_ptr<Collection, Return> borrowed(_idle.back().release());
    _idle.pop_back();
    return borrowed;
  }

 private:
  static inline std::mutex _mutex;
  static inline std::vector<std::unique_ptr<Collection>> _idle;
};

template <class T>
using ListPool = Pool<std::vector<T>, 20>;
template <class Key, class Value>
using DictionaryPool = Pool<std::unordered_map<Key, Value>, 20>;
template <class T>
using HashSetPool = Pool<std::unordered_set<T>, 20>;
using StringBuilderPool = Pool<std::string, 256>;

}  // namespace Velmora
