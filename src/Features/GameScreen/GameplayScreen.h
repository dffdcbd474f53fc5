#pragma once

#include <string>

#include "Features/Board/TileViewsField.h"
#include "Features/GameScreen/CategoryPanelView.h"
#include "Features/Screens/UIScreen.h"
#include "Features/User/LevelData.h"

namespace Tilvane {

// The screen on which a level is played: the field of tiles, and around it what the player has to know. It
// decides nothing.
class GameplayScreen : public UIScreen {
 public:
  Engine::Signal<> PauseButtonClick;

  struct Title {
    int number;
    bool isRandom = false;
    bool isHard = false;
  };
  void Initialize(const Title& title, const Record::LevelData& level);

  // In the last phase of a level the extra category counts, too, and the tip is another one.
  void UpdateCategoryCountView(int completed, const Record::LevelData& level, bool isExtraCategory);

  TileViewsField& Field() const { return Object().Get<TileViewsField>("field"); }

 private:
  void PostAwake() override;

  std::string _levelSize;
  Engine::Connection _pause;
};

}  // namespace Tilvane
