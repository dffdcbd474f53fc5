/*
 * Registers the haptics service and teaches templates the "haptics" attribute, which gives an
 * object a HapticClickComponent with the type that the attribute names.
 */
#include "Features/Haptics/HapticsInstaller.h"

#include <algorithm>

#include "Engine/Core/EnumName.h"
#include "Features/Haptics/HapticClickComponent.h"
#include "Features/Screens/View.h"

namespace Tilvane {

namespace {

// Buttons and toggles that say haptics="LightImpact" are felt when they are clicked.
class HapticsAttribute : public IView {
 public:
  explicit HapticsAttribute(IHapticsService& haptics) : _haptics(haptics) {}

  void AddTo(Engine::Templates& templates) const override {
    // Captures the service by reference and not this object, so the handler depends on the
    // service's lifetime alone.
    templates.AddAttribute(
        "haptics", [&haptics = _haptics](Engine::SceneObject& object, const Engine::Attributes& attributes) {
          const std::string name(attributes.Text("haptics"));
          const auto types = Engine::ValuesOf<HapticsType>();
          const auto type =
              std::ranges::find(types, name, [](HapticsType value) { return Engine::NameOf(value); });
          // A misspelt name in a template throws here instead of leaving a button that is silently
          // not felt.
          if (type == types.end()) throw std::runtime_error("Nothing feels like " + name + ".");
          object.Add<HapticClickComponent>(haptics, *type);
        });
  }

 private:
  IHapticsService& _haptics;
};

}  // namespace

void HapticsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::Vibrator>();
  // Registered under both interfaces, so that the object which is initialized at the start is the
  // one that callers get.
  builder.Single<HapticsService>().As<IHapticsService, Velmora::IBootstrapInitialize>();
  builder.Single<HapticsAttribute>().As<IView>();
}

}  // namespace Tilvane
