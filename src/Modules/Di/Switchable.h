#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "Modules/Di/Installer.h"

namespace Velmora {

// A service that can be switched off. Each call goes to the real service or to its do-nothing twin, whichever
// the switch selects at that moment. Take "Switchable<IGalleryService>& gallery" in a constructor and call
// gallery->Unlock(id); don't keep the reference that * returns.
template <class Interface>
class Switchable {
 public:
  Switchable(Interface& real, std::unique_ptr<Interface> twin, std::function<bool()> isOn)
      : _real(real), _twin(std::move(twin)), _isOn(std::move(isOn)) {}

  bool IsOn() const { return _isOn(); }
  Interface& operator*() const { return IsOn() ? _real : *_twin; }
  Interface* operator->() const { return &**this; }

 private:
  Interface& _real;
  std::unique_ptr<Interface> _twin;
  std::function<bool()> _isOn;
};

// Registers Switchable<Interface>. The installer registers Real itself; Twin needs no registration. Switch is
// a service, or a plain struct of services, that has "bool IsEnabled() const".
template <class Interface, class Real, class Twin, class Switch>
void BindSwitchable(ContainerBuilder& builder) {
  builder.Single<Switchable<Interface>>([](Engine::Container& services) {
    return std::make_unique<Switchable<Interface>>(
        services.Get<Real>(), services.Create<Twin>(),
        [&featureSwitch = services.Get<Switch>()] { return featureSwitch.IsEnabled(); });
  });
}

}  // namespace Velmora
