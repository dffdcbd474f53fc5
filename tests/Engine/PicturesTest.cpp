/*
 * Checks when pictures are decoded, shown and given back, and how an atlas packs them. The fixture
 * draws a stage at a quarter of its size; large pictures are decoded by workers, so a test draws
 * once to request one, plays frames until the scene reports a change, and draws again. Comparing
 * pixels, quads and atlas pages then tells what was on screen and what was kept.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

#include "Engine/Draw/SoftScreen.h"
#include "Engine/Widgets/Image.h"
#include "Support/Stage.h"

namespace Engine {
namespace {

using enum Scene::Decoding;

// A large picture on a screen that is drawn as a window draws it.
class PicturesTest : public testing::Test {
 protected:
  using Pixels = std::vector<std::uint32_t>;

  // The frame is reused, so its quads are cleared first. The pixels are returned as a copy, which
  // lets a test compare different moments.
  Pixels Draw(Scene::Decoding decoding = OnWorkers) {
    frame.quads.clear();
    stage.scene.Draw(frame, 0.25f, decoding);
    screen.Show(frame, TheAtlas());
    return screen.Pixels().pixels;
  }

  // Plays frames until a worker's result asks for a new one.
  bool WaitForChange() {
    // Workers need real time, hence the sleep: up to 2000 rounds of 10 ms, at least 20 seconds,
    // before giving up. The frames have length 0, so the loop's clocks are not moved along.
    for (int waited = 0; waited < 2000 && !stage.scene.HasChanged(); ++waited) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      stage.loop.RunFrame(0);
    }
    return stage.scene.HasChanged();
  }

  const Atlas& TheAtlas() { return stage.scene.Resources().atlas; }
  auto PagesInUse() {
    // A page that was given back stays in the list with an empty bitmap, so the length of the list
    // would not do.
    return std::ranges::count_if(TheAtlas().Pages(), [](auto& page) { return !page->bitmap.pixels.empty(); });
  }

  Stage stage{R"(<Image picture="gallery/MARCH2026" size="1008 448"/>)", {1080, 480}};
  Image& image = *stage.Create().Find<Image>();
  DrawList frame;
  SoftScreen screen{270, 120};
};

TEST_F(PicturesTest, ALargePictureAppearsWhenAWorkerHasDecodedItAndIsGivenBackOutOfSight) {
  const Pixels empty = Draw();
  EXPECT_THAT(frame.quads, testing::IsEmpty());
  ASSERT_TRUE(WaitForChange());
  const Pixels fromWorker = Draw();

  image.Object().SetActive(false);
  // Drawing without the picture is what gives its page back.
  EXPECT_TRUE(Draw() == empty);
  EXPECT_EQ(PagesInUse(), 0);

  image.Object().SetActive(true);
  // Requests the picture from a worker again, so that the next draw meets a request still under
  // way.
  Draw();
  EXPECT_TRUE(Draw(InFrame) == fromWorker) << "a shot does not wait for the worker";
  EXPECT_FALSE(fromWorker == empty);
}

TEST_F(PicturesTest, ThePictureOnScreenStaysUntilItsSuccessorIsDecoded) {
  const Pixels march = Draw(InFrame);
  // APRIL2026 is replaced before it has been waited for, and March must stay through both changes.
  for (const char* address : {"gallery/APRIL2026", "gallery/MAY2026"}) {
    image.SetAddress(address);
    EXPECT_TRUE(Draw() == march) << address;
  }
  ASSERT_TRUE(WaitForChange());
  const Pixels may = Draw();
  EXPECT_FALSE(may == march);
  EXPECT_EQ(PagesInUse(), 1);

  image.Object().SetSize({504, 224});
  Draw();
  ASSERT_EQ(frame.quads.size(), 1);
  // At a quarter of its size the old picture is 1008 / 4 = 252 pixels wide; the new one will be
  // 504 / 4 = 126.
  EXPECT_GT(frame.quads[0].source.Size().x, 250) << "the old size is stretched meanwhile";
  ASSERT_TRUE(WaitForChange());
  Draw();
  EXPECT_EQ(frame.quads.at(0).source.Size().x, 126);

  image.Object().SetActive(false);
  // This draw without the image matters: it is how the old picture leaves the screen, so it may no
  // longer stand in for its successor.
  Draw();
  image.SetAddress("gallery/MARCH2026");
  image.Object().SetActive(true);
  Draw();
  EXPECT_THAT(frame.quads, testing::IsEmpty()) << "a picture that had left the screen does not return";
}

TEST_F(PicturesTest, APictureStaysOnScreenWhenTheAtlasIsCleared) {
  const Pixels march = Draw(InFrame);
  const std::uint32_t generation = TheAtlas().Generation();
  // So large a bitmap makes the atlas begin a new generation. March must be on screen in the very
  // next draw, although that draw leaves decoding to workers.
  stage.scene.Resources().atlas.Add(Bitmap(4096, 4096));
  EXPECT_TRUE(Draw() == march);
  EXPECT_NE(TheAtlas().Generation(), generation);
}

TEST_F(PicturesTest, AFrameDecodesOnlyAFewSmallPicturesAndAllOfThemAreKept) {
  image.SetAddress("");
  constexpr std::size_t Count = 60;
  SceneObject& shelf = stage.scene.Root().AddChild("shelf");
  for (std::size_t i = 0; i < Count; ++i) {
    SceneObject& object = shelf.AddChild("cover");
    // The sizes run from 32 to 504, or 8 to 126 pixels on screen. They all differ, so one decoded
    // cover cannot serve two objects.
    object.SetSize(Vec2{8, 8} * static_cast<float>(i + 4));
    object.Add<Image>().SetAddress("covers/tom_sawyer");
  }
  stage.loop.RunFrame(0);
  Draw();
  EXPECT_THAT(frame.quads.size(), testing::AllOf(testing::Gt(0), testing::Lt(Count)));
  while (frame.quads.size() < Count) {
    ASSERT_TRUE(WaitForChange());
    Draw();
  }

  // Small pictures outlast a draw in which they are hidden: all 60 are back in the first draw
  // after it, unlike the large picture above.
  for (const bool isActive : {false, true}) {
    shelf.SetActive(isActive);
    Draw();
  }
  EXPECT_EQ(frame.quads.size(), Count);
}

TEST(AtlasTest, SpritesOfMixedSizesKeepTheirPixelsAndWasteLittleRoom) {
  Atlas atlas(512, 8);
  std::vector<Sprite> sprites;
  std::size_t needed = 0, taken = 0;
  for (int i = 1; i <= 900; ++i) {
    // Every twentieth bitmap is 62 wide and 60 to 69 high, the others 6 to 22 by 10 to 22. The
    // color is the number i, which tells later whose pixels are found.
    const Bitmap bitmap(i % 20 == 0 ? 62 : 6 + i % 17, i % 20 == 0 ? 60 + i / 100 : 10 + i % 13, i);
    sprites.push_back(atlas.Add(bitmap));
    // Counts a border of one pixel on each side: the first bitmap, 7 by 11, needs 9 * 13 = 117.
    needed += static_cast<std::size_t>((bitmap.width + 2) * (bitmap.height + 2));
  }
  for (std::uint32_t color = 1; const Sprite& sprite : sprites) {
    const Bitmap& page = atlas.Pages()[sprite.page]->bitmap;
    for (int y = -1; y <= sprite.height; ++y) {
      // Goes one pixel beyond the sprite on each side. Those must be 0, so that no neighbour's
      // color bleeds in.
      for (int x = -1; x <= sprite.width; ++x) {
        const bool isBorder = x < 0 || y < 0 || x == sprite.width || y == sprite.height;
        ASSERT_EQ(page.Row(sprite.y + y)[sprite.x + x], isBorder ? 0 : color);
      }
    }
    ++color;
  }
  for (const auto& page : atlas.Pages()) taken += page->bitmap.pixels.size();
  EXPECT_LT(taken, needed * 3 / 2);

  const std::uint32_t generation = atlas.Generation();
  atlas.Trim();
  // Below its limit the atlas is left as it is, and the sprites keep their places.
  EXPECT_EQ(atlas.Generation(), generation);
  atlas.Add(Bitmap(1400, 1400));
  atlas.Trim();
  EXPECT_NE(atlas.Generation(), generation) << "a page of its own counts towards the limit";
}

}  // namespace
}  // namespace Engine
