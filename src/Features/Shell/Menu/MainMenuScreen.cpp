/*
 * Turns taps on the menu's buttons into signals and fills the menu from one MainMenuData.
 * PostAwake connects the fixed buttons once; Initialize can then run many times, and some of its
 * parts can also be called alone to refresh a single button. The widgets at the edge are
 * different: they are loaded on demand, each into its own slot, which remembers the living object,
 * a running load and the click connection. Those loads run in the object's work scope, so
 * Initialize returns before they end.
 */
#include "Features/Shell/Menu/MainMenuScreen.h"

#include <algorithm>

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/WidgetButton.h"
#include "Features/Meta/Books/MainMenuBooksView.h"
#include "Features/Meta/ChestQuest/ChestQuestViews.h"
#include "Features/Meta/GenericGameModes/GenericGameModesButtonView.h"
#include "Features/Meta/Streak/StreakViews.h"
#include "Features/Puzzle/PlayButton/PlayButtonView.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {

constexpr const char* PictureLevelButton = "PictureLevelWidgetButton";

// A status outside the four cases leaves the button as it was.
void ShowStatus(WidgetButton& button, FeatureStatus status) {
  switch (status) {
    case FeatureStatus::Disabled: return button.SetStateDisabled();
    case FeatureStatus::Active: return button.SetStateActive();
    case FeatureStatus::Pending: return button.SetStateLocked();
    case FeatureStatus::UpdateAvailable: return button.SetStateNotification();
  }
}

// On the lock that the button shows until then.
void ShowOpeningLevel(const Engine::SceneObject& button, int level) {
  button.Get<Engine::Label>("openingLevel").SetText(GetLocalizedString("Level", level));
}

// Empty content only hides the banner; Init isn't called, so it keeps what it showed last.
void ShowBanner(auto& banner, const auto& content) {
  banner.Object().SetActive(content.has_value());
  if (content) banner.Init(*content);
}

// Availability goes first: news about a feature that isn't available still gives Disabled.
FeatureStatus StatusOf(bool isAvailable, bool hasNews = false) {
  if (!isAvailable) return FeatureStatus::Disabled;
  return hasNews ? FeatureStatus::UpdateAvailable : FeatureStatus::Active;
}

}  // namespace

// The screen gets a child memory context of its own, in which the widgets' templates are loaded.
MainMenuScreen::MainMenuScreen(Velmora::IAssetsLoaderService& assets, Velmora::IMemoryContextRoot& memory)
    : _assets(assets), _memoryContext(memory.MemoryContext().CreateChildContextSource()) {}

void MainMenuScreen::PostAwake() {
  // Stays so until MainMenuState raises it at the end of OnEnter, or ShowSample does.
  Object().SetAlpha(0);

  const std::pair<const char*, Engine::Signal<>&> buttons[] = {
      {"settingsButton", SettingsButtonClick},
      {"streakWidgetButton", StreakButtonClick},
      {"shopButton", ShopButtonClick},
      {"leagueWidgetButton", LeagueButtonClick},
      {"rewardsGalleryButton", RewardsGalleryButtonClick},
      {"libraryButton", LibraryButtonClick}};
  // The signals are members of the screen, so the captured references stay valid after the array
  // has gone.
  for (const auto& [name, signal] : buttons) OnClick(name, [&signal] { signal(); });
  // Optional, as this class serves two templates; InitializeBooks looks the button up in the same
  // way.
  if (Object().FindBelow("centerBookButton")) OnClick("centerBookButton", [this] { LibraryButtonClick(); });

  // Keeps the connections in a member, so the subscriptions last beyond this method.
  const auto on = [this](auto& signal, auto handler) { _connections.push_back(signal.Subscribe(handler)); };
  on(Object().Get<PlayButtonView>("play").OnPlayButtonClick, [this] {
    // Read at the tap and not now, because Initialize sets the flag later and may change it.
    if (!_isUpdateRequired) StartLevelClick();
  });
  on(Object().Get<GenericGameModesButtonView>("genericGameModesButtonView").ButtonClicked,
     [this](GenericGameModesType mode) { GenericButtonClick(mode); });
  on(Object().Get<DailyBanner>("dailyBanner").Clicked, [this] { DailyOpenClick(); });
  on(Object().Get<EventsBanner>("eventsBanner").Clicked,
     [this] { EventsOpenClick(AnalyticsConstants::MainKey); });
}

