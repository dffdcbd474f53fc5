/*
 * Registers the localization objects with the container and adds the attributes "key", "keys" and
 * "fontStyle" to the screen templates. AddTo only hands over the handlers. A handler later gets
 * the object that has the attribute and either adds a localizing component to it or changes its
 * label's style.
 */
#include "Features/Common/Localization/LocalizationInstaller.h"

#include <sstream>
#include <stdexcept>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/FontSettings.h"
#include "Features/Common/Localization/LocalizationFontsController.h"
#include "Features/Common/Localization/LocalizeStringCombined.h"
#include "Features/Common/Localization/LocalizeStringSimple.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

namespace {

// <Text key="Continue"/> and <Text keys="Intro,Rules"/>
class KeyAttribute : public IView {
  void AddTo(Engine::Templates& templates) const override {
    templates.AddAttribute("key", [](Engine::SceneObject& object, const Engine::Attributes& attributes) {
      // The component uses its label without checking for one, so an object that has none is
      // refused here.
      if (!object.Find<Engine::Label>()) throw std::runtime_error("Only a text takes a key.");
      object.Add<LocalizeStringSimple>(std::string(attributes.Text("key")));
    });
    templates.AddAttribute("keys", [](Engine::SceneObject& object, const Engine::Attributes& attributes) {
      if (!object.Find<Engine::Label>()) throw std::runtime_error("Only a text takes keys.");
      std::istringstream list{std::string(attributes.Text("keys"))};
      std::vector<std::string> keys;
      // Spaces are not trimmed: "Intro, Rules" would give the keys "Intro" and " Rules".
      for (std::string key; std::getline(list, key, ',');) keys.push_back(key);
      object.Add<LocalizeStringCombined>(std::move(keys));
    });
  }
};

// <Text fontStyle="chosen"/>
class FontStyleAttribute : public IView {
 public:
  explicit FontStyleAttribute(const IFontSettingsProvider& fonts) : _fonts(fonts) {}

  void AddTo(Engine::Templates& templates) const override {
    // The handler keeps this, so the view must live as long as the templates may call it.
    templates.AddAttribute("fontStyle", [this](Engine::SceneObject& object, const Engine::Attributes&) {
      auto& label = *object.Find<Engine::Label>();
      Engine::TextStyle style = label.Style();
      // Read once, when the attribute is handled; a later change of the setting does not reach
      // this label from here.
      style.weight = _fonts.CurrentFontWeight();
      label.SetStyle(style);
    });
  }

 private:
  const IFontSettingsProvider& _fonts;
};

}  // namespace

void LocalizationInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // Has to be a single object, because LocalizationService filters and sorts the same list of
  // languages that Locales selects from.
  builder.Single<Locales>().As<Locales, Engine::IInitializable>();
  // Also bound as its own type, since ILocalizationService has no InitializeAsync.
  builder.Single<LocalizationService>().As<ILocalizationService, LocalizationService>();
  builder.Single<FontSettingsProvider>().As<IFontSettingsProvider, Velmora::IBootstrapInitialize>();
  builder.Single<LocalizationFontsController>().As<LocalizationFontsController, Engine::IInitializable>();
  builder.Single<KeyAttribute>().As<IView>();
  builder.Single<FontStyleAttribute>().As<IView>();
}

}  // namespace Tilvane
