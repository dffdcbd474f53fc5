#pragma once

#include <vector>

#include "Engine/Templates/Templates.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Meta/Gallery/GalleryService.h"

namespace Tilvane {

class GalleryDisplayItem;
class UIAnalyticsSender;

// A tab of months and a tab of events. The screen is transparent until the transition reveals it.
class GalleryScreen : public UIScreen {
 public:
  GalleryScreen(Engine::Templates& templates, UIAnalyticsSender& analytics)
      : _templates(templates), _analytics(analytics) {}

  void Init(const std::vector<GalleryItemInfo>& rewards);

  Engine::Signal<> BackClicked;
  Engine::Signal<> TutorialClicked;

  void ShowSample(Velmora::IFactory& factory) override;

 private:
  void PostAwake() override;
  void OpenTab(GalleryRewardType type);
  void CreateRewards(const std::vector<GalleryItemInfo>& rewards);
  void EnablePageWithRewards();
  void Inspect(GalleryDisplayItem& item);

  Engine::Templates& _templates;
  UIAnalyticsSender& _analytics;
  bool _hasDailyReward = false;
  bool _hasEventReward = false;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
