/*
 * Checks that one reference to a switchable service reaches the real or the null purse according
 * to a setting read anew at each call. The container is built once, and the setting is changed
 * behind it.
 */
#include <gtest/gtest.h>

#include "Modules/Di/Switchable.h"

namespace Velmora {
namespace {

struct IPurse {
  virtual ~IPurse() = default;
  virtual int Add(int coins) = 0;
};
struct Purse : IPurse {
  int Add(int coins) override { return balance += coins; }
  int balance = 0;
};
struct PurseNull : IPurse {
  int Add(int) override { return 0; }
};
struct Settings {
  bool hasCoins = false;
};
struct PurseSwitch {
  // A reference, so a change made after Build is seen.
  const Settings& settings;
  bool IsEnabled() const { return settings.hasCoins; }
};

TEST(SwitchableTest, EachCallFollowsTheSwitchAndTheRealServiceKeepsItsState) {
  Settings settings;
  ContainerBuilder builder;
  builder.Instance(settings);
  builder.Single<Purse>();
  BindSwitchable<IPurse, Purse, PurseNull, PurseSwitch>(builder);
  const auto container = builder.Build();
  const auto& purse = container->Get<Switchable<IPurse>>();
  // The null purse answers 0 and adds nothing, while the real one keeps its coins when switched
  // off: 5, then 5 + 5 = 10.
  for (const auto& [isOn, balance] : {std::pair{false, 0}, {true, 5}, {false, 0}, {true, 10}}) {
    settings.hasCoins = isOn;
    EXPECT_EQ(purse->Add(5), balance);
  }
}

}  // namespace
}  // namespace Velmora
