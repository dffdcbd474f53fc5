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
  void AddTo(Engine::Templates& templates) const override { templates.AddView<Component>(); }
};

// For a feature's installer, a line for each view.
template <class Component>
void BindView(Velmora::ContainerBuilder& builder) {
  builder.Single<View<Component>>().template As<IView>();
}

}  // namespace Tilvane
