#include "Modules/MemoryContexts/MemoryContext.h"

#include <queue>
#include <stdexcept>
#include <vector>

#include "Engine/Async/TaskScope.h"

namespace Velmora {

namespace Detail {

class MemoryContextNode : public std::enable_shared_from_this<MemoryContextNode> {
 public:
  explicit MemoryContextNode(std::weak_ptr<DelayMemoryContextGarbageCollector> collector)
      : _collector(std::move(collector)) {}

  bool IsCollected() const { return _isCollected; }

  void Attach(std::shared_ptr<void> dependency) { _dependencies.push_back(std::move(dependency)); }

  std::shared_ptr<MemoryContextNode> AddChild() {
    std::erase_if(_children, [](const auto& child) { return child.expired(); });
    auto child = std::make_shared<MemoryContextNode>(_collector);
    _children.push_back(child);
    return child;
  }

  // Children first.
  void Release();
  void CollectAll() {
    ForEachChild([](MemoryContextNode& child) { child.CollectAll(); });
    Collect();
  }

  void Collect() {
    _isCollected = true;
    for (auto& dependency : std::exchange(_dependencies, {})) dependency.reset();
  }

 private:
  template <class Action>
  void ForEachChild(Action action) {
    for (const auto& entry : std::vector(_children)) {
      if (const auto child = entry.lock(); child && !child->_isCollected) action(*child);
    }
  }

  std::weak_ptr<DelayMemoryContextGarbageCollector> _collector;
  std::vector<std::weak_ptr<MemoryContextNode>> _children;
  std::vector<std::shared_ptr<void>> _dependencies;
  bool _isCollected = false;
};

class DelayMemoryContextGarbageCollector {
 public:
  explicit DelayMemoryContextGarbageCollector(Engine::Loop& loop) : _loop(loop) {}

  void Mark(std::shared_ptr<MemoryContextNode> released) {
    _queue.push({_loop.RealTime().Now() + MemoryContextRoot::DelayBeforeGCInSeconds, std::move(released)});
    if (_work.IsIdle()) _work.Start(Collect());
  }

 private:
  struct Entry {
    double dueTime;
    std::shared_ptr<MemoryContextNode> node;
  };

  Engine::Task<> Collect() {
    while (!_queue.empty()) {
      co_await _loop.RealTime().Until(_queue.front().dueTime);
      co_await _loop.EndOf(Engine::Phase::Update);
      const auto node = std::move(_queue.front().node);
      _queue.pop();
      node->Collect();
    }
  }

  Engine::Loop& _loop;
  std::queue<Entry> _queue;
  Engine::TaskScope _work;
};

void MemoryContextNode::Release() {
  ForEachChild([](MemoryContextNode& child) { child.Release(); });
  if (const auto collector = _collector.lock()) {
    collector->Mark(shared_from_this());
  } else {
    Collect();
  }
}

}  // namespace Detail

Detail::MemoryContextNode& MemoryContext::Node() const {
  if (!_node) throw std::logic_error("MemoryContextSource is not valid");
  if (_node->IsCollected()) throw std::logic_error("MemoryContextSource was already released");
  return *_node;
}

void MemoryContext::AttachDependency(std::shared_ptr<void> dependency) const {
  Node().Attach(std::move(dependency));
}

MemoryContextSource MemoryContext::CreateChildContextSource() const {
  return MemoryContextSource(Node().AddChild());
}

MemoryContextSource& MemoryContextSource::operator=(MemoryContextSource&& other) {
  Release();
  MemoryContext::operator=(std::move(other));
  return *this;
}

void MemoryContextSource::Release() {
  const auto node = std::exchange(_node, nullptr);
  if (node && !node->IsCollected()) node->Release();
}

MemoryContextRoot::MemoryContextRoot(Engine::Loop& loop)
    : _collector(std::make_shared<Detail::DelayMemoryContextGarbageCollector>(loop)),
      _root(std::make_shared<Detail::MemoryContextNode>(_collector)) {}

MemoryContextRoot::~MemoryContextRoot() { _root->CollectAll(); }

}  // namespace Velmora
