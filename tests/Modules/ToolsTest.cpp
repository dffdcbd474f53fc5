/*
 * Checks small tools one by one: a gate with several blockers, a semaphore and a phase wait for
 * coroutines, lists, pools, versions, texts and numbers, and a timeout chosen by network quality.
 * The coroutine tests start their tasks in a TaskScope and write a letter or a number as each task
 * gets through, so the order of the log is the result. Time passes only when a test moves the
 * loop.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/Combine.h"
#include "Engine/Async/TaskScope.h"
#include "Modules/NetworkQuality/HttpServiceProvider.h"
#include "Modules/PlayerLoop/PlayerLoopPhaseAwaiter.h"
#include "Modules/Tools/AppVersion.h"
#include "Modules/Tools/AsyncSemaphore.h"
#include "Modules/Tools/BlockSystem.h"
#include "Modules/Tools/EnumExtensions.h"
#include "Modules/Tools/FloatExtensions.h"
#include "Modules/Tools/ListExtensions.h"
#include "Modules/Tools/Pools.h"
#include "Modules/Tools/StringExtensions.h"

namespace Velmora {
namespace {

using Engine::Task;
using testing::ElementsAre;

TEST(BlockSystemTest, OpensAndClosesWithItsSources) {
  const int a = 0, b = 0;
  // The gate starts with itself as its one allower, which is why Disallow(&gate) succeeds further
  // down.
  BlockSystem gate(true);
  std::string raised;
  const auto connection =
      gate.StateChanged.Subscribe([&](bool isAvailable) { raised += isAvailable ? '+' : '-'; });
  EXPECT_TRUE(gate.Block(&a));
  EXPECT_TRUE(gate.Block(&b));
  // A source counts once, so a repeated Block changes nothing and one Unblock is enough to take it
  // back.
  EXPECT_FALSE(gate.Block(&a));
  EXPECT_TRUE(gate.Unblock(&a));
  // One event so far: the second block found the gate closed, and with b still blocking, taking a
  // away did not open it.
  EXPECT_EQ(raised, "-");
  gate.ForceAllowOn();
  gate.ForceAllowOn();
  EXPECT_EQ(gate.ToString(),
            "BlockSystem(IsAvailable:true, AllowersNum:1, BlocksNum:1, IsForceAllowed:true)");
  // One call undoes both ForceAllowOn calls. The block by b is still there, so the gate closes
  // again.
  gate.ForceAllowOff();
  EXPECT_EQ(raised, "-+-");
  EXPECT_TRUE(gate.Unblock(&b));
  EXPECT_FALSE(gate.Unblock(&b));
  // No block is left, yet without an allower the gate is closed.
  EXPECT_TRUE(gate.Disallow(&gate));
  EXPECT_EQ(raised, "-+-+-");
  EXPECT_FALSE(gate.IsAvailable());
}

class AsyncSemaphoreTest : public testing::Test {
 protected:
  Task<> Use(char name, double seconds) {
    // The slot is a local of the coroutine, so it is freed when the task ends and also when it is
    // cancelled during the delay.
    const auto slot = co_await semaphore.Acquire();
    log += name;
    co_await loop.GameTime().Delay(seconds);
  }

  Engine::Loop loop;
  AsyncSemaphore semaphore{1};
  std::string log;
  // Declared last and so destroyed first: tasks still waiting are dropped while the semaphore and
  // the loop exist.
  Engine::TaskScope scope;
};

TEST_F(AsyncSemaphoreTest, LetsOneThroughAfterTheOther) {
  std::stop_source stop;
  Engine::TaskScope doomed;
  scope.Start(Use('a', 1));
  scope.Start(Engine::WithStop(stop.get_token(), Use('b', 1)));
  doomed.Start(Use('c', 1));
  scope.Start(Use('d', 1));
  // None of one slot is free, as a holds it, and b, c and d wait.
  EXPECT_THAT(semaphore.ToString(), testing::HasSubstr(": 0/1 (3)"));
  // Takes b out of the queue by its stop token, and the next line takes c out by cancelling its
  // scope. Neither may use up the slot when it is passed on.
  stop.request_stop();
  doomed.Cancel();
  // After one second a is done and d takes the slot, which it holds until the second one is over.
  // Hence the semaphore is still in use at 1.1.
  loop.Advance(1.1);
  EXPECT_EQ(log, "ad");
  EXPECT_FALSE(semaphore.IsEmpty());
  scope.Cancel();
  EXPECT_TRUE(semaphore.IsEmpty());
}

TEST_F(AsyncSemaphoreTest, ATokenFreesItsSlotOnce) {
  scope.Start([](AsyncSemaphore& semaphore) -> Task<> {
    auto slot = co_await semaphore.Acquire();
    slot.Dispose();
    // A second Dispose must free nothing, and neither must the end of the coroutine, where the
    // slot is destroyed.
    slot.Dispose();
    EXPECT_TRUE(semaphore.IsEmpty());
  }(semaphore));
  EXPECT_TRUE(semaphore.IsEmpty());
  EXPECT_THROW(AsyncSemaphore(0), std::out_of_range);
}

TEST(PlayerLoopPhaseAwaiterTest, WaitsForTheEndOfAPhase) {
  Engine::Loop loop;
  Engine::TaskScope scope;
  std::string log;
  // Kept in a variable, because the coroutines reach the log through this closure after they have
  // been suspended.
  const auto write = [&](Engine::Phase phase, char name) -> Task<> {
    co_await PlayerLoopPhaseAwaiter::Yield(phase);
    log += name;
  };
  scope.Start(write(Engine::Phase::Update, 'a'));
  EXPECT_EQ(log, "a");  // nobody has installed a loop

  const auto installed = PlayerLoopPhaseAwaiter::Install(loop);
  const auto update = loop.During(Engine::Phase::Update).Subscribe([&] {
    // Started while Update runs, c waits for its end. EarlyUpdate is already over in this frame,
    // so b goes through without waiting for the next one and is written before c.
    scope.Start(write(Engine::Phase::Update, 'c'));
    scope.Start(write(Engine::Phase::EarlyUpdate, 'b'));
  });
  loop.RunFrame(Engine::Loop::FrameTime);
  EXPECT_EQ(log, "abc");
}

TEST(ListExtensionsTest, DrawsAndShufflesWithinBounds) {
  Engine::Random random;
  random.Seed(1);
  const std::vector source{1, 2, 3, 4, 5, 6};
  EXPECT_THAT(GetRandomElements(source, 6, random), testing::UnorderedElementsAreArray(source));
  EXPECT_EQ(GetRandomElements(source, 0, random).size(), 0);
  EXPECT_THROW(GetRandomElements(source, 7, random), std::out_of_range);

  for (int i = 0; i < 20; ++i) {
    auto list = source;
    // Both bounds belong to the range: indexes 1 to 4 are shuffled, and the first and last of the
    // six elements stay.
    ShuffleRange(list, random, 1, 4);
    EXPECT_THAT(list, testing::UnorderedElementsAreArray(source));
    EXPECT_EQ(list.front(), 1);
    EXPECT_EQ(list.back(), 6);
    list = source;
    // The last argument of 0 leaves the list as it is, even though the range covers all of it.
    ShuffleRange(list, random, 0, 5, 0);
    EXPECT_EQ(list, source);
  }
  auto list = source;
  // The start after the end, a negative start, and an end of 6 where the last index is 5.
  for (const auto& [start, end] : {std::pair{3, 2}, {-1, 2}, {0, 6}}) {
    EXPECT_THROW(ShuffleRange(list, random, start, end), std::out_of_range);
  }
}

TEST(PoolsTest, BorrowedListsComeBackEmptyAndGrown) {
  {
    const auto list = ListPool<char>::Get();
    list->resize(100);
  }
  const auto list = ListPool<char>::Get();
  EXPECT_TRUE(list->empty());
  // The list returned at the end of the block comes back cleared but with its memory, which is
  // what the pool saves.
  EXPECT_GE(list->capacity(), 100);
  EXPECT_NE(list, ListPool<char>::Get());
  // The extra parentheses keep the macro from splitting its argument at the comma of the template.
  EXPECT_TRUE((DictionaryPool<std::string, int>::Get()->empty()));
}

TEST(AppVersionTest, IsReadAndCompared) {
  // Compared as numbers: as text, 1.10.0 would come before 1.9.9.
  EXPECT_GT(AppVersion::Parse("1.10.0"), AppVersion::Parse("1.9.9"));
  EXPECT_EQ(AppVersion::Parse("1.2.3").ToString(), "1.2.3");
  EXPECT_GE(AppVersion::Current(), (AppVersion{1, 0, 0}));
  for (const char* text :
       {"", "1.2", "1.2.3-beta", "1.2.3.", "1..3", ".1.2.3", "1.-2.3", " 1.2.3", "1.2.99999999999"}) {
    EXPECT_EQ(AppVersion::TryParse(text), std::nullopt) << text;
  }
  EXPECT_THAT([] { AppVersion::Parse("1.2"); },
              testing::ThrowsMessage<std::invalid_argument>(
                  "Invalid app version format: 1.2. Expected format: x.y.z. Provided value: 1.2"));
}

// The gap before Mythic shows that the neighbours are found among the declared values and not by
// adding 1.
enum class League { Wooden, Bronze, Mythic = 5 };

TEST(ExtensionsTest, SmallHelpers) {
  EXPECT_EQ(GetNext(League::Bronze), League::Mythic);
  EXPECT_EQ(GetNext(League::Mythic), League::Mythic);
  EXPECT_EQ(GetPrevious(League::Mythic), League::Bronze);
  EXPECT_EQ(GetPrevious(League::Wooden), League::Wooden);

  // The first letter takes two bytes in UTF-8, as does the last one of the next word, so both
  // helpers must work on characters and not on bytes.
  EXPECT_EQ(FirstCharToUpper("январь"), "Январь");
  EXPECT_THROW(FirstCharToUpper(""), std::invalid_argument);
  EXPECT_EQ(TrimLast("café"), "caf");
  EXPECT_EQ(SplitCamelCase("CoreGameState"), "Core Game State");
  EXPECT_EQ(CurrencyToText(999), "999");
  EXPECT_EQ(CurrencyToText(1000), "1 000");
  // Only the last three digits are set apart, so the millions get no space of their own.
  EXPECT_EQ(CurrencyToText(1234567), "1234 567");

  // The tolerance grows with the numbers: 0.5 is nothing beside a million, while 0.0015 is 1.5
  // percent of 0.1.
  EXPECT_TRUE(ApproximatelyEquals(1000000, 1000000.5f));
  EXPECT_FALSE(ApproximatelyEquals(0.1f, 0.1015f));
}

class FakeNetworkQuality : public INetworkQualityService {
 public:
  ConnectionType GetConnectionType() const override { return type; }
  Task<ConnectionQuality> GetConnectionQuality() override {
    ++measured;
    co_return quality;
  }
  ConnectionType type = ConnectionType::WiFi;
  ConnectionQuality quality = ConnectionQuality::Medium;
  int measured = 0;
};

TEST(HttpServiceProviderTest, MeasuresAgainWhenTheConnectionChanges) {
  FakeNetworkQuality network;
  HttpServiceProvider provider(network);
  std::vector<int> timeouts;
  Engine::TaskScope scope;
  const auto ask = [&]() -> Task<> { timeouts.push_back(co_await provider.GetRecommendedTimeout()); };
  scope.Start(ask());
  // The connection is the same, so the first measurement is used again and the count stays at 1.
  scope.Start(ask());
  EXPECT_EQ(network.measured, 1);
  // The new type makes the provider measure again, and the very low quality raises the timeout
  // from 10 to 20.
  network.type = ConnectionType::Mobile;
  network.quality = ConnectionQuality::VeryLow;
  scope.Start(ask());
  EXPECT_THAT(timeouts, ElementsAre(10, 10, 20));
}

}  // namespace
}  // namespace Velmora