void MainMenuScreen::Initialize(const MainMenuData& data) {
  _isUpdateRequired = data.isUpdateRequired;
  // Has to be stored before InitializeShopButton, which reads it here and also when it is called
  // alone later.
  _isCurrencyEnabled = data.isCurrencyEnabled;
  Object().Get<PlayButtonView>("play").SetupPlayButton(data.playButton);
  Object().Get("settingsButton").SetActive(data.isSettingsAvailable);
  InitBanners(data);
  InitializeGenericFeatureButton(data.genericGameModes);
  InitializeShopButton(data.shopStatus);
  InitializeLeagueButton(data.leagueStatus);
  ShowOpeningLevel(Object().Get("leagueWidgetButton"), data.leagueOpeningLevel);
  ShowDockButton("rewardsGalleryButton",
                 StatusOf(data.isRewardsGalleryAvailable, data.isRewardsGalleryHighlighted));
  InitializeBooks(data);
  InitializeChestQuestButton(data.chestQuest);
  Object().Get<StreakWidgetButton>("streakWidgetButton").SetState(data.streak);

  // The generic button already stands for the picture mode in this case, so no second entry to it
  // is loaded.
  const bool hasPictureButton = data.genericGameModes.isGenericFeatureEnabled &&
                                data.genericGameModes.genericGameModesType == GenericGameModesType::Picture;
  if (data.pictureLevels.isEnabled && !hasPictureButton)
    Object().Work().Start(InitializePictureLevelButton(data.pictureLevels));
}

// The daily banner goes first, because InitializeEventBanner looks at whether it is active to
// decide on the logo.
void MainMenuScreen::InitBanners(const MainMenuData& data) {
  ShowBanner(Object().Get<DailyBanner>("dailyBanner"), data.dailyBanner);
  InitializeEventBanner(data.eventsBanner);
}

void MainMenuScreen::InitializeEventBanner(const std::optional<EventsBannerData>& event) {
  ShowBanner(Object().Get<EventsBanner>("eventsBanner"), event);
  // The logo shows only when neither banner does. Asking the daily banner itself, and not the
  // data, lets this method run alone: HideEventBanner brings the logo back if the daily banner is
  // hidden too.
  Object().Get("logoObject").SetActive(!event && !Object().Get("dailyBanner").IsActive());
}

void MainMenuScreen::InitializeGenericFeatureButton(const GenericGameModesData& data) {
  Object().Get("genericGameModes").SetActive(data.isGenericFeatureEnabled);
  // The view isn't initialized while its group is hidden.
  if (!data.isGenericFeatureEnabled) return;
  Object()
      .Get<GenericGameModesButtonView>("genericGameModesButtonView")
      .Initialize(data.genericButtonLabel, data.genericGameModesType, data.isGenericFeatureActive);
}

void MainMenuScreen::InitializeShopButton(FeatureStatus shopStatus) {
  // The shop button has no locked look: Pending becomes Disabled. With the currency enabled even
  // Active becomes Disabled.
  const bool isHidden = _isCurrencyEnabled || shopStatus == FeatureStatus::Pending;
  ShowStatus(Object().Get<WidgetButton>("shopButton"), isHidden ? FeatureStatus::Disabled : shopStatus);
}

void MainMenuScreen::InitializeLeagueButton(FeatureStatus leagueStatus) {
  ShowDockButton("leagueWidgetButton", leagueStatus);
}

void MainMenuScreen::InitializeBooks(const MainMenuData& data) {
  ShowDockButton("libraryButton", StatusOf(data.isLibraryAvailable, data.isLibraryHighlighted));
  Engine::SceneObject* card = Object().FindBelow("centerBookButton");
  if (!card) return;
  // Separate from visibility: a card with a book to show can be seen but not tapped while the
  // library is unavailable.
  card->Find<Engine::Button>()->SetInteractable(data.isLibraryAvailable);
  // The result of Init alone decides whether the card is shown.
  card->SetActive(card->Get<MainMenuBooksView>("mainMenuBooksView").Init(data.book));
}

// Works out the dock's visibility again after each change of a button. It stays while at least one
// child is active, so hiding the league button removes the dock only if no other child is left.
void MainMenuScreen::ShowDockButton(std::string_view name, FeatureStatus status) {
  Engine::SceneObject& dock = Object().Get("dock");
  ShowStatus(dock.Get<WidgetButton>(name), status);
  dock.SetActive(std::ranges::any_of(dock.Children(), [](const auto& button) { return button->IsActive(); }));
}

// The parent is a reference that is used after the load, so the task must not outlive the screen.
// Running it in the screen's work scope takes care of that.
template <class T>
Engine::Task<T*> MainMenuScreen::InstantiateWidgetButton(std::string widgetButtonKey,
                                                         Engine::SceneObject& parent) {
  const auto result = co_await _assets.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(std::move(widgetButtonKey)), _memoryContext);
  co_return result ? result.Asset().Instantiate(parent).template Find<T>() : nullptr;
}

