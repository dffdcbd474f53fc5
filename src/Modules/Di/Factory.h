#pragma once

#include <memory>

#include "Modules/Di/Installer.h"

namespace Velmora {

// Creates per-use objects such as states and controllers through the container, so that callers don't depend
// on it. A concrete class needs no registration.
class IFactory {
 public:
  virtual ~IFactory() = default;

  template <class T>
  std::unique_ptr<T> Create() {
    return Resolver().template Create<T>();
  }

 private:
  virtual Engine::Container& Resolver() = 0;
};

class CommonFactory : public IFactory {
 public:
  explicit CommonFactory(Engine::Container& objectResolver) : _objectResolver(objectResolver) {}

 private:
  Engine::Container& Resolver() override { return _objectResolver; }
  Engine::Container& _objectResolver;
};

class FactoryInstaller : public Installer<FactoryInstaller> {
  void InternalInstall(ContainerBuilder& builder) override { builder.Single<CommonFactory>().As<IFactory>(); }
};

// Lets IFactory make a class under its interfaces.
template <class T, class... Interfaces>
void BindIFactory(ContainerBuilder& builder) {
  if constexpr (sizeof...(Interfaces) == 0) {
    builder.PerUse<T>();
  } else {
    builder.PerUse<T>().template As<Interfaces...>();
  }
}

}  // namespace Velmora
