#pragma once

#include <memory>

#include "Features/Common/Screens/ScreenService.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"
#include "Features/Modes/Trivia/Content/TriviaLevelContainer.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Modes/Trivia/Views/TickSystemManager.h"
#include "Features/Modes/Trivia/Views/TriviaModeGameplayScreen.h"
#include "Features/Modes/Trivia/Views/TriviaPopups.h"
#include "Features/Puzzle/Pause/PauseScreen.h"

namespace Tilvane::Trivia {

// What one level needs. Its screens stay on the canvas as long as it lives; all are loaded hidden.
struct TriviaContentResult {
  TriviaLevelConfig level;
  TriviaCategoryStyleSettings styles;
  ScreenHandle<TickSystemManager> tickSystemManager;
  ScreenHandle<TriviaModeGameplayScreen> gameplayScreen;
  ScreenHandle<PauseScreen> pauseScreen;
  ScreenHandle<TriviaLostPopup> lostPopup;
  ScreenHandle<TriviaWinPopup> winPopup;
  ScreenHandle<TriviaTutorialPopup> tutorialPopup;  // empty when the tutorial has been shown
};

class TriviaAssetsLoader {
 public:
  TriviaAssetsLoader(const TriviaLevelContainer& container, std::unique_ptr<IScreenService> screens,
                     TriviaProgressDataProvider& progress, const GenericGameModesDataProvider& settings)
      : _container(container), _screens(std::move(screens)), _progress(progress), _settings(settings) {}

  // The player's next level in the current language. Throws when there is none, or a screen is missing.
  Engine::Task<TriviaContentResult> LoadAsync();

 private:
  TriviaLevelConfig GetLevelData();

  template <class View>
  Engine::Task<> Load(ScreenHandle<View>& screen, std::string address, ScreenLocation location);

  const TriviaLevelContainer& _container;
  std::unique_ptr<IScreenService> _screens;
  TriviaProgressDataProvider& _progress;
  const GenericGameModesDataProvider& _settings;
};

}  // namespace Tilvane::Trivia
