/*
 * Registers the haptics service and makes pressable elements vibrate. HapticsAttribute extends the
 * element templates, so objects built from them get a HapticClickComponent. That component then
 * calls the service on each click.
 */
#include "Features/Common/Haptics/HapticsInstaller.h"

#include "Features/Common/Haptics/HapticClickComponent.h"
#include "Features/Common/Screens/View.h"
#include "Modules/Tools/EnumExtensions.h"

namespace Tilvane {

namespace {

// Whatever can be pressed vibrates, unless its template says haptics="None".
class HapticsAttribute : public IView {
 public:
  explicit HapticsAttribute(IHapticsService& haptics) : _haptics(haptics) {}

  void AddTo(Engine::Templates& templates) const override {
    // Captures the service itself and not this, so the stored callback doesn't depend on the view.
    const auto addHaptics = [&haptics = _haptics](Engine::SceneObject& object,
                                                  const Engine::Attributes& attributes) {
      const std::string_view name = attributes.Text("haptics", "LightImpact");
      // Tested before parsing, because None is also an enumerator and would otherwise get a
      // component.
      if (name == "None") return;
      const auto type = Velmora::ParseEnum<HapticsType>(name);
      if (!type) throw std::runtime_error("There is no haptics type " + std::string(name) + ".");
      // A type outside LightImpact to HeavyImpact, such as "Success", is accepted here but stays
      // silent on clicks.
      object.Add<HapticClickComponent>(haptics, *type);
    };
    for (const char* element : {"Button", "Toggle", "Switch"}) templates.ExtendElement(element, addHaptics);
  }

 private:
  IHapticsService& _haptics;
};

}  // namespace

void HapticsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::Vibrator>();
  builder.Single<HapticsService>().As<IHapticsService, Velmora::IBootstrapInitialize>();
  builder.Single<HapticsAttribute>().As<IView>();
}

}  // namespace Tilvane
