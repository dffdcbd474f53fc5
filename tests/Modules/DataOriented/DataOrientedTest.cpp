/*
 * Checks containers that address entries by stable handles, and a queue that separates writing
 * from reading. A StableArray holds the states, and flag sets list the handles that are in one
 * state. The collector keeps one such set per watched state and moves handles between them as
 * states change.
 */
#include <gmock/gmock.h>

#include "Modules/DataOriented/AssociatedFlags.h"
#include "Modules/DataOriented/SwapEventQueue.h"
#include "Support/ConsoleLines.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

enum class Phase { Created, Open, Closed };

std::vector<int> Indices(const AssociatedFlagArray<Phase>& set) {
  std::vector<int> indices;
  for (const auto handle : set) indices.push_back(handle.Index);
  return indices;
}

TEST(DataOrientedTest, GrowthIsLoggedAndKeepsHandles) {
  ConsoleLines console;
  // Room for one entry, so the second makes the table grow, and then the set on its own. The first
  // handle must stay valid through both.
  StableArray<Phase> table(1);
  AssociatedFlagArray set(table);
  const auto first = table.Add(Phase::Open);
  set.Set(first);
  EXPECT_EQ(console.Take(), "");

  const auto second = table.Add(Phase::Closed);
  EXPECT_THAT(console.Take(), HasSubstr("must be expanded at least to 2"));
  set.Set(second);
  EXPECT_THAT(console.Take(), HasSubstr("_sparseArray must be expanded"));
  EXPECT_EQ(table[first], Phase::Open);
  EXPECT_THAT(Indices(set), ElementsAre(0, 1));
}

TEST(DataOrientedTest, CollectorListsFollowTheStates) {
  StableArray<Phase> table(4);
  // Created is not watched: entries in that state are in no list, and asking for its list throws.
  AssociatedFlagCollector collector({Phase::Open, Phase::Closed}, table);
  const auto set = [&](std::uint16_t index, Phase phase) {
    collector.SetState({index}, table[index], phase);
  };
  for (int count = 0; count < 4; ++count) set(table.Add(Phase::Created).Index, Phase::Open);

  set(1, Phase::Closed);
  set(0, Phase::Open);
  // Removal puts the last handle into the gap, so 0 1 2 3 without 1 becomes 0 3 2. Setting 0 to
  // Open again adds no duplicate.
  EXPECT_THAT(Indices(collector.GetArray(Phase::Open)), ElementsAre(0, 3, 2));
  set(2, Phase::Closed);
  set(3, Phase::Created);
  EXPECT_THAT(Indices(collector.GetArray(Phase::Open)), ElementsAre(0));
  EXPECT_THAT(Indices(collector.GetArray(Phase::Closed)), ElementsAre(1, 2));
  EXPECT_THROW(collector.GetArray(Phase::Created), std::out_of_range);
}

TEST(DataOrientedTest, EventsAreReadInTheNextTickOnly) {
  SwapEventQueue<Phase, int> queue;
  const auto payloads = [&] {
    std::vector<int> read;
    for (const auto& event : queue) read.push_back(event.Payload);
    return read;
  };
  queue.Add(Phase::Open, 1);
  queue.Add(Phase::Open, 2);
  EXPECT_THAT(payloads(), IsEmpty());
  // The swap makes the added events readable and drops those read before. It returns whether there
  // is anything to read, so the third one, with nothing added since, gives false.
  EXPECT_TRUE(queue.CleanSwap());
  queue.Add(Phase::Open, 3);
  EXPECT_THAT(payloads(), ElementsAre(1, 2));
  EXPECT_TRUE(queue.CleanSwap());
  EXPECT_THAT(payloads(), ElementsAre(3));
  EXPECT_FALSE(queue.CleanSwap());
}

}  // namespace
}  // namespace Velmora
