/*
 * Draws the same frame with the GPU screen and the software screen and compares the two pixel by
 * pixel, within a small tolerance. The fixture builds both screens on the first comparison and
 * keeps them for the rest of the test, so textures carry over from frame to frame as they do in a
 * running game. The tests feed it real boards and popups as well as small stages made for
 * clipping, large pictures and the release of textures. Some also look at single pixels, since two
 * equal pictures could both be wrong.
 */
#include <gtest/gtest.h>

#include "Engine/Draw/SoftScreen.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Window/GpuScreen.h"
#include "Support/LevelPlayer.h"
#include "Support/Stage.h"
#include "Support/VirtualDisplay.h"

namespace Tilvane {
namespace {

using Engine::Bitmap;

// The largest difference in red, green or blue.
int Difference(std::uint32_t a, std::uint32_t b) {
  // For 0x102030 and 0x10302F the channels differ by 1, 16 and 0, which gives 16. The top byte,
  // alpha, is left out.
  int most = 0;
  for (const int shift : {0, 8, 16}) {
    most = std::max(most, std::abs(static_cast<int>(a >> shift & 255) - static_cast<int>(b >> shift & 255)));
  }
  return most;
}

// Draws with OpenGL, as for a player with a graphics chip, and compares with SoftScreen.
class ScreensTest : public testing::Test {
 protected:
  ScreensTest() { SDL_InitSubSystem(SDL_INIT_VIDEO); }
  ~ScreensTest() override {
    // The window and its renderer must go before SDL_Quit, but members are destroyed only after
    // this body, hence the explicit reset.
    _screens.reset();
    SDL_Quit();
  }

  // Returns the picture of the graphics chip. Later calls draw the next frames on the same screens.
  Bitmap ExpectTheSamePicture(Engine::Scene& scene, int width = 540, int height = 1170) {
    Engine::DrawList frame;
    scene.Draw(frame, Engine::CanvasFit(width, height).pixelScale);
    // The first call fixes the size, so later calls in a test have to pass the same width and
    // height.
    if (!_screens) _screens.emplace(width, height);
    auto& [window, gpu, soft] = *_screens;
    soft.Show(frame, scene.Resources().atlas);
    gpu.Draw(frame, scene.Resources().atlas);
    Bitmap picture(width, height);
    // Four bytes a pixel make the row length width * 4. The format puts red, green and blue where
    // Difference expects them.
    EXPECT_EQ(SDL_RenderReadPixels(SDL_GetRenderer(window.get()), nullptr, SDL_PIXELFORMAT_ARGB8888,
                                   picture.pixels.data(), width * 4),
              0);

    // The screens round differently, and a pixel on the edge of a turned quad may fall to either side.
    constexpr int Rounding = 6, EdgePixels = 100;
    int different = 0;
    for (std::size_t i = 0; i < picture.pixels.size(); ++i) {
      // Adds 1 for a pixel with a channel that is off by more than 6, however far off it is.
      different += Difference(picture.pixels[i], soft.Pixels().pixels[i]) > Rounding;
    }
    EXPECT_LE(different, EdgePixels);
    return picture;
  }

  // Needs an earlier comparison in the same test, since that is what creates the screens.
  std::size_t TextureCount() const { return _screens->gpu.TextureCount(); }

 private:
  struct Screens {
    Screens(int width, int height)
        : window(SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL), SDL_DestroyWindow),
          gpu(window.get()),
          soft(width, height) {}

    // Comes first because the GPU screen is built on this window and must be destroyed before it.
    std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window;
    Engine::GpuScreen gpu;
    Engine::SoftScreen soft;
  };

