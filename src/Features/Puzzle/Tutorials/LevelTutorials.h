/*
 * Declares the object that ties a running level to its tutorial popups. The constructor stores
 * references and nothing else, so all it is given must outlive it; the field and the board arrive
 * later, through Accompany. A tutorial travels as one Tutorial value, which joins the popup
 * request, the demo's example and the callbacks, and is handed to Show.
 */
#pragma once

#include <functional>

#include "Features/Common/Popups/PopupService.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"
#include "Features/Puzzle/Tutorials/PictureLevelTutorialSettings.h"
#include "Features/Puzzle/Tutorials/TutorialAnalytics.h"
#include "Features/Puzzle/Tutorials/TutorialScreen.h"

namespace Tilvane {

class ILevelsConverterHandler;
class LevelLoaderProvider;

// Shows each tutorial once, when its mechanic first appears. The level's clocks are paused meanwhile.
class LevelTutorials {
 public:
  // The features that decide whether a tutorial is due.
  struct Features {
    DoubleSidedTileService& doubleSidedTiles;
    IPictureLevelTutorialSettings& pictureLevels;
    const ApplicationDataConfigProvider& application;
    const LevelLoaderProvider& loader;
    ILevelsConverterHandler& levels;
  };

  LevelTutorials(PopupService& popups, UserDataProvider& user, Features& features,
                 const TutorialAnalytics& analytics, ISfxPlayer& sounds, IHapticsService& haptics,
                 Engine::Loop& loop)
      : _popups(popups),
        _user(user),
        _features(features),
        _analytics(analytics),
        _sounds(sounds),
        _haptics(haptics),
        _loop(loop) {}

  // Watches the level from its start, for the lifetime of this object.
  void Accompany(GameFieldHandler& field, const BoardModel& board);

 private:
  struct Tutorial {
    PopupRequest popup;
    TutorialDemo::Example example;
    bool hasPageSound = false;
    // The seconds are a float, while TutorialAnalytics takes an int, so passing them straight on
    // drops the fraction.
    std::function<void(int step, float seconds)> pageRead;
    std::function<void()> complete;
  };

  Engine::Task<> ShowTutorials();
  Engine::Task<> CheckFirstTutorial();
  Engine::Task<> ShowCategoryHintTutorial();
  Engine::Task<> ShowCipherWordsTutorial();
  Engine::Task<> ShowDoubleSidedTileTutorial();
  Engine::Task<> ShowPictureLevelTutorial();
  Engine::Task<> CheckSecondTutorial();
  // Taken by value, so that the coroutine owns the strings and callbacks while it is suspended.
  Engine::Task<> Show(Tutorial tutorial);

  PopupService& _popups;
  UserDataProvider& _user;
  // The struct itself is referenced, not copied, so it must live as long as the services in it.
  Features& _features;
  const TutorialAnalytics& _analytics;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  Engine::Loop& _loop;

  GameFieldHandler* _field = nullptr;
  const BoardModel* _board = nullptr;
  Engine::Connection _extraCategory;
  // Declared last and so destroyed first, while the members above still exist.
  Engine::TaskScope _work;
};

}  // namespace Tilvane
