#pragma once

#include <memory>

#include "Engine/Loop/Loop.h"
#include "Modules/Di/Installer.h"

namespace Velmora {

class MemoryContextSource;

namespace Detail {
class MemoryContextNode;
class DelayMemoryContextGarbageCollector;
}  // namespace Detail

// The lifetime of loaded assets. Attached objects are destroyed a few seconds after the context is released,
// so that the next screen can reuse them. Copies refer to the same context.
class MemoryContext {
 public:
  MemoryContext() = default;
  explicit MemoryContext(std::shared_ptr<Detail::MemoryContextNode> node) : _node(std::move(node)) {}

  // Both throw std::logic_error when the context is empty or already collected.
  void AttachDependency(std::shared_ptr<void> dependency) const;
  MemoryContextSource CreateChildContextSource() const;

 protected:
  Detail::MemoryContextNode& Node() const;

  std::shared_ptr<Detail::MemoryContextNode> _node;
};

// Owns a memory context: keep it while the loaded assets are needed. Releasing it also releases its children.
class MemoryContextSource : public MemoryContext {
 public:
  using MemoryContext::MemoryContext;
  MemoryContextSource(MemoryContextSource&&) = default;
  MemoryContextSource& operator=(MemoryContextSource&& other);
  ~MemoryContextSource() { Release(); }

  void Release();
};

class IMemoryContextRoot {
 public:
  virtual ~IMemoryContextRoot() = default;

  // Resources attached to this context live for the whole run.
  virtual Velmora::MemoryContext MemoryContext() const = 0;
};

// Collects released sources, the oldest first and one per frame. Its destructor collects all of them.
class MemoryContextRoot : public IMemoryContextRoot {
 public:
  static constexpr double DelayBeforeGCInSeconds = 5;

  explicit MemoryContextRoot(Engine::Loop& loop);
  ~MemoryContextRoot() override;

  Velmora::MemoryContext MemoryContext() const override { return Velmora::MemoryContext(_root); }

 private:
  std::shared_ptr<Detail::DelayMemoryContextGarbageCollector> _collector;
  std::shared_ptr<Detail::MemoryContextNode> _root;
};

class MemoryContextInstaller : public Installer<MemoryContextInstaller> {
  void InternalInstall(ContainerBuilder& builder) override {
    builder.Single<MemoryContextRoot>().As<IMemoryContextRoot>();
  }
};

}  // namespace Velmora
