#pragma once

#include <memory>

#include "Engine/Loop/Loop.h"
#include "Modules/Di/Installer.h"

namespace Velmora {

class MemoryContextSource;

namespace Detail {
class MemoryContextNode;
class MemoryContextCollector;
}  // namespace Detail

// Says how long loaded assets stay: whatever is attached goes some seconds after the context was given up, so
// that the next screen still finds what it shares with the last. Copies stand for the same context.
class MemoryContext {
 public:
  MemoryContext() = default;
  explicit MemoryContext(std::shared_ptr<Detail::MemoryContextNode> node) : _node(std::move(node)) {}

  // Both throw std::logic_error where there is no context, or when what it held has gone already.
  void AttachDependency(std::shared_ptr<void> dependency) const;
  MemoryContextSource CreateChildContextSource() const;

 protected:
  Detail::MemoryContextNode& Node() const;

  std::shared_ptr<Detail::MemoryContextNode> _node;
};

// Whoever loads something holds a source for as long as it is needed and hands it to the loaders as their
// context. Releasing it releases its children, too.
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

  // What is attached here stays for the whole run.
  virtual Velmora::MemoryContext MemoryContext() const = 0;
};

// Collects what was released: the oldest first, one source a frame. When it goes, everything goes at once.
class MemoryContextRoot : public IMemoryContextRoot {
 public:
  static constexpr double DelayBeforeGCInSeconds = 5;

  explicit MemoryContextRoot(Engine::Loop& loop);
  ~MemoryContextRoot() override;

  Velmora::MemoryContext MemoryContext() const override { return Velmora::MemoryContext(_root); }

 private:
  std::shared_ptr<Detail::MemoryContextCollector> _collector;
  std::shared_ptr<Detail::MemoryContextNode> _root;
};

class MemoryContextInstaller : public Installer<MemoryContextInstaller> {
  void InternalInstall(ContainerBuilder& builder) override {
    builder.Single<MemoryContextRoot>().As<IMemoryContextRoot>();
  }
};

}  // namespace Velmora
