/*
 * Checks that a wide screen narrows an anchored span horizontally while its top edge stays.
 */
#include <gtest/gtest.h>

#include "Features/Puzzle/GameScreen/AnchorAspectScaler.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

TEST(AnchorAspectScalerTest, TheSpanShrinksAroundItsCenterOnAWideScreen) {
  Stage stage(R"(<Object view="AnchorAspectScaler" baseAnchorMin=".1 .2" baseAnchorMax=".9 .4"
                         scalingCoefficient=".5"/>)",
              {1440, 1920});
  stage.templates.AddView<AnchorAspectScaler>();
  const Engine::Placement& place = stage.Create().Place();
  // The center is 0.5, and the half width of 0.4 shrinks to 0.35, giving 0.15 and 0.85.
  EXPECT_FLOAT_EQ(place.anchorMin.x, 0.15f);
  EXPECT_FLOAT_EQ(place.anchorMax.x, 0.85f);
  EXPECT_EQ(place.anchorMax.y, 0.4f);
}

}  // namespace
}  // namespace Tilvane
