/*
 * Launches the game repeatedly over one folder to check the order in which its parts start and
 * end. Saved records must be loaded before features initialize, reading one earlier must throw,
 * and states and screens must be gone before the services. The fixture keeps the folder while
 * Launch replaces the game, so a record changed in one launch is what the next one reads.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "App/Game.h"
#include "Engine/Core/Console.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Shell/Menu/MainMenuState.h"
#include "Modules/StartUp/BootstrapInitialize.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {
namespace {

class LifetimeTest : public testing::Test {
 protected:
  void Launch(ExtraInstaller install = {}) {
    // The earlier game is destroyed before the next one opens the same folder.
    game.reset();
    game.emplace(Folders{ShippedAssets(), folder.path.string()}, Engine::CanvasFit(540, 1170),
                 std::move(install));
    game->Start();
    game->Loop().Advance(0.3);
  }

  // Declared before the game and therefore destroyed after it, so the folder outlives the game
  // that uses it.
  TemporaryFolder folder;
  std::optional<Game> game;
};

// Notes the level at the moment start-up initializes it. If the record weren't loaded by then,
// LevelNum would throw instead.
struct LevelReader : Velmora::IBootstrapInitialize {
  explicit LevelReader(UserDataProvider& users) : user(users) {}
  Engine::Task<> Initialize() override {
    level = user.LevelNum();
    co_return;
  }
  UserDataProvider& user;
  int level = 0;
};

TEST_F(LifetimeTest, FeaturesStartWithTheSavedRecordInEitherOrderOfInstallers) {
  Launch();
  game->Services().Get<UserDataProvider>().UpdateLevelId(12);
  std::vector<std::string> errors;
  const auto console = Engine::Console::Written().Subscribe([&](const Engine::ConsoleLine& line) {
    if (line.level >= Engine::ConsoleLevel::Error) errors.push_back(line.text);
  });
  for (const bool isReversed : {false, true}) {
    Launch([=](Engine::ContainerBuilder& builder) {
      // Registered under its own type, so that the test can get it, and under the interface
      // through which start-up finds it.
      builder.Single<LevelReader>().As<LevelReader, Velmora::IBootstrapInitialize>();
      if (isReversed) builder.Reverse();
    });
    EXPECT_EQ(game->Services().Get<LevelReader>().level, 12);
    EXPECT_FALSE(game->Scene().Root().FindBelow("MainContainer")->Children().empty());
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(LifetimeTest, ReadingARecordBeforeItIsLoadedThrows) {
  Launch([](Engine::ContainerBuilder& builder) {
    // This callback runs when the container is built, which is before the records are loaded.
    builder.OnBuilt([](Engine::Container& services) {
      EXPECT_THAT([&] { services.Get<UserDataProvider>().LevelNum(); },
                  testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("user_data")));
      EXPECT_THROW(services.Get<UserDataProvider>().LevelData(), std::logic_error);
      EXPECT_THROW(services.Get<DeviceDataProvider>().DeviceData(), std::logic_error);
    });
  });
}

// Appends its letter to a text when it is destroyed.
template <char Letter>
struct Witness : Engine::Component {
  explicit Witness(std::string& destroyed) : order(destroyed) {}
  ~Witness() override { order += Letter; }
  std::string& order;
};

// It is at namespace scope because WatchedMenuState inherits its constructors, which leaves its
// witness no parameter to take the text from.
std::string order;  // of destruction

struct WatchedMenuState : MainMenuState {
  using MainMenuState::MainMenuState;
  Witness<'M'> witness{order};
};

TEST_F(LifetimeTest, StatesAndScreensAreDestroyedBeforeServices) {
  Launch();
  game->Services().Get<UserDataProvider>().UpdateLevelId(2);  // the next launch opens the menu
  order.clear();
  Launch([&](Engine::ContainerBuilder& builder) {
    // Registers the text itself, which the constructor of the service witness asks for.
    builder.Instance(order);
    builder.Single<Witness<'S'>>();
    builder.Replace<MainMenuState, WatchedMenuState>();
  });
  game->Loop().Advance(2);
  game->Services().Get<Witness<'S'>>();  // a service that is made after the state
  Engine::SceneObject& screen = *game->Scene().Root().FindBelow("MainContainer")->Children().front();
  screen.Add<Witness<'V'>>(order);
  // No frame runs between this and the reset, so the loop still holds the witness when the game
  // ends.
  game->Loop().Retire(std::make_shared<Witness<'R'>>(order));
  game.reset();
  // The service goes last although it was made after the menu state, so plain reverse order of
  // creation would not give this result.
  EXPECT_EQ(order, "MRVS");
}

}  // namespace
}  // namespace Tilvane