// The new widget's place is the number of living widgets in the slots before its own. If
// PictureLevel, slot 2, arrives first, it gets index 0; ChestQuest, slot 1, then counts only slot
// 0, gets index 0 as well and pushes PictureLevel to 1. So the order on the screen follows the
// enum.
Engine::Task<WidgetButton*> MainMenuScreen::ShowWidget(MenuWidget widget, std::string address) {
  // The enum's value is the index, so MenuWidget and the initializers of _widgets have to keep the
  // same order.
  WidgetSlot& slot = _widgets[std::to_underlying(widget)];
  if (const auto existing = slot.object.lock()) co_return existing->Find<WidgetButton>();
  // A second call during a load gets null, not a second copy. The hold taken next lasts until the
  // coroutine ends, also when the load fails, so a later call can try again.
  if (slot.loads.IsAny()) co_return nullptr;
  const auto load = slot.loads.Take();

  auto* button =
      co_await InstantiateWidgetButton<WidgetButton>(std::move(address), Object().Get("middleContainer"));
  if (!button) co_return nullptr;
  // Loads end in any order.
  button->Object().SetSiblingIndex(static_cast<std::size_t>(std::count_if(
      _widgets.data(), &slot, [](const WidgetSlot& above) { return !above.object.expired(); })));
  // A weak reference: once the object is destroyed, the slot counts as empty and the next call
  // loads the widget anew.
  slot.object = button->Object().Weak();
  // The slot is part of a member array and its signal belongs to the screen, so the captured
  // reference outlasts this coroutine.
  slot.click = button->ButtonClick.Subscribe([&slot] { slot.clicked(); });
  co_return button;
}

bool MainMenuScreen::HideWidget(MenuWidget widget) {
  WidgetSlot& slot = _widgets[std::to_underlying(widget)];
  // Comes before the hiding, so a tap on a widget that is on its way out raises no signal.
  slot.click.Disconnect();
  // Empties the slot at once, so a ShowWidget during the hiding makes a new widget and doesn't
  // hand out the leaving one.
  const auto object = std::exchange(slot.object, {}).lock();
  if (object) object->Find<WidgetButton>()->HideAndDestroy();
  return object != nullptr;
}

// Showing and refreshing take the same path, since ShowWidget yields a widget that is already
// there. Without a quest the widget is removed, and if there is none, nothing happens.
void MainMenuScreen::InitializeChestQuestButton(const std::optional<ChestQuestWidgetData>& quest) {
  if (quest) return Object().Work().Start(ShowChestQuestButton(*quest));
  HideWidget(MenuWidget::ChestQuest);
}

// Takes the quest by value, because the load may end after the caller's data has gone.
Engine::Task<> MainMenuScreen::ShowChestQuestButton(ChestQuestWidgetData quest) {
  WidgetButton* widget = co_await ShowWidget(MenuWidget::ChestQuest, "ChestQuestWidgetButton");
  // The cast gives null both for a null widget and for one of another type, so either is skipped.
  if (auto* button = dynamic_cast<ChestQuestWidgetButton*>(widget)) button->Initialize(quest);
}

Engine::Task<> MainMenuScreen::InitializePictureLevelButton(MainMenuData::PictureLevels data) {
  WidgetButton* button = co_await ShowWidget(MenuWidget::PictureLevel, PictureLevelButton);
  if (!button) co_return;
  data.isActive ? button->SetStateActive() : button->SetStateLocked();
  ShowOpeningLevel(button->Object(), data.openingLevel);
}

// Fills the screen with fixed sample data through the same Initialize that the real state uses, so
// the sample follows the real layout rules.
void MainMenuScreen::ShowSample(Velmora::IFactory&) {
  const Velmora::DateTime now = Velmora::DateTimeWrapper::Now();
  Initialize({.playButton = {.levelModificatorType = LevelModificatorType::Hard,
                             .hasModificator = true,
                             .playLevelText = GetLocalizedString("PlayLevel", 48)},
              .genericGameModes = {.genericGameModesType = GenericGameModesType::Trivia,
                                   .genericButtonLabel = GetLocalizedString("TriviaMode_title"),
                                   .isGenericFeatureEnabled = true,
                                   .isGenericFeatureActive = true},
              .dailyBanner = DailyBannerData{.today = now},
              .eventsBanner = EventsBannerData{.icon = "pictures/kite", .end = now + std::chrono::hours(63)},
              .isSettingsAvailable = true,
              .shopStatus = FeatureStatus::Active,
              .leagueStatus = FeatureStatus::UpdateAvailable,
              .isRewardsGalleryAvailable = true,
              .isLibraryAvailable = true,
              .book = {"secret_garden", 7, 12},
              .pictureLevels = {.isEnabled = true, .isActive = true},
              .chestQuest = ChestQuestWidgetData{now + std::chrono::hours(63), 7, 20},
              .streak = StreakWidgetState{12, true}});
  // PostAwake has made the screen transparent, and no state is at work here to reveal it.
  Object().SetAlpha(1);
}

}  // namespace Tilvane
