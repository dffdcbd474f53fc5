/*
 * Fills the table that decides which root state follows which. Each Configure call begins the row
 * of one state, and the AllowTransition calls chained to it pair a trigger with the state it leads
 * to. The row of the current state gives a trigger its meaning, so Game opens CoreGameState from
 * the menu, DailyGameState from the daily challenges and EventGameState from an event. Every row
 * lists MainMenu, though not each one leads straight to the menu.
 */
#include "App/RootTransitions.h"

#include "App/AppInitializationState.h"
#include "Features/Meta/Books/LibraryState.h"
#include "Features/Meta/Gallery/GalleryState.h"
#include "Features/Modes/DailyScreens/DailyChallengesState.h"
#include "Features/Modes/DailyScreens/DailyGameState.h"
#include "Features/Modes/DailyScreens/WinDailyState.h"
#include "Features/Modes/Events/EventState.h"
#include "Features/Modes/Play/CoreGameState.h"
#include "Features/Modes/Play/EventGameState.h"
#include "Features/Modes/Play/PictureModeGameState.h"
#include "Features/Modes/Trivia/State/TriviaModeGameState.h"
#include "Features/Modes/Win/WinEventState.h"
#include "Features/Modes/Win/WinGameState.h"
#include "Features/Modes/Win/WinPictureState.h"
#include "Features/Shell/Menu/MainMenuState.h"
#include "Features/Shell/Menu/ReloadMainMenuState.h"

namespace Tilvane {

// A trigger that a state doesn't list is logged and dropped.
void ConfigureRootTransitions(RootStateMachine& machine) {
  using enum RootStateMachineTrigger;
  using Trivia::TriviaModeGameState;
  // No row leads back to this state, so once the game has left it, it stays left.
  machine.SetInitialState<AppInitializationState>();

  // clang-format off
  machine.Configure<AppInitializationState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<TriviaModeGameState>(TriviaMode)
      .AllowTransition<CoreGameState>(Game);

  // Three triggers lead to ReloadMainMenuState. A reload is therefore a round trip, and it takes a
  // further MainMenu trigger to come back here.
  machine.Configure<MainMenuState>()
      .AllowTransition<ReloadMainMenuState>(MainMenu)
      .AllowTransition<ReloadMainMenuState>(UserDeletion)
      .AllowTransition<ReloadMainMenuState>(ReloadMyMenu)
      .AllowTransition<DailyChallengesState>(DailyChallenges)
      .AllowTransition<LibraryState>(Library)
      .AllowTransition<EventState>(Events)
      .AllowTransition<GalleryState>(RewardsGallery)
      .AllowTransition<CoreGameState>(Game)
      .AllowTransition<TriviaModeGameState>(TriviaMode)
      .AllowTransition<PictureModeGameState>(PictureLevels);

  // MainMenu is the only way out, so a Game or Events trigger raised during this state is dropped.
  machine.Configure<ReloadMainMenuState>()
      .AllowTransition<MainMenuState>(MainMenu);

  machine.Configure<LibraryState>()
      .AllowTransition<MainMenuState>(MainMenu);

  machine.Configure<GalleryState>()
      .AllowTransition<MainMenuState>(MainMenu);

  // Game leads from this state to itself, so another game can begin without a detour through the
  // menu.
  machine.Configure<CoreGameState>()
      .AllowTransition<WinGameState>(WinScreen)
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<CoreGameState>(Game);

  machine.Configure<WinGameState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<CoreGameState>(Game);

  // Unlike the other game states this one has no WinScreen: it goes on to another trivia game or
  // to the menu.
  machine.Configure<TriviaModeGameState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<TriviaModeGameState>(TriviaMode);

  machine.Configure<DailyChallengesState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<DailyGameState>(Game);

  machine.Configure<DailyGameState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<DailyGameState>(Game)
      .AllowTransition<WinDailyState>(WinScreen)
      .AllowTransition<DailyChallengesState>(DailyChallenges);

  // MainMenu goes one step back here, not to the menu. Reaching the menu takes the trigger twice:
  // first to DailyChallengesState, then to MainMenuState.
  machine.Configure<WinDailyState>()
      .AllowTransition<DailyChallengesState>(MainMenu)
      .AllowTransition<DailyChallengesState>(DailyChallenges)
      .AllowTransition<DailyGameState>(Game);

  machine.Configure<EventState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<EventGameState>(Game);

  // Events goes back to the event, while MainMenu skips it.
  machine.Configure<EventGameState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<EventGameState>(Game)
      .AllowTransition<WinEventState>(WinScreen)
      .AllowTransition<EventState>(Events);

  machine.Configure<WinEventState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<EventGameState>(Game)
      .AllowTransition<EventState>(Events);

  // PictureLevels starts and repeats this mode. Game is listed neither here nor in
  // WinPictureState, so both drop it.
  machine.Configure<PictureModeGameState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<WinPictureState>(WinScreen)
      .AllowTransition<PictureModeGameState>(PictureLevels);

  machine.Configure<WinPictureState>()
      .AllowTransition<MainMenuState>(MainMenu)
      .AllowTransition<PictureModeGameState>(PictureLevels);
  // clang-format on
}

}  // namespace Tilvane
