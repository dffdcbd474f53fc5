#include "Features/Common/Haptics/HapticsInstaller.h"

#include "Features/Common/Haptics/HapticClickComponent.h"
#include "Features/Common/Screens/View.h"
#include "Modules/Tools/EnumExtensions.h"

namespace Tilvane {

namespace {

// Buttons and toggles that say haptics="LightImpact" are felt when they are clicked.
class HapticsAttribute : public IView {
 public:
  explicit HapticsAttribute(IHapticsService& haptics) : _haptics(haptics) {}

  void AddTo(Engine::Templates& templates) const override {
    templates.AddAttribute(
        "haptics", [&haptics = _haptics](Engine::SceneObject& object, const Engine::Attributes& attributes) {
          const std::string_view name = attributes.Text("haptics");
          const auto type = Velmora::ParseEnum<HapticsType>(name);
          if (!type) throw std::runtime_error("Nothing feels like " + std::string(name) + ".");
          object.Add<HapticClickComponent>(haptics, *type);
        });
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
