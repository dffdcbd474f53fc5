/*
 * Runs the settings pages on which the player picks one option and applies it. OptionState holds
 * the common course: prepare, show, listen, then store the choice and ask for a reload. The page
 * classes fill in where the current option comes from, where the new one goes and how analytics
 * describes it. Options travel as enumerator names, made with NameOf and read back with
 * ValueNamed.
 */
#include "Features/Shell/Settings/OptionStates.h"

#include "Engine/Scene/Scene.h"
#include "Modules/Tools/EnumExtensions.h"

namespace Tilvane {

using Device::AppearanceType;
using Device::FontType;
using Engine::NameOf;

namespace {

constexpr const char* Placement = "settings";

// The value 0 for an unknown name.
template <class Enum>
Enum ValueNamed(const std::string& name) {
  return Velmora::ParseEnum<Enum>(name).value_or(Enum());
}

// Any name other than Alternative counts as the default sequence.
bool IsAlternative(const std::string& option) { return option == NameOf(LevelsSequenceType::Alternative); }

}  // namespace

// Prepare comes first because it may fill the screen with the options that Initialize then works
// on. The buttons are connected once Enable has finished.
Engine::Task<> OptionState::OnEnter() {
  const std::string current = Prepare();
  const bool isOffered = _screen.Initialize(current);
  co_await _screen.Enable();
  Forward(_screen.CloseButtonClick, _notifier.RequestClose);
  Forward(_screen.BackButtonClick, _notifier.RequestMainScreen);
  On(_screen.ApplyButtonClick, [this](const std::string& option) { Apply(option); });
  OnShown();
  _analytics.SendScreenShowEvent(EventOf(current));
  // When Initialize returned false, the page is still enabled and reported, but the settings are
  // asked to close one frame later.
  if (isOffered) co_return;
  co_await _screen.GetScene().GetLoop().NextFrame();
  _notifier.RequestClose();
}

void OptionState::Apply(const std::string& option) {
  // Listening ends first, so a second tap can't store and report the choice twice.
  StopListening();
  Store(option);
  _analytics.SendScreenActionEvent(EventOf(option), "apply");
  _notifier.RequestReload();
}

// --- Language ---

std::string ChangeLanguageState::Prepare() {
  const GameLanguage current = _localization.CurrentLanguage();
  // Fetched again by its own type, because _screen is known here only as a ToggleSettingsScreen.
  _screens.Get<ChangeLanguageScreen>(Page::ChangeLanguage)
      .FillLanguages(_localization.GetAvailableLocales(), current);
  return NameOf(current);
}

void ChangeLanguageState::Store(const std::string& option) {
  // The flag gets the result of the change, so a language that was not set asks for no new
  // initialization.
  _content.SetRequiresReInit(_localization.TrySetLanguage(ValueNamed<GameLanguage>(option)));
}

ScreenEvent ChangeLanguageState::EventOf(const std::string& option) const {
  return {.name = "language", .placement = Placement, .language = ValueNamed<GameLanguage>(option)};
}

// --- Font style ---

std::string ChangeFontStyleState::Prepare() { return NameOf(_device.DeviceData().fontData.currentFontStyle); }

void ChangeFontStyleState::Store(const std::string& option) {
  // Changes the data in memory; the Save below is what hands it to storage.
  _device.DeviceData().fontData.SetFontStyle(ValueNamed<FontType>(option));
  _device.Save();
}

ScreenEvent ChangeFontStyleState::EventOf(const std::string& option) const {
  // Every style other than Bold is reported as "standard".
  const bool isBold = ValueNamed<FontType>(option) == FontType::Bold;
  return {.name = "text_style", .placement = Placement, .fontStyle = isBold ? "bold" : "standard"};
}

// --- Board size ---

std::string ChangeLevelsState::Prepare() {
  return NameOf(_levelsChange.IsAlternative() ? LevelsSequenceType::Alternative
                                              : LevelsSequenceType::Default);
}

void ChangeLevelsState::OnShown() {
  // Reports each toggle the player tries. Nothing is stored until Apply.
  On(_screen.ToggleClick, [this](const std::string& option) {
    _analytics.SendScreenActionEvent(EventOf(option), "select_option");
  });
}

void ChangeLevelsState::Store(const std::string& option) {
  // The early return leaves the content and the user's level alone, yet Apply still reports the
  // choice and asks for the reload.
  if (!_levelsChange.ChangeLevels(IsAlternative(option))) return;  // withdrawn while the page was open
  _content.SetRequiresReInit(true);
  // Done only after the sequence has really been changed.
  _user.ResetDefaultLevel();
}

ScreenEvent ChangeLevelsState::EventOf(const std::string& option) const {
  // The event carries the board size: "7x5" for Alternative, "6x4" for anything else.
  return {.name = "level_size", .placement = Placement, .difficulty = IsAlternative(option) ? "7x5" : "6x4"};
}

// --- Appearance ---

std::string ChangeAppearanceState::Prepare() {
  return NameOf(_device.DeviceData().appearanceData.currentAppearance);
}

void ChangeAppearanceState::OnShown() {
  // Seeing the page is enough to clear the mark, which the main page reads for its appearance
  // button.
  _device.DeviceData().appearanceData.isNew = false;
  _device.Save();
}

void ChangeAppearanceState::Store(const std::string& option) {
  Device::AppearanceData& appearance = _device.DeviceData().appearanceData;
  // Copied before ChangeAppearance, while currentAppearance still holds the old choice.
  appearance.previousAppearance = appearance.currentAppearance;
  appearance.ChangeAppearance(ValueNamed<AppearanceType>(option));
  _device.Save();
}

ScreenEvent ChangeAppearanceState::EventOf(const std::string& option) const {
  return {.name = "change_appearance",
          .placement = Placement,
          .themeName = std::string(Device::ToAnalyticsKey(ValueNamed<AppearanceType>(option)))};
}

}  // namespace Tilvane
