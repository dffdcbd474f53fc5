/*
 * Runs the pages on which the player picks one option and applies it. Initialize marks the current
 * option and watches that toggle alone, which is enough to tell whether the choice differs from
 * it. The language page builds its options first, so FillLanguages has to run before Initialize.
 * Names link the parts: an option's object name is what Initialize looks for and what
 * SelectedOption returns.
 */
#include "Features/Shell/Settings/ToggleSettingsScreen.h"

#include "Engine/Core/EnumName.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Scroll.h"
#include "Engine/Widgets/Toggle.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

void SettingsOption::ReadTemplate(const Engine::Attributes& attributes) {
  _captionKey = attributes.Text("caption");
}

void SettingsOption::Awake() {
  // An option without a caption in its template waits for a call of Init, as the rows of
  // FillLanguages do.
  if (!_captionKey.empty()) Init(_captionKey);
}

void SettingsOption::Init(const std::string& captionKey) {
  for (const char* label : {"onCaption", "offCaption"})
    LocalizeText(Object().Get<Engine::Label>(label), captionKey);
}

void ToggleSettingsScreen::PostAwake() {
  SettingsScreen::PostAwake();
  // The choice is read at the moment of the click; it is not stored anywhere.
  OnClick("applyButton", [this] { ApplyButtonClick(SelectedOption()); });
}

bool ToggleSettingsScreen::Initialize(const std::string& currentOption) {
  Object().Get("apply").SetActive(false);
  // Dropped before the name is checked, so a page used again never has two subscriptions, and a
  // failed call leaves none and keeps the apply button hidden.
  _currentToggleChanged.Disconnect();
  if (!Options().FindBelow(currentOption)) {
    Logger().Error("Wrong option for toggle screen {0}", currentOption);
    return false;
  }
  auto& toggle = Options().Get<Engine::Toggle>(currentOption);
  // Set silently, so that marking the current option doesn't look like a click.
  toggle.SetOnWithoutNotify(true);
  _currentToggleChanged = toggle.Changed.Subscribe([this](bool isOn) { OnSelectedToggle(isOn); });
  return true;
}

void ToggleSettingsScreen::OnSelectedToggle(bool isToggleActive) {
  // False means that the current option has gone off because another was chosen, so there is
  // something to apply. Moving between two other options raises nothing here, and the button
  // stays.
  Object().Get("apply").SetActive(!isToggleActive);
  ToggleClick(SelectedOption());
}

std::string ToggleSettingsScreen::SelectedOption() const {
  if (const Engine::Toggle* chosen = Options().Find<Engine::ToggleGroup>()->Chosen())
    return chosen->Object().Name();
  Logger().Error("ToggleSettingsScreen couldn't find toggle");
  return {};
}

void ToggleSettingsScreen::ShowSample(Velmora::IFactory&) {
  Initialize(Options().Children().at(0)->Name());
  // Needs at least two options. Choosing the second turns the first off, so the sample shows the
  // apply button too.
  Options().Children().at(1)->Find<Engine::Toggle>()->SetOn(true);
}

void ChangeLanguageScreen::FillLanguages(const std::vector<GameLanguage>& languages, GameLanguage current) {
  for (const auto& option : Options().Children()) {
    option->Rename({});  // it stays in the tree until the frame ends, and must not be found
    option->Destroy();
  }
  for (const GameLanguage language : languages) {
    Engine::SceneObject& option = _templates.Create("SettingsOption", Options());
    // The enumerator's name, by which Initialize finds the current language.
    option.Rename(Engine::NameOf(language));
    option.Add<SettingsOption>().Init(LocalizationConstants::ToLocalizationKey(language));
  }
  // With 9 languages the half is 4: index 4 gives position 0 and index 5 gives 1. A language that
  // isn't in the list counts as index 9 and gives 1.
  const bool isInLowerHalf =
      std::ranges::find(languages, current) - languages.begin() > std::ssize(languages) / 2;
  Object().Get<Engine::Scroll>("scroll").SetPosition(isInLowerHalf ? 1 : 0);
}

void ChangeLanguageScreen::ShowSample(Velmora::IFactory& factory) {
  std::vector<GameLanguage> languages;
  for (const auto& mapping : LocalizationConstants::LanguagesMapping) languages.push_back(mapping.language);
  FillLanguages(languages, languages.front());
  ToggleSettingsScreen::ShowSample(factory);
}

}  // namespace Tilvane
