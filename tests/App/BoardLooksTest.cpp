/*
 * Plays a level with an extra category to its end and judges the tiles by the lip of their plates.
 * The lip has to be there in the extra phase, also after a relaunch, and gone once the confetti
 * flies.
 */
#include "Engine/Widgets/Particles.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

// Tiles with a lip look as if they can be dragged.
int CountSlabs(const Player& player) {
  const auto isSlab = [](const auto& tile) {
    return tile->template Get<Engine::Plate>("face").GetLook().lipHeight > 0;
  };
  return static_cast<int>(std::ranges::count_if(player.Find("tiles")->Children(), isSlab));
}

TEST(BoardLooksTest, TilesLookMovableInTheExtraPhaseAndTheConfettiEndsBeforeTheScreenGoes) {
  LevelPlayer player;
  // Takes the first level that has an extra category; the search has no upper bound, so the
  // content must contain one.
  int level = 1;
  while (!player.Get<DefaultLevelsContentSyncer>().GetLevelData(level).IsHasExtraCategory()) ++level;
  player.User().UpdateLevelId(level);
  player.Launch();
  player.Wait(2);
  while (!player.Board().IsExtraCategoryStarted()) {
    ASSERT_TRUE(player.PlayMove());
    player.Wait(1.5);
  }
  player.Wait(3);
  EXPECT_EQ(CountSlabs(player), 24);
  player.Launch();
  player.Wait(2);
  EXPECT_EQ(CountSlabs(player), 24);

  while (player.User().LevelNum() == level) {
    ASSERT_TRUE(player.PlayMove());
    player.Wait(0.7);
  }
  // A weak pointer, so the test does not keep the object alive itself.
  const auto confetti = player.TheGame().Scene().Root().Get("confetti").Weak();
  const auto isFlying = [&] {
    return !confetti.expired() && confetti.lock()->Find<Engine::Particles>()->IsPlaying();
  };
  ASSERT_TRUE(player.WaitUntil(isFlying));
  EXPECT_EQ(CountSlabs(player), 0);
  player.WaitUntil([&] { return !isFlying(); });
  // isFlying also turns false when the object is destroyed, so this check tells a finished effect
  // from a vanished screen.
  EXPECT_FALSE(confetti.expired());
}

}  // namespace
}  // namespace Tilvane
