/*
 * Covers the parameter list, the parsing and printing of analytics types, the filter that blocks
 * events by type, and the service that joins them. The service gives an event to the elements that
 * its mask names and the filter lets through, and reports it to observers in any case.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Support/RecordedEvents.h"

namespace Velmora {
namespace {

using enum AnalyticsType;
using testing::ElementsAre;
using Tilvane::RecordedEvents;

TEST(AnalyticsParamsTest, AddKeepsTheFirstValueAndSetReplacesItInPlace) {
  // The second "a" is ignored, and Set changes "b" without moving it. An empty text and a false
  // condition add nothing, but an empty value passed to Add stays and prints as null.
  AnalyticsParams params{{"a", 1}, {"b", "text"}, {"a", 2}};
  params.Set("b", true).Set("c", 2.5f).AddText("d", "").AddIf(false, {{"e", 1}}).Add("f", {});
  EXPECT_EQ(params.ToString(), "a=1 b=true c=2.5 f=null");
}

TEST(AnalyticsTypeTest, ParsesNamesListsAndNumbers) {
  // Names are case-sensitive, and one unknown name spoils the whole list. A number is read as a
  // bit mask, so "12" gives two types.
  const std::pair<std::string, std::optional<AnalyticsType>> cases[] = {
      {"Firebase", Firebase},
      {"All", Firebase | Appsflyer},
      {"Firebase, InHouse", Firebase | InHouse},
      {"12", Facebook | InHouse},
      {"firebase", {}},
      {"", {}},
      {"Firebase,Mail", {}},
      {"1x", {}}};
  for (const auto& [text, expected] : cases) EXPECT_EQ(ParseAnalyticsType(text), expected) << text;
  EXPECT_EQ(ToFriendlyString(InHouse | Firebase), "Firebase | InHouse");
}

TEST(AnalyticsEventFilterTest, BlocksAndUnblocksEachKindSeparately) {
  AnalyticsEventFilter filter;
  filter.AddFilter("b", All);
  filter.AddFilter("b", InHouse);
  filter.ClearFilters({"b", "unknown"}, Firebase);
  // All includes Firebase, which was just cleared. A combined type counts as blocked only if each
  // of its parts is, hence true here and false below.
  EXPECT_TRUE(filter.IsFilterSet("b", Appsflyer | InHouse));
  EXPECT_FALSE(filter.IsFilterSet("b", All));

  // Replaces the whole list for Appsflyer, so "b" becomes free there but stays blocked for
  // InHouse.
  filter.SetEventFiltersForAdapters({"a"}, Appsflyer);
  EXPECT_TRUE(filter.IsFilterSet("a", Appsflyer));
  EXPECT_FALSE(filter.IsFilterSet("b", Appsflyer));
  EXPECT_TRUE(filter.IsFilterSet("b", InHouse));
}

TEST(AnalyticsServiceTest, EventsReachTheMaskedElementsDespiteAFailingOne) {
  struct : RecordedEvents {
    void InternalSendEvent(const std::string&, const AnalyticsParams&) override {
      throw std::runtime_error("broken");
    }
  } broken;
  RecordedEvents firebase(Firebase), inHouse(InHouse);
  // The failing element stands first, so an escaping exception would keep events from the other
  // two.
  const Engine::All<IAnalyticsElement> elements({&broken, &firebase, &inHouse});
  AnalyticsEventFilter filter;
  filter.AddFilter("blocked", InHouse);
  AnalyticsService bus(elements, filter);
  std::vector<std::string> observed;
  const auto observing =
      bus.EventInvoked.Subscribe([&](const auto& event) { observed.push_back(event.name); });

  bus.SendEvent("game", {}, Appsflyer | InHouse);
  bus.SendEvent("blocked", {}, AllPossible);
  bus.SendEvent("facebook", {}, Facebook);

  EXPECT_THAT(firebase.Names(), ElementsAre("blocked"));
  EXPECT_THAT(inHouse.Names(), ElementsAre("game"));
  // Observers also hear of "facebook", which neither recording element receives.
  EXPECT_THAT(observed, ElementsAre("game", "blocked", "facebook"));
}

}  // namespace
}  // namespace Velmora