  // A member, so it exists before the constructor's body starts SDL's video.
  VirtualDisplay _display;
  std::optional<Screens> _screens;
};

TEST_F(ScreensTest, DrawABoardAlike) {
  LevelPlayer player(20);
  ExpectTheSamePicture(player.TheGame().Scene());
  while (player.Level().CompletedTotalCategoryCount() == 0) ASSERT_TRUE(player.PlayMove());
  player.Wait(4);
  ExpectTheSamePicture(player.TheGame().Scene());
}

TEST_F(ScreensTest, DrawAPopupAlike) {
  Player player;
  player.Wait(2);
  ASSERT_TRUE(player.Find("TutorialFirstScreen"));
  ExpectTheSamePicture(player.TheGame().Scene());
}

TEST_F(ScreensTest, DrawAClippedListAlike) {
  std::string rows;
  for (int row = 0; row < 9; ++row) {
    rows +=
        R"(<Plate style="honey" size="700 170"><Text style="text-button" fill="both" text="Row"/></Plate>)";
  }
  Stage stage(R"(<Object fill="both">
    <Scroll size="600 800"><Column anchor="top" size="700 0" fit="height" spacing="20">)" +
              rows + R"(</Column></Scroll>
    <Plate name="after" face="#FFFFFF" anchor="bottom" size="1080 100"/>
  </Object>)");
  stage.Create();
  // Moves the content up by 270 units, so rows would show above the list if it were not clipped.
  stage.Drag({540, 1400}, {540, 1130});
  const Bitmap picture = ExpectTheSamePicture(stage.scene);
  const auto isBlack = [&](int y) { return Difference(picture.Row(y)[270], 0) == 0; };
  // At half scale the 800 units of the list are 400 pixels around the middle at 585, so it begins
  // at 385.
  for (int y = 0; y < 385; ++y) ASSERT_TRUE(isBlack(y)) << "above the list, at " << y;
  EXPECT_FALSE(isBlack(585) && isBlack(605));
  // The plate comes after the list in the layout and lies outside it; it is missing here if the
  // clipping is not lifted.
  EXPECT_FALSE(isBlack(1160));
}

TEST_F(ScreensTest, DrawAPictureWiderThanAPageOfTheAtlas) {
  Stage stage(R"(<Image picture="art/hills" fill="both" stretched="yes"/>)",
              Engine::CanvasFit(1280, 720).size);
  stage.Create();
  const Bitmap picture = ExpectTheSamePicture(stage.scene, 1280, 720);
  // Looks near both ends, as a picture cut off at the width of a page would leave the right one
  // dark.
  for (const int x : {5, 1275}) EXPECT_GT(Difference(picture.Row(710)[x], 0), 100) << x;
}

// The third picture takes the atlas page of the first, whose texture must be replaced.
TEST_F(ScreensTest, DrawLargePicturesThatReplaceEachOtherAlike) {
  Stage stage(R"(<Image size="1008 448"/>)");
  auto& image = *stage.Create().Find<Engine::Image>();
  image.SetFill(0.75f);
  std::vector<Bitmap> shown;
  for (const char* address :
       {"gallery/MARCH2026", "gallery/APRIL2026", "gallery/MAY2026", "gallery/MARCH2026"}) {
    image.SetAddress(address);
    shown.push_back(ExpectTheSamePicture(stage.scene));
  }
  // May must not appear with March's old texture, and March must come back exactly as it was.
  EXPECT_FALSE(shown[2].pixels == shown[0].pixels);
  EXPECT_TRUE(shown[3].pixels == shown[0].pixels);
}

TEST_F(ScreensTest, ALargePictureGivesItsTextureBack) {
  Stage stage(R"(<Image picture="gallery/MARCH2026" size="1080 480"/>)");
  auto& image = *stage.Create().Find<Engine::Image>();
  ExpectTheSamePicture(stage.scene);
  const std::size_t textures = TextureCount();
  image.SetAddress("");
  // The count is compared after another frame, so that the GPU screen has drawn without the
  // picture.
  ExpectTheSamePicture(stage.scene);
  EXPECT_EQ(TextureCount(), textures - 1);
}

}  // namespace
}  // namespace Tilvane
