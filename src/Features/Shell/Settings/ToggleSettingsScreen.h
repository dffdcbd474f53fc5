#pragma once

#include <string>
#include <vector>

#include "Features/Common/Localization/GameLanguage.h"
#include "Features/Shell/Settings/SettingsScreen.h"

namespace Engine {
class Templates;
}

namespace Tilvane {

// The captions of one option. A template sets them with caption="Key".
class SettingsOption : public Engine::Component {
 public:
  void Init(const std::string& captionKey);
  void ReadTemplate(const Engine::Attributes& attributes);

 private:
  void Awake() override;

  std::string _captionKey;
};

// A page of options of which exactly one is on. An option is a toggle in "options", named like the enumerator
// that it stands for. The apply button shows while another one than the current option is chosen.
class ToggleSettingsScreen : public SettingsScreen {
 public:
  Engine::Signal<const std::string&> ApplyButtonClick;
  Engine::Signal<const std::string&> ToggleClick;  // the current option has gone off, or on again

  // False, with an error in the log, when the page doesn't offer this option.
  bool Initialize(const std::string& currentOption);

  // Empty, with an error in the log, when no option is on.
  std::string SelectedOption() const;

  void ShowSample(Velmora::IFactory&) override;

 protected:
  Engine::SceneObject& Options() const { return Object().Get("options"); }

 private:
  void PostAwake() override;
  void OnSelectedToggle(bool isToggleActive);

  Engine::Connection _currentToggleChanged;
};

class ChangeLanguageScreen : public ToggleSettingsScreen {
 public:
  explicit ChangeLanguageScreen(Engine::Templates& templates) : _templates(templates) {}

  // Replaces the options, and scrolls to the current one.
  void FillLanguages(const std::vector<GameLanguage>& languages, GameLanguage current);

  void ShowSample(Velmora::IFactory& factory) override;

 private:
  Engine::Templates& _templates;
};

}  // namespace Tilvane
