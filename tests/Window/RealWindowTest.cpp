// Plays the players' program in a real window, with the X server's mouse. A game without a window plays
// beside it, and tells where things lie and what the window should show.

#include <gmock/gmock.h>
#include <spawn.h>
#include <thread>

#include "Engine/Core/Files.h"
#include "Engine/Draw/Bitmap.h"
#include "Platform/Device.h"
#include "Support/FakePrograms.h"
#include "Support/LevelPlayer.h"
#include "Support/VirtualDisplay.h"

namespace Tilvane {
namespace {

using namespace std::chrono_literals;

constexpr int Width = 540, Height = 1170;
constexpr int Left = (VirtualDisplay::Side - Width) / 2, Top = (VirtualDisplay::Side - Height) / 2;
constexpr float Scale = Width / 1080.0f;

bool WaitUntil(const std::function<bool()>& condition, std::chrono::milliseconds limit) {
  const auto end = std::chrono::steady_clock::now() + limit;
  for (; std::chrono::steady_clock::now() < end; std::this_thread::sleep_for(50ms)) {
    if (condition()) return true;
  }
  return condition();
}

// Chooses the time zone in which it is noon, so that no new day begins in only one of the two games.
std::string MoveToNoon() {
  using namespace std::chrono;
  const auto now = floor<Velmora::Ticks>(system_clock::now());
  const auto hour = floor<hours>(now - floor<days>(now)).count();
  setenv("TZ", ("NOON" + std::to_string(hour - 12)).c_str(), 1);
  tzset();
  return ToText(Velmora::DateTime::FromUtc(now), "yyyy-MM-dd HH:mm");
}

// Clouds, confetti and tips differ from run to run, so most pixels have to agree, not all.
bool AreAlike(const Engine::Bitmap& one, const Engine::Bitmap& other) {
  int different = 0;
  for (std::size_t i = 0; i < one.pixels.size(); ++i)
    different += ((one.pixels[i] ^ other.pixels[i]) & 0xFFFFFF) != 0;
  return different < Width * Height / 4;
}

class RealWindowTest : public testing::Test {
 protected:
  RealWindowTest() {
    // Or else the desktop would later remind the developer of this game, and forget the reminders of others.
    for (const char* program : {"systemctl", "systemd-run"}) programs.Install(program);
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", SoundFile().c_str(), 1);
    const std::string size = Engine::Fill("{0}x{1}", Width, Height);
    const char* arguments[] = {TILVANE_PROGRAM, "--size", size.c_str(), "--data", data.path.c_str(), nullptr};
    if (posix_spawn(&game, TILVANE_PROGRAM, nullptr, nullptr, const_cast<char**>(arguments), environ) != 0)
      throw std::runtime_error("The game does not start.");

    // The twin has tapped the first tutorial away already, so it begins anew.
    twin.Quit();
    std::filesystem::remove_all(twin.DataFolder());
    twin.Launch();
  }
  ~RealWindowTest() override {
    if (game > 0) Close();
  }

  // SDL reports the signal as the closing of the window. Returns the exit status.
  int Close() {
    int status = -1;
    kill(game, SIGTERM);
    waitpid(std::exchange(game, 0), &status, 0);
    return status;
  }

  void Drag(Engine::Vec2 from, Engine::Vec2 to) {
    const auto move = [](Engine::Vec2 point) {
      return Engine::Fill(" mousemove {0} {1} sleep 0.05", Left + static_cast<int>(point.x * Scale),
                          Top + static_cast<int>(point.y * Scale));
    };
    const std::string command =
        "xdotool" + move(from) + " mousedown 1" + move(Mix(from, to, 0.5f)) + move(to) + " mouseup 1";
    ASSERT_EQ(std::system(command.c_str()), 0);
  }

  Record::UserData Saved() const {
    Record::UserData user;
    Velmora::FromJson(Engine::ReadFile(data.path / "user_data.sav").value_or(""), user);
    return user;
  }

  // Returns whether the save has changed; a drag during an animation does nothing.
  bool PlayMove(const std::function<Engine::Vec2(Coordinates)>& placeOf) {
    const auto level = Saved().defaultLevelData;
    const auto move = FindMove(BoardModel(level, {}, {}));
    if (!move) return false;
    const std::string before = Velmora::ToJson(level->tileData);
    Drag(placeOf(move->from), placeOf(move->to));
    return WaitUntil([&] { return Velmora::ToJson(Saved().defaultLevelData->tileData) != before; }, 1s);
  }

