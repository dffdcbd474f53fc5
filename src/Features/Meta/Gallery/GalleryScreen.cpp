/*
 * Fills a two-tab screen with a card for each won picture and opens the inspector when a card is
 * clicked. Two constant records describe the tabs, so the same loops can wire and switch both.
 * PostAwake wires the buttons; Init creates the cards and then picks the starting tab from the
 * flags that card creation sets. A card's click runs the inspector's task in the inspector's own
 * object.
 */
#include "Features/Meta/Gallery/GalleryScreen.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/Gallery/GalleryDisplayItem.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Meta/Gallery/GalleryInspector.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

namespace {

// What tells one tab from the other: the names must match objects in the screen's layout, and
// itemTemplate a known template.
struct GalleryScreenTab {
  GalleryRewardType rewardType;
  const char* button;
  const char* page;
  const char* itemTemplate;
  const char* action;
};

constexpr GalleryScreenTab DailyTab{GalleryRewardType::Daily, "dailyTab", "dailyPage", "GalleryDailyItem",
                                    AnalyticsConstants::ActionDaily};
constexpr GalleryScreenTab EventTab{GalleryRewardType::Event, "eventTab", "eventPage", "GalleryEventItem",
                                    AnalyticsConstants::ActionEvent};

}  // namespace

void GalleryScreen::PostAwake() {
  Object().SetAlpha(0);
  OnClick("back", [this] { BackClicked(); });
  OnClick("tutorial", [this] { TutorialClicked(); });
  for (const GalleryScreenTab& tab : {DailyTab, EventTab}) {
    // Copies tab, because the list that the loop runs over is gone by the time of a click. The
    // event is sent here and not in OpenTab, so the tab that Init opens isn't reported as an
    // action.
    OnClick(tab.button, [this, tab] {
      OpenTab(tab.rewardType);
      _analytics.SendScreenActionEvent(
          {.name = AnalyticsConstants::RewardGalleryKey, .placement = AnalyticsConstants::MainKey},
          tab.action);
    });
  }
}

void GalleryScreen::Init(const std::vector<GalleryItemInfo>& rewards) {
  CreateRewards(rewards);
  EnablePageWithRewards();
}

void GalleryScreen::OpenTab(GalleryRewardType type) {
  for (const GalleryScreenTab& tab : {DailyTab, EventTab}) {
    const bool isActive = tab.rewardType == type;
    const Engine::SceneObject& button = Object().Get(tab.button);
    button.Get("tabActive").SetActive(isActive);
    button.Get("tabInactive").SetActive(!isActive);
    Object().Get(tab.page).SetActive(isActive);
  }
}

// Adds cards without removing earlier ones, so a second call on the same screen would append to
// the first.
void GalleryScreen::CreateRewards(const std::vector<GalleryItemInfo>& rewards) {
  for (const GalleryItemInfo& reward : rewards) {
    const bool isEvent = reward.rewardType == GalleryRewardType::Event;
    (isEvent ? _hasEventReward : _hasDailyReward) = true;
    const GalleryScreenTab& tab = isEvent ? EventTab : DailyTab;
    const Engine::SceneObject& page = Object().Get(tab.page);
    // A page that gets no card keeps its "empty" object as the layout set it.
    page.Get("empty").SetActive(false);

    Engine::SceneObject& card = _templates.Create(tab.itemTemplate, page.Get("rewardsList"));
    card.Rename(reward.id);
    auto& item = *card.Find<GalleryDisplayItem>();
    item.Init(reward);
    // The captured item is the component on the card, not a loop local, so the handler can use it
    // after this pass ends.
    _connections.push_back(item.Clicked().Subscribe([this, &item] { Inspect(item); }));
  }
}

void GalleryScreen::EnablePageWithRewards() {
  // Events come first only if there are no months: three events alone open the event tab, while
  // both kinds or neither open the daily one.
  OpenTab(_hasEventReward && !_hasDailyReward ? GalleryRewardType::Event : GalleryRewardType::Daily);
}

void GalleryScreen::Inspect(GalleryDisplayItem& item) {
  auto& inspector = Object().Get<GalleryInspector>("galleryInspector");
  inspector.Object().Work().Start(inspector.Inspect(item));
}

// The samples keep the default reward type, Daily, so the daily tab opens and the event page gets
// no cards. The months run from January to November 2026. The alpha is raised by hand because
// PostAwake left it at 0.
void GalleryScreen::ShowSample(Velmora::IFactory& factory) {
  const auto icons = factory.Create<GalleryIconLoader>();
  std::vector<GalleryItemInfo> rewards;
  for (int month = 1; month <= 11; ++month) {
    const Velmora::DateTime date{std::chrono::local_days(std::chrono::year(2026) / month / 1)};
    rewards.push_back(
        {.id = GalleryHelper::GetRewardIdForMonth(date),
         .title = GetLocalizedString("DC_MonthTitle", GalleryExtensions::GetMonthFullName(month), 2026),
         .icon = icons->LoadIconForDaily(date)});
  }
  Init(rewards);
  Object().SetAlpha(1);
}

}  // namespace Tilvane
