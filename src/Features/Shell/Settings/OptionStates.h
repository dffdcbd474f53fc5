/*
 * Declares a common base for pages with a single choice, and one class for each of language, font
 * style, board size and appearance. The base fixes the order of the steps in OnEnter and Apply and
 * calls private virtual hooks for what differs. The derived classes keep references to the
 * services they read and change, so those must outlive them.
 */
#pragma once

#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Shell/Settings/SettingsState.h"
#include "Features/Shell/Settings/ToggleSettingsScreen.h"

namespace Tilvane {

// The course of every option page. Options are the names of enumerators.
class OptionState : public SettingsState<ToggleSettingsScreen> {
 public:
  // Final, so that a page can change the hooks but not their order.
  Engine::Task<> OnEnter() final;

 protected:
  OptionState(SettingsContext& context, Page page) : SettingsState(context, page) {}

 private:
  // Called before the screen is initialized, so it is also the place to fill in the options.
  virtual std::string Prepare() = 0;  // returns the current option
  // Called once the screen is enabled and its buttons are connected, just before the show event is
  // sent.
  virtual void OnShown() {}
  // Called by Apply after listening has stopped; the reload is requested even if nothing was
  // changed.
  virtual void Store(const std::string& option) = 0;
  // Describes the current option when the page is shown, and the chosen one when it is applied.
  virtual ScreenEvent EventOf(const std::string& option) const = 0;

  // Stores the option, reports it and then asks for the reload, in that order.
  void Apply(const std::string& option);
};

// Fills the screen with the available locales and marks the content for a new initialization when
// the language was set.
class ChangeLanguageState : public OptionState {
 public:
  ChangeLanguageState(SettingsContext& context, ILocalizationService& localization, IContentProvider& content)
      : OptionState(context, Page::ChangeLanguage), _localization(localization), _content(content) {}

 private:
  std::string Prepare() override;
  void Store(const std::string& option) override;
  ScreenEvent EventOf(const std::string& option) const override;

  ILocalizationService& _localization;
  IContentProvider& _content;
};

// Keeps the style in the device data and saves it at once. The content is not marked for a new
// initialization.
class ChangeFontStyleState : public OptionState {
 public:
  ChangeFontStyleState(SettingsContext& context, DeviceDataProvider& device)
      : OptionState(context, Page::ChangeFontStyle), _device(device) {}

 private:
  std::string Prepare() override;
  void Store(const std::string& option) override;
  ScreenEvent EventOf(const std::string& option) const override;

  DeviceDataProvider& _device;
};

// The enumerators' names serve as the option names of the levels page, so renaming one changes
// what is matched there.
enum class LevelsSequenceType { Default, Alternative };

// Switches between two level sequences. A successful switch also resets the user's default level.
class ChangeLevelsState : public OptionState {
 public:
  ChangeLevelsState(SettingsContext& context, ILevelsChangeService& levelsChange, IContentProvider& content,
                    UserDataProvider& user)
      : OptionState(context, Page::ChangeLevels),
        _levelsChange(levelsChange),
        _content(content),
        _user(user) {}

 private:
  std::string Prepare() override;
  void OnShown() override;
  void Store(const std::string& option) override;
  ScreenEvent EventOf(const std::string& option) const override;

  ILevelsChangeService& _levelsChange;
  // Told that it must be initialized again after a switch.
  IContentProvider& _content;
  UserDataProvider& _user;
};

// No button leads here, and the choice lasts until the next start.
class ChangeAppearanceState : public OptionState {
 public:
  ChangeAppearanceState(SettingsContext& context, DeviceDataProvider& device)
      : OptionState(context, Page::ChangeAppearance), _device(device) {}

 private:
  std::string Prepare() override;
  void OnShown() override;
  void Store(const std::string& option) override;
  ScreenEvent EventOf(const std::string& option) const override;

  DeviceDataProvider& _device;
};

}  // namespace Tilvane
