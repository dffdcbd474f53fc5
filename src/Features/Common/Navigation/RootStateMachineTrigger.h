#pragma once

namespace Tilvane {

// What leads from one of the game's root states to the next.
enum class RootStateMachineTrigger {
  Initialization,
  MainMenu,
  Game,
  WinScreen,
  UserDeletion,
  DailyChallenges,
  Events,
  ReloadMyMenu,
  RewardsGallery,
  Library,
  TriviaMode,
  PictureLevels
};

}  // namespace Tilvane
