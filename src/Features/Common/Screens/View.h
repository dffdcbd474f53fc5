#pragma once

#include "Engine/Templates/Templates.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

// A component that templates may name: view="LeagueScreen".
class IView {
 public:
  virtual ~IView() = default;
  virtual void AddTo(Engine::Templates& templates) const = 0;
};

template <class Component>
class View : public IView {
 public:
  explicit View(Engine::Container& services) : _services(services) {}

  void AddTo(Engine::Templates& templates) const override {
    templates.AddView<Component>([&services = _services] { return services.Create<Component>(); });
  }

 private:
  Engine::Container& _services;
};

// For a feature's installer, a line for each view. The view gets the services that its constructor asks for.
template <class Component>
void BindView(Velmora::ContainerBuilder& builder) {
  builder.Single<View<Component>>().template As<IView>();
}

}  // namespace Tilvane
