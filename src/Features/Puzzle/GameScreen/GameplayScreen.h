#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Puzzle/Board/CategoryColors.h"
#include "Features/Puzzle/Board/TileViewsField.h"
#include "Features/Puzzle/Boosters/BoostersPanelView.h"

namespace Tilvane {

class CurrencyRVMediator;
class StageProgressionBar;

// The screen of a level: the tile field and the information around it. It holds no rules.
class GameplayScreen : public UIScreen {
 public:
  Engine::Signal<> PauseButtonClick, TimerButtonClick, ShopButtonClick, RVClick;

  struct Title {
    int number;
    bool isRandom = false;
    bool isHard = false;
  };
  void Initialize(const Title& title, const Record::LevelData& level);

  // Shows the stage bar, below a smaller title: that of the level if there is no other.
  void InitializeStages(int stage, int totalStages, std::string title = "");
  void UpdateProgress(float progress);  // within that stage, from 0 to 1

  // In a level's last phase the extra category counts, too, and the tip is another one.
  void UpdateCategoryCountView(int completed, const Record::LevelData& level, bool isExtraCategory);
  void UpdateLimitations(const Record::LevelData& level);

  void UpdateCategoryHintView(const std::string& name, const ColorCategoryData& colors,
                              const std::string& picture);
  void OnCompleteHintedCategory();

  // The two buttons share a place beside the boosters; coins for a video take precedence.
  void UpdateShopView(FeatureStatus shopStatus, const CurrencyRVMediator& mediator);
  void UpdateRVButton(const CurrencyRVMediator& mediator);

  // The screen starts transparent, for the transition to fade it in.
  void SkipAnimation() { Object().SetAlpha(1); }

  void Celebrate();
  void ShowSample(Velmora::IFactory& factory) override;  // in GameplaySample.cpp

  // Shows one step of the countdown to an ad: 3, 2, 1. It hides itself when no further step follows.
  void UpdateAdsBreakView(int adsBreakCount, bool enable);

  TileViewsField& Field() const { return Object().Get<TileViewsField>("field"); }
  Engine::SceneObject& PictureLevelUpperContainer() const { return Object().Get("picture-timer"); }
  BoostersPanelView& Boosters() const { return Object().Get<BoostersPanelView>("boosters"); }

 private:
  void PostAwake() override;
  void Update() override;
  void ShowTip();  // unless an ad countdown or hinted category takes its place
  Engine::Task<> HideAdsBreakView();

  Engine::SceneObject* _dock = nullptr;
  StageProgressionBar* _activeBar = nullptr;
  int _stage = 0;
  bool _isPictureLevel = false;  // which has no tip
  bool _hasExtraTip = false;
  int _secondsLeft = -1;
  Engine::TaskScope _adsBreak;
};

}  // namespace Tilvane
