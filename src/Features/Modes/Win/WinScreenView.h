#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Meta/Books/BookViewArgs.h"
#include "Features/Meta/ChestQuest/ChestQuestWidgetData.h"
#include "Features/Modes/Win/WinScreenData.h"

namespace Tilvane {

class LeagueView;
class WinScreenBooksView;
class WinScreenCurrencyView;

// The screen after a won level. It starts transparent: the root transition reveals it.
class WinScreenView : public UIScreen {
 public:
  Engine::Signal<> NextLevelButtonClick, ToMainMenuButtonClick;
  Engine::Signal<> RewardStarsButtonClick, NoAdsButtonClick, ViewCompleteLevelButtonClick;
  Engine::Signal<> ChestQuestButtonClick;

  // Call one of these, once.
  void InitializeClassic(const WinScreenClassicData& data);
  void InitializeDaily(const WinScreenDailyData& data);
  void InitializeEvent(const WinScreenEventData& data);

  // After InitializeClassic: the book takes the trophy's place. The trophy returns when there is no such
  // book.
  void InitBooks(const BookCoverViewArgs& args);
  WinScreenBooksView& BooksView() const;

  // All of these are hidden at first.
  void EnableLevelModificatorForCurrentLevel(LevelModificatorType type);
  void InitVcl();  // the button that shows the solved board
  void UpdateNoAdsButtonState(bool enable);
  void InitializeChestQuestButton(const std::optional<ChestQuestWidgetData>& quest);
  void ShowRewardButton(int coins);  // the video that doubles the win
  void HideRewardButton();

  // Shrinks the prize and the rewards where they would reach into the level map.
  void MakeRoomFor(const Engine::SceneObject& map);

  WinScreenCurrencyView& CurrencyView() const;
  Tilvane::LeagueView& LeagueView() const;  // hidden until it is initialized

  // The ribbon unrolls, the prize appears, confetti flies. Ends by itself.
  void Celebrate();

  // Coins fly from their card to the target.
  Engine::Task<> PlayCurrencyFlyAnim(Engine::SceneObject& target, std::function<void()> startEffect,
                                     std::function<void()> endEffect);
  // Stars fly into the league's counter, which then counts to this amount.
  Engine::Task<> PlayLeagueStarsFlyAnim(int starsAmount);

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  void InitializeStaged(const WinScreenClassicData& data, bool isStageCompleted, int stage, int totalStages);
  Engine::Task<> AnimateStages(int stageCompleted, int totalStages);
  void ShowInsteadOfTrophy(std::string_view placeholder);

  bool _isStageCompleted = false;
  Engine::Connection _nextLevel;
};

}  // namespace Tilvane
