#pragma once

#include <functional>
#include <memory>

#include "Engine/Core/Signal.h"
#include "Features/Meta/Race/RaceService.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

class RaceButtonView;
class RaceControllerRemake;

// The race on one win screen: its button, and the popups that it opens.
class WinRace {
 public:
  WinRace(RaceServiceProxy& race, Velmora::IFactory& factory, Velmora::IAssetsLoaderService& assets,
          Velmora::IMemoryContextRoot& memory, Engine::Loop& loop);
  ~WinRace();

  // Call it first. Adds the button to the screen while a race is running.
  Engine::Task<> Initialize(UIScreen& screen, int levelNum, LevelType levelType);

  Engine::Signal<> RaceButtonClick;
  Engine::Task<> ShowRacePopup();

  // After a pause, offers a new race or shows the end of the last. An active chest quest holds back the
  // offer.
  Engine::Task<> TryShowRacePopupFlowAsync(std::function<bool()> isScreenFree);

 private:
  Engine::Task<> InitializeRaceWidgetButton(RaceDataContainerRemake raceData);
  void UpdateButton();

  RaceServiceProxy& _race;
  std::unique_ptr<RaceControllerRemake> _controller;
  Velmora::IAssetsLoaderService& _assets;
  Velmora::MemoryContextSource _memoryContext;
  Engine::Loop& _loop;
  RaceFlowContext _context;
  RaceButtonView* _button = nullptr;
  Engine::Connection _click;
};

}  // namespace Tilvane
