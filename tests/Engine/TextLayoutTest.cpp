/*
 * Checks that wrapping moves more than a tiny last word to the second line, but respects a break
 * set by hand.
 */
#include <gtest/gtest.h>

#include "Engine/Text/TextLayout.h"
#include "Support/Stage.h"

namespace Engine {
namespace {

TEST(TextLayoutTest, AWrappedTextDoesNotEndInAStub) {
  Stage stage("<Object/>");
  const auto layOut = [&](const char* text, float maxWidth) {
    return LayOutText(stage.scene.Resources().fonts, text, {}, maxWidth);
  };
  // Measured without a limit, plus 1 to spare: everything but the final "it." fits on one line.
  const float width = layOut("Pick a tile and win its level to see", 0).size.x + 1;

  const TextLayout wrapped = layOut("Pick a tile and win its level to see it.", width);
  ASSERT_EQ(wrapped.lines.size(), 2);
  EXPECT_GT(wrapped.lines[1].width, wrapped.lines[0].width / 3);

  const TextLayout brokenByHand = layOut("Pick a tile and win its level to see\nit.", width);
  ASSERT_EQ(brokenByHand.lines.size(), 2);
  EXPECT_FLOAT_EQ(brokenByHand.size.x, width - 1);
}

}  // namespace
}  // namespace Engine
