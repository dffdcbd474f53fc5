/*
 * Writes words of different lengths and scripts into a label 146 wide and checks how they are
 * wrapped and how far they shrink. WriteTileWord settles the text and the font size, and the
 * label's own layout and style are then measured.
 */
#include <gtest/gtest.h>

#include "Features/Puzzle/Board/TileWord.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

TEST(TileWordTest, LongWordsStayReadable) {
  Stage stage(R"(<Text size="146 200" weight="800"/>)");
  // The Japanese words take their glyphs from this fallback, so it has to be set before they are
  // measured.
  stage.scene.Resources().fonts.SetFallbacks(800, {Engine::Catalog(ShippedAssets()).PathOf("fonts/ja-800")});
  auto& label = *stage.Create().Find<Engine::Label>();
  struct Case {
    const char* word;
    std::size_t lines;
    float smallest, largest;
  };
  // A soft hyphen (U+00AD) permits a break: "Glockenspiel" has one and fills two lines at 32 or
  // more, while "Thunderstorm" has none and shrinks to between 22 and 26. A space need not break:
  // "Bay leaf" stays on one line.
  for (const auto& [word, lines, smallest, largest] : {Case{"Oak", 1, 36, 36},
                                                       {"Pineapple", 1, 32, 34},
                                                       {"Straw\u00ADberry", 2, 32, 34},
                                                       {"Teddy bear", 2, 32, 34},
                                                       {"High heel", 2, 32, 34},
                                                       {"Bay leaf", 1, 34, 36},
                                                       {"Thunderstorm", 1, 22, 26},
                                                       {"Glocken\u00ADspiel", 2, 32, 34},
                                                       {"Auflauf\u00ADform", 2, 32, 34},
                                                       {"T-shirt", 1, 34, 36},
                                                       {"Лягушка-бык", 2, 28, 34},
                                                       {"チョコレート", 1, 28, 32},
                                                       {"アイスクリーム", 2, 28, 34},
                                                       {"ティラノサウルス", 2, 28, 34}}) {
    WriteTileWord(label, word);
    EXPECT_EQ(label.Layout().lines.size(), lines) << word;
    EXPECT_LE(label.Layout().size.x, 146.1f) << word;
    EXPECT_GE(label.Style().size, smallest) << word;
    EXPECT_LE(label.Style().size, largest) << word;
  }
}

}  // namespace
}  // namespace Tilvane
