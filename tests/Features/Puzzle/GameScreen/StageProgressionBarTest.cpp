/*
 * Drives a stage progression bar through its starting state and its completion animation. The
 * fixture builds the bar from a template on a stage of its own, and helpers read back what a
 * player would see: visible circles, colored numbers and the fill. The tests advance the loop by
 * hand, so they can look at the animation halfway.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Puzzle/GameScreen/StageProgressionBar.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;

class StageProgressionBarTest : public testing::Test {
 protected:
  StageProgressionBar& Create(const std::string& address) {
    // Replaces the former stage, which `bar` pointed into, so a reference returned earlier must
    // not be used after the next call.
    stage.emplace("<Use template=\"" + address + "\"/>");
    stage->templates.AddView<StageProgressionBar>();
    bar = stage->Create().Find<StageProgressionBar>();
    return *bar;
  }

  // "1 2 3", without the circles that can't be seen.
  std::vector<std::string> Circles() {
    std::vector<std::string> shown;
    for (const auto& circle : bar->Object().Get("circles").Children()) {
      if (circle->IsActive()) shown.push_back(circle->Get<Engine::Label>("text").Text());
    }
    return shown;
  }
  // "1 2 3" on the bar itself, with brackets around those that it has passed.
  std::string Numbers() {
    std::string shown;
    for (const auto& number : bar->Object().Get("numbers").Children()) {
      const auto& label = *number->Find<Engine::Label>();
      shown += label.GetColor() == Engine::Color::Hex(0xFFFFFF) ? "(" + label.Text() + ")" : label.Text();
    }
    return shown;
  }
  float Fill() { return bar->Object().Get<Engine::ProgressBar>("fill").Value(); }

  std::optional<Stage> stage;
  StageProgressionBar* bar = nullptr;
};

TEST_F(StageProgressionBarTest, EveryCircleHasAStageOfItsOwn) {
  const auto stagesFor = [this](const std::string& address, int left, int central, int right) {
    Create(address).Init(left, central, right);
    // Circles() skips inactive ones, so all are switched on to read the numbers of hidden circles
    // too.
    for (const auto& circle : bar->Object().Get("circles").Children()) circle->SetActive(true);
    return Circles();
  };
  // A circle shows its stage plus one, as 4, 5, 9 gives 5, 6, 10, unless numbers would clash or
  // fall below 1: 8, 9, 9 gives 8, 9, 10.
  EXPECT_THAT(stagesFor("StageProgressionBar", -1, 0, 2), ElementsAre("1", "2", "3"));
  EXPECT_THAT(stagesFor("StageProgressionBar", 4, 5, 9), ElementsAre("5", "6", "10"));
  EXPECT_THAT(stagesFor("StageProgressionBar", 8, 9, 9), ElementsAre("8", "9", "10"));
  EXPECT_THAT(stagesFor("StageProgressionShortBar", 1, -1, 1), ElementsAre("1", "2"));
}

TEST_F(StageProgressionBarTest, ACompletedStageIsTickedOffAndLeadsToTheNext) {
  Create("StageProgressionBar").Init(0, 1, 2);
  Engine::TaskScope work;
  work.Start(bar->AnimateCompletion(1, false, true, false));
  EXPECT_THAT(Circles(), ElementsAre("1", "2"));
  const float reached = Fill();
  work.Start(bar->AnimateCompletion(2, false, true, false));  // left out: the bar is busy
  // The third circle appears between 1.6 and 2.3 seconds after the start, and the bar stays busy
  // beyond that, but no longer than 2.8 seconds.
  stage->loop.Advance(1.6);
  EXPECT_GT(Fill(), reached);
  EXPECT_THAT(Circles(), ElementsAre("1", "2"));
  stage->loop.Advance(0.7);
  EXPECT_THAT(Circles(), ElementsAre("1", "2", "3"));
  EXPECT_TRUE(bar->IsBusy());
  stage->loop.Advance(0.5);
  EXPECT_FALSE(bar->IsBusy());
}

TEST_F(StageProgressionBarTest, TheBarIsFreeAgainAfterACancelledCompletion) {
  Create("StageProgressionBar").Init(0, 1, 2);
  Engine::TaskScope work;
  work.Start(bar->AnimateCompletion(0, false, true, false));
  work.Cancel();
  // This call would be left out, like the second one in the test above, if the cancelled animation
  // had kept the bar busy.
  work.Start(bar->AnimateCompletion(0, true, false, true));
  EXPECT_THAT(Circles(), ElementsAre("2"));
  EXPECT_EQ(Numbers(), "(1)23");
}

}  // namespace
}  // namespace Tilvane
