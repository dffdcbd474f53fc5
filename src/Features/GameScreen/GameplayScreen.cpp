/*
 * Fills in the level's title, hard mark and category count, and passes clicks on the pause button
 * on as the PauseButtonClick signal.
 */
#include "Features/GameScreen/GameplayScreen.h"

#include "Engine/Widgets/Button.h"
#include "Features/Localization/LocalizationExtensions.h"

namespace Tilvane {

void GameplayScreen::PostAwake() {
  _pause = Object().Get<Engine::Button>("pause").Clicked.Subscribe([this] { PauseButtonClick(); });
}

void GameplayScreen::Initialize(const Title& title, const Record::LevelData& level) {
  LocalizeText(Object().Get<Engine::Label>("title"), title.isRandom ? "RandomLevel" : "Level", title.number);
  // A random level does not get the mark even when it is hard.
  Object().Get("hard").SetActive(title.isHard && !title.isRandom);
  UpdateCategoryCountView(level.completedCategoryCountWithoutExtra, level, false);
}

void GameplayScreen::UpdateCategoryCountView(int completed, const Record::LevelData& level,
                                             bool isExtraCategory) {
  // With 4 categories in the level the total reads 4, and 5 once the extra one counts.
  Object()
      .Get<CategoryPanelView>("categories")
      .SetCategoryCount(completed, level.categoryCount + (isExtraCategory ? 1 : 0));
}

}  // namespace Tilvane
