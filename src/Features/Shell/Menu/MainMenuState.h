/*
 * Holds the state that shows the main menu, together with the helper objects that live and die
 * with it. Two bundles of shared services come in by reference, while the update check, actions,
 * popup chain, race and flows are handed over for the state to own. The order of the members
 * matters, because C++ destroys them in reverse: the flows go first, then the helpers they use,
 * then the visit, and the screen and its service last.
 */
#pragma once

#include <memory>
#include <optional>

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"
#include "Features/Meta/LevelMap/LevelMapService.h"
#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"
#include "Features/Shell/Menu/MenuActions.h"
#include "Features/Shell/Menu/MenuPopupChain.h"
#include "Features/Shell/Menu/MenuVisit.h"
#include "Features/Shell/Timeout/TimeoutController.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// One visit to the main menu: loads and fills the screen, and connects it to the actions and the popup chain.
class MainMenuState : public Velmora::StateBase<>, public Velmora::IStateUI {
 public:
  // Told when a visit begins or ends.
  struct Entry {
    MenuSession& session;
    SegmentationSetup& segmentation;
    Velmora::Switchable<ILevelMapService>& levelMap;
    IAdsServiceFacade& ads;
    ITimeoutController& timeout;
    IContentProvider& content;
    Velmora::IInstanceContainer<MainMenuScreen>& screenContainer;
    Velmora::IFactory& factory;
  };

  // Asked for what the screen shows.
  struct Sources {
    const IConfigsProvider& configs;
    UserDataProvider& user;
    FeatureStatusProvider& features;
    PlayButtonFactory& playButton;
    DailyChallengeManager& daily;
    BooksFacade& books;
    ChestQuestService& chestQuest;
    StreakFacade& streak;
    GenericGameModesDataProvider& gameModes;
    CurrencyService& coins;
    GalleryServiceProxy& gallery;
    MenuEvents& events;
    PictureLevelServiceProxy& pictureLevels;
  };

  // Entry and Sources are not copied, so both structs must outlive the state, and not only the
  // services they name.
  MainMenuState(Entry& entry, Sources& sources, std::unique_ptr<IScreenService> screenService,
                std::unique_ptr<MenuUpdateCheck> updates, std::unique_ptr<MenuActions> actions,
                std::unique_ptr<MenuPopupChain> popupChain, std::unique_ptr<MenuRace> race,
                std::unique_ptr<MenuFlows> flows);

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override;

  // Null while no screen is held, so a caller has to check the result.
  Tilvane::UIScreen* UIScreen() const override { return _screen ? &*_screen : nullptr; }

 private:
  Engine::Task<> InitializeMenu();
  void SetupMenuState();
  MainMenuData GatherScreenData() const;

  Entry& _entry;
  Sources& _sources;
  std::unique_ptr<IScreenService> _screenService;
  // Declared below _screenService, so the handle is destroyed while the service still exists.
  ScreenHandle<MainMenuScreen> _screen;
  Velmora::Disposable _published, _counterPermission;
  std::unique_ptr<ISettingsController> _settingsController;
  // Optional, so that it can be built after the state itself, once there is a screen to refer to.
  // Signal handlers and running flows capture the visit by reference, so it must stay in place
  // until they have been disconnected or cancelled.
  std::optional<MenuVisit> _visit;
  std::unique_ptr<MenuUpdateCheck> _updates;
  std::unique_ptr<MenuActions> _actions;
  std::unique_ptr<MenuPopupChain> _popupChain;
  std::unique_ptr<MenuRace> _race;
  std::unique_ptr<MenuFlows> _flows;  // last: its tasks use all of the above
};

}  // namespace Tilvane