  Engine::Bitmap TwinsPicture() {
    const auto file = shots.path / "twin.png";
    twin.Shot(file);
    const std::string png = *Engine::ReadFile(file);
    return Engine::DecodePng(std::as_bytes(std::span(png)));
  }

  Engine::Bitmap WindowsPicture() const {
    const std::vector<std::uint32_t> screen = display.Pixels();
    Engine::Bitmap picture(Width, Height);
    for (int y = 0; y < Height; ++y)
      std::copy_n(&screen[(Top + y) * VirtualDisplay::Side + Left], Width, picture.Row(y));
    return picture;
  }

  void ExpectTwinsScreen() {
    twin.Wait(6);
    const Engine::Bitmap expected = TwinsPicture();
    ASSERT_TRUE(WaitUntil([&] { return AreAlike(WindowsPicture(), expected); }, 30s));
  }

  // Repeats the click while the screen stays: a transition may have blocked it, and a tutorial has pages.
  void Click(Engine::Vec2 place) {
    const Engine::Bitmap before = TwinsPicture();
    for (int clicks = 0; AreAlike(TwinsPicture(), before); ++clicks) {
      ASSERT_LT(clicks, 5);
      twin.TapAt(place);
      twin.Wait(1);
    }
    for (int clicks = 0; clicks == 0 || !WaitUntil([&] { return !AreAlike(WindowsPicture(), before); }, 1s);
         ++clicks) {
      ASSERT_LT(clicks, 30);
      Drag(place, place);
    }
  }

  // Closes popups and screens until the button can be reached.
  void Reach(const std::string& button) {
    SCOPED_TRACE("On the way to " + button);
    for (int popups = 0; popups < 10; ++popups) {
      ASSERT_NO_FATAL_FAILURE(ExpectTwinsScreen());
      const auto buttons = twin.Buttons();
      ASSERT_FALSE(buttons.empty());
      if (std::ranges::count(buttons, button, &Engine::SceneObject::Name) > 0) return;
      const auto close = std::ranges::find_if(
          buttons, [](auto* one) { return one->Name().contains("close") || one->Name().contains("back"); });
      ASSERT_NO_FATAL_FAILURE(
          Click((close != buttons.end() ? *close : buttons.back())->CanvasRect().Center()));
    }
    FAIL() << "The popups don't end.";
  }

  void ReachAndClick(const std::string& button) {
    ASSERT_NO_FATAL_FAILURE(Reach(button));
    Click(twin.Find(button)->CanvasRect().Center());
  }

  std::filesystem::path SoundFile() const { return shots.path / "sound"; }

  VirtualDisplay display;
  FakePrograms programs{FakePrograms::Others::Found};
  TemporaryFolder data, shots;
  LevelPlayer twin{
      1,
      {.date = MoveToNoon(),
       .isOnline = Velmora::Device().Reachability() != Velmora::NetworkReachability::NotReachable,
       .knowsDailyPuzzles = false,
       .hasStreakAndChestQuest = true,
       .width = Width,
       .height = Height,
       .hasSeasonalEvents = true}};
  pid_t game = 0;
};

TEST_F(RealWindowTest, ANewPlayerWinsALevelVisitsTheMenuAndBeginsTheNext) {
  const auto placeOf = [&](Coordinates place) { return twin.PlaceOf(place); };
  ASSERT_NO_FATAL_FAILURE(Reach("pause"));
  ASSERT_TRUE(WaitUntil([&] { return !PlayMove(placeOf) && Saved().levelIdInMap == 2; }, 90s));
  while (twin.User().LevelNum() == 1 && twin.PlayMove()) twin.Wait(2.5);

  ASSERT_NO_FATAL_FAILURE(ReachAndClick("main-menu"));
  ASSERT_NO_FATAL_FAILURE(ReachAndClick("play"));
  ASSERT_NO_FATAL_FAILURE(Reach("pause"));
  EXPECT_EQ(Saved().defaultLevelData->levelUniqId, twin.Level().levelUniqId);
  programs.ForgetCalls();
  EXPECT_EQ(Close(), 0);
  EXPECT_THAT(programs.Calls(), testing::HasSubstr("[--unit=tilvane-reminder-"));
  EXPECT_GT(std::filesystem::file_size(SoundFile()), 0) << "the game is silent";
}

}  // namespace
}  // namespace Tilvane
