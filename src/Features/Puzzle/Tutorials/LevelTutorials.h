#pragma once

#include <functional>

#include "Features/Common/Popups/PopupService.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"
#include "Features/Puzzle/Tutorials/TutorialScreen.h"

namespace Tilvane {

// Shows each tutorial once, when its mechanic first appears, with words from the level. The level's clocks
// are paused meanwhile.
class LevelTutorials {
 public:
  LevelTutorials(PopupService& popups, UserDataProvider& user, DoubleSidedTileService& doubleSidedTiles,
                 const CipherWordsProvider& cipherWords, const ApplicationDataConfigProvider& application,
                 IHapticsService& haptics, Engine::Loop& loop)
      : _popups(popups),
        _user(user),
        _doubleSidedTiles(doubleSidedTiles),
        _cipherWords(cipherWords),
        _application(application),
        _haptics(haptics),
        _loop(loop) {}

  // Watches the level from its start, for the lifetime of this object.
  void Accompany(IGameFieldHandler& field, const BoardModel& board);

 private:
  Engine::Task<> ShowTutorials();
  Engine::Task<> ShowSecondTutorial();
  Engine::Task<> Show(std::string address, TutorialDemo::Example example, std::function<void()> complete);

  PopupService& _popups;
  UserDataProvider& _user;
  DoubleSidedTileService& _doubleSidedTiles;
  const CipherWordsProvider& _cipherWords;
  const ApplicationDataConfigProvider& _application;
  IHapticsService& _haptics;
  Engine::Loop& _loop;

  IGameFieldHandler* _field = nullptr;
  const BoardModel* _board = nullptr;
  Engine::Connection _extraCategory;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
