#pragma once

#include <array>
#include <optional>
#include <string>

#include "Engine/Core/Holds.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Meta/Books/BookViewArgs.h"
#include "Features/Meta/ChestQuest/ChestQuestWidgetData.h"
#include "Features/Meta/GenericGameModes/GenericGameModesData.h"
#include "Features/Meta/Streak/StreakData.h"
#include "Features/Puzzle/PlayButton/PlayButtonSetup.h"
#include "Features/Shell/Menu/MenuBanners.h"
#include "Modules/Assets/AssetsLoader.h"

namespace Tilvane {

class WidgetButton;

// What the menu shows. A button or banner whose member keeps its default is hidden.
struct MainMenuData {
  struct PictureLevels {
    bool isEnabled = false;
    bool isActive = false;  // or else still locked
    int openingLevel = 0;
  };

  bool isUpdateRequired = false;  // the play button does nothing
  PlayButtonSetupContainer playButton;
  GenericGameModesData genericGameModes;
  std::optional<DailyBannerData> dailyBanner;
  std::optional<EventsBannerData> eventsBanner;
  bool isSettingsAvailable = false;
  FeatureStatus shopStatus = FeatureStatus::Disabled;
  bool isCurrencyEnabled = false;  // the coin counter then takes the shop button's place
  FeatureStatus leagueStatus = FeatureStatus::Disabled;
  int leagueOpeningLevel = 0;
  bool isRewardsGalleryAvailable = false;
  bool isRewardsGalleryHighlighted = false;
  bool isLibraryAvailable = false;
  bool isLibraryHighlighted = false;
  BookCoverViewArgs book;
  PictureLevels pictureLevels;
  std::optional<ChestQuestWidgetData> chestQuest;
  std::optional<StreakWidgetState> streak;
};

// The widgets at the right edge, from the top. They are loaded when a feature needs them.
enum class MenuWidget { Race, ChestQuest, PictureLevel };

// The view of "MainMenuScreen" and "MainMenuBooksScreen". It is transparent until its state has filled it.
class MainMenuScreen : public UIScreen {
 public:
  MainMenuScreen(Velmora::IAssetsLoaderService& assets, Velmora::IMemoryContextRoot& memory);

  // May be called again, to refill the screen.
  void Initialize(const MainMenuData& data);

  void InitializeShopButton(FeatureStatus shopStatus);
  void InitializeLeagueButton(FeatureStatus leagueStatus);
  void InitializeEventBanner(const std::optional<EventsBannerData>& event);
  void HideEventBanner() { InitializeEventBanner(std::nullopt); }

  // Yields the widget, which is made from the template unless it is there already. Null when it can't be
  // loaded or another call is loading it. Run it in Object().Work().
  Engine::Task<WidgetButton*> ShowWidget(MenuWidget widget, std::string address);
  bool HideWidget(MenuWidget widget);  // false when it isn't there

  // Shows, refreshes or removes the widget.
  void InitializeChestQuestButton(const std::optional<ChestQuestWidgetData>& quest);

  Engine::Signal<> StartLevelClick;
  Engine::Signal<GenericGameModesType> GenericButtonClick;
  Engine::Signal<> DailyOpenClick;
  Engine::Signal<const std::string&> EventsOpenClick;  // with the placement
  Engine::Signal<> SettingsButtonClick;
  Engine::Signal<> ShopButtonClick;
  Engine::Signal<> LeagueButtonClick;
  Engine::Signal<> RewardsGalleryButtonClick;
  Engine::Signal<> LibraryButtonClick;
  Engine::Signal<> RaceButtonClick;
  Engine::Signal<> ChestQuestButtonClick;
  Engine::Signal<> StreakButtonClick;
  Engine::Signal<> PictureLevelWidgetButtonClick;

  void ShowSample(Velmora::IFactory&) override;

 private:
  struct WidgetSlot {
    Engine::Signal<>& clicked;
    std::weak_ptr<Engine::SceneObject> object;
    Engine::Holds loads;
    Engine::Connection click;
  };

  void PostAwake() override;
  void InitBanners(const MainMenuData& data);
  void InitializeGenericFeatureButton(const GenericGameModesData& data);
  void InitializeBooks(const MainMenuData& data);
  Engine::Task<> InitializePictureLevelButton(MainMenuData::PictureLevels data);
  Engine::Task<> ShowChestQuestButton(ChestQuestWidgetData quest);
  void ShowDockButton(std::string_view name, FeatureStatus status);

  // Null when the template can't be loaded or has no T.
  template <class T>
  Engine::Task<T*> InstantiateWidgetButton(std::string widgetButtonKey, Engine::SceneObject& parent);

  Velmora::IAssetsLoaderService& _assets;
  Velmora::MemoryContextSource _memoryContext;
  bool _isUpdateRequired = false;
  bool _isCurrencyEnabled = false;
  std::array<WidgetSlot, 3> _widgets{{{.clicked = RaceButtonClick},
                                      {.clicked = ChestQuestButtonClick},
                                      {.clicked = PictureLevelWidgetButtonClick}}};
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
