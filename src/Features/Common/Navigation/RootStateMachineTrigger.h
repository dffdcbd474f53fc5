#pragma once

namespace Tilvane {

// The triggers of the root state machine.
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
