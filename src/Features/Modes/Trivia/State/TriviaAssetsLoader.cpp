/*
 * Picks the level to play and then loads the screens it needs, one after another, into a single
 * result. A missing level or screen ends the load with an exception, so a caller that gets a
 * result has every required screen.
 */
#include "Features/Modes/Trivia/State/TriviaAssetsLoader.h"

#include <algorithm>
#include <stdexcept>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Modes/Trivia/TriviaModeConstants.h"

namespace Tilvane::Trivia {

namespace Keys = TriviaModeConstants;

// The address is taken by value, so it lives in the coroutine's frame across the wait and is still
// there for the error text. The screen is a reference into the caller's result, which must stay
// alive until this is awaited.
template <class View>
Engine::Task<> TriviaAssetsLoader::Load(ScreenHandle<View>& screen, std::string address,
                                        ScreenLocation location) {
  screen = co_await _screens->LoadScreenAssetAsync<View>(address, location);
  if (!screen) throw std::runtime_error("The trivia screen \"" + address + "\" can't be loaded.");
}

Engine::Task<TriviaContentResult> TriviaAssetsLoader::LoadAsync() {
  using enum ScreenLocation;
  // The level is chosen first, so an empty list throws before any screen is loaded.
  TriviaContentResult content{.level = GetLevelData(), .styles = _container.LoadStyleSettings()};
  co_await Load(content.tickSystemManager, Keys::TriviaModeTickSystemManager, MainContainer);
  co_await Load(content.gameplayScreen, Keys::TriviaModeGameplayScreen, MainContainer);
  co_await Load(content.pauseScreen, Keys::PauseScreenKey, PopupContainer);
  co_await Load(content.lostPopup, Keys::TriviaLosePopupKey, PopupContainer);
  co_await Load(content.winPopup, Keys::TriviaWinPopupKey, PopupContainer);
  // Once the tutorial has been shown, the handle stays empty. Otherwise the hint setting picks
  // which of the two popups fills it.
  if (!_progress.HasTutorialShown()) {
    const char* const key =
        _settings.TriviaHintEnabled() ? Keys::TriviaTutorialWithHintPopupKey : Keys::TriviaTutorialPopupKey;
    co_await Load(content.tutorialPopup, key, PopupContainer);
  }
  co_return content;
}

TriviaLevelConfig TriviaAssetsLoader::GetLevelData() {
  TriviaLevelConfigList list =
      _container.GetTriviaLevelContainerData(LocalizationGlobal::CurrentLocaleUpper());
  if (list.Levels.empty()) throw std::runtime_error("There is no trivia level to play.");
  const int lastIndex = static_cast<int>(list.Levels.size()) - 1;
  _progress.SetMaxLevelAmountIndexAndSave(lastIndex);
  // An index past the end plays the last level: with 50 levels lastIndex is 49, so index 57 gives
  // 49. The list is local, so the chosen level can be moved out of it.
  return std::move(
      list.Levels[static_cast<std::size_t>(std::clamp(_progress.CurrentLevelIndex(), 0, lastIndex))]);
}

}  // namespace Tilvane::Trivia
