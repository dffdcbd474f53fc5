/*
 * Runs a visit to the settings, from loading the pages to the result that ends it. Initialize sets
 * up the state machine and loads the pages, which must come before Open. Open subscribes to the
 * notifier, starts the machine and waits for a result; meanwhile the requests of the pages fire
 * triggers, open popups or set that result. Close cancels the popups and stops the machine.
 */
#include "Features/Shell/Settings/SettingsController.h"

#include "Engine/Async/Combine.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Shell/Settings/OptionStates.h"
#include "Features/Shell/Settings/PageStates.h"

namespace Tilvane {

namespace {

using enum SettingsStateMachineTrigger;

// Ties a request of the notifier to the trigger it fires and to the address of the page's asset.
// The request is a pointer to member, so the table needs no notifier instance.
struct PageRow {
  Engine::Signal<> SettingsChangeNotifier::* request;
  SettingsStateMachineTrigger trigger;
  const char* address;
};

// Loading and subscribing both go through this table. A new page needs a row here and its
// transitions in InitializeStateMachine.
constexpr PageRow Pages[] = {
    {&SettingsChangeNotifier::RequestMainScreen, Main, "SettingsMain"},
    {&SettingsChangeNotifier::RequestPrivacySettingsScreen, PrivacySettings, "SettingsPrivacySettings"},
    {&SettingsChangeNotifier::RequestAdsPreferencesScreen, AdsPreferences, "SettingsAdsPreferences"},
    {&SettingsChangeNotifier::RequestAboutScreen, About, "AboutScreen"},
    {&SettingsChangeNotifier::RequestChangeAppearanceScreen, ChangeAppearance, "ChangeAppearanceScreen"},
    {&SettingsChangeNotifier::RequestLanguageScreen, ChangeLanguage, "ChangeLanguageScreen"},
    {&SettingsChangeNotifier::RequestLevelsChangeScreen, ChangeLevels, "ChangeLevelsScreen"},
    {&SettingsChangeNotifier::RequestChangeFontStyleScreen, ChangeFontStyle, "ChangeFontStyleScreen"},
};

}  // namespace

Engine::Task<> SettingsController::Initialize() {
  InitializeStateMachine();
  std::vector<Engine::Task<>> loads;
  for (const PageRow& page : Pages) loads.push_back(PrepareScreen(page.trigger, page.address));
  co_await Engine::AllOf(std::move(loads));
}

// A trigger names the target, so the way back uses the same triggers as the way in: AdsPreferences
// returns to PrivacySettings, that to About, and About to Main.
void SettingsController::InitializeStateMachine() {
  Machine& machine = _settingsStateMachine->SetInitialState<MainSettingsState>();
  machine.Configure<MainSettingsState>()
      .AllowTransition<AboutState>(About)
      .AllowTransition<ChangeAppearanceState>(ChangeAppearance)
      .AllowTransition<ChangeLanguageState>(ChangeLanguage)
      .AllowTransition<ChangeLevelsState>(ChangeLevels)
      .AllowTransition<ChangeFontStyleState>(ChangeFontStyle);
  machine.Configure<AboutState>()
      .AllowTransition<MainSettingsState>(Main)
      .AllowTransition<PrivacySettingsState>(PrivacySettings);
  machine.Configure<PrivacySettingsState>()
      .AllowTransition<AboutState>(About)
      .AllowTransition<AdsPreferencesState>(AdsPreferences);
  machine.Configure<AdsPreferencesState>().AllowTransition<PrivacySettingsState>(PrivacySettings);
  machine.Configure<ChangeAppearanceState>().AllowTransition<MainSettingsState>(Main);
  machine.Configure<ChangeLanguageState>().AllowTransition<MainSettingsState>(Main);
  machine.Configure<ChangeFontStyleState>().AllowTransition<MainSettingsState>(Main);
  machine.Configure<ChangeLevelsState>().AllowTransition<MainSettingsState>(Main);
}

// The address is taken by value: the coroutine still needs it after it has been suspended, when
// the caller's temporary is gone. No exception leaves here, so one bad page doesn't fail
// Initialize.
Engine::Task<> SettingsController::PrepareScreen(SettingsStateMachineTrigger page, std::string address) {
  try {
    const auto screen = co_await _screenService->LoadScreenAssetWithResultAsync<SettingsScreen>(
        address, ScreenLocation::SecondLayerContainer);
    if (!screen) throw std::runtime_error("Its template can't be loaded.");
    // The page stays hidden until its state enables it.
    screen.Asset().ForceDisable();
    _published.push_back(_screens.Attach(page, screen.Asset()));
  } catch (...) {
    Logger().Error(std::current_exception(), "The settings page {0} is left out", address);
  }
}

Engine::Task<SettingsResult> SettingsController::Open() {
  // A fresh completion, or the result of the previous visit would end this one.
  _result = {};
  // Subscribed before the machine starts, so that no early request is lost. The connections live
  // in this coroutine and end with the visit.
  const std::vector<Engine::Connection> requests = SubscribeOnChange();
  co_await _settingsStateMachine->Start();
  co_return co_await _result.Wait();
}

Engine::Task<> SettingsController::Close() {
  _popups.Cancel();
  return _settingsStateMachine->Stop();
}

std::vector<Engine::Connection> SettingsController::SubscribeOnChange() {
  std::vector<Engine::Connection> requests;
  const auto on = [&](Engine::Signal<>& request, auto handler) {
    requests.push_back(request.Subscribe(handler));
  };
  for (const PageRow& page : Pages) {
    on(_notifier.*page.request, [this, &page] {
      // A page that failed to load is skipped here, because SettingsScreens::Get would throw for
      // it. The handler may keep a reference to the row, since the table is static.
      if (_screens.Has(page.trigger)) _transitions.Start(_settingsStateMachine->Fire(page.trigger));
    });
  }
  on(_notifier.RequestClose, [this] { _result.Set(SettingsResult::None); });
  on(_notifier.RequestReload, [this] { _result.Set(SettingsResult::Reload); });
  on(_notifier.RequestDeleteMyDataPopup,
     [this] { _popups.Start(OpenPopup(SettingsPopupType::DeleteMyData)); });
  on(_notifier.RequestContactUsPopup, [this] { _popups.Start(OpenPopup(SettingsPopupType::ContactUs)); });
  return requests;
}

Engine::Task<> SettingsController::OpenPopup(SettingsPopupType type) {
  const bool isDone = co_await _popupService.OpenPopup(type);
  // Only a completed deletion ends the visit. After a sent mail or a dismissed popup the settings
  // stay open.
  if (isDone && type == SettingsPopupType::DeleteMyData) _result.Set(SettingsResult::UserDeletion);
}

}  // namespace Tilvane
