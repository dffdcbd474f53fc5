/*
 * Checks how long loaded assets and scenes live. Each load names a memory context as its owner,
 * and the asset may go once all its owners are released. The fixture builds the real loader from
 * its installers, Coin counts its own copies, and the console log is collected to check the
 * messages of failed loads. Releasing takes effect with a delay, so the tests advance the loop by
 * six seconds before they look.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Console.h"
#include "Modules/Assets/AssetsLoaderMaster.h"
#include "Support/ShippedAssets.h"
#include "Support/Stage.h"

namespace Velmora {
namespace {

struct Coin : Engine::Asset {
  Coin() { ++alive; }
  ~Coin() override { --alive; }

  static std::unique_ptr<Coin> Load(const Engine::AssetSource&, const std::string& address) {
    // Thrown before the load is counted, so loads holds successful loads only.
    if (address == "missing") throw std::runtime_error("no such coin");
    ++loads;
    return std::make_unique<Coin>();
  }

  static inline int alive, loads;
};

class AssetsLoaderTest : public testing::Test {
 protected:
  AssetsLoaderTest() {
    // The counters are static and outlive a test, so each one has to start them from zero.
    Coin::alive = Coin::loads = 0;
    Engine::ContainerBuilder builder;
    builder.Instance(stage.loop);
    builder.Instance(stage.scene);
    builder.Instance(stage.templates);
    builder.Instance(catalog);
    GlobalLoggerInstaller logging;
    logging.settings.isLogging = true;
    logging.Install(builder);
    MemoryContextInstaller::Install(builder);
    AssetsLoaderServiceInstaller::Install(builder);
    services = builder.Build();
  }

  MemoryContextSource NewContext() {
    return services->Get<IMemoryContextRoot>().MemoryContext().CreateChildContextSource();
  }

  template <class T>
  T* Load(AssetReference reference, MemoryContext context) {
    T* asset = nullptr;
    // The lambda captures nothing and takes all it needs as parameters, which are kept in the
    // coroutine's frame. A capture would die with the lambda if the coroutine were suspended.
    scope.Start([](IAssetsLoaderService& loader, AssetReference wanted, MemoryContext owner,
                   T*& loaded) -> Engine::Task<> {
      // Writes to a local of Load, so the loading must finish before Start returns. The pointer
      // stays null if it fails, and it does not own the asset.
      if (const auto result = co_await loader.LoadAssetAsync<T>(wanted, owner)) loaded = &result.Asset();
    }(services->Get<IAssetsLoaderService>(), std::move(reference), std::move(context), asset));
    return asset;
  }

  Stage stage{"<Object/>"};
  Engine::Catalog catalog{ShippedAssets()};
  std::unique_ptr<Engine::Container> services;
  std::string log;
  // Declared after log, so listening stops before the text it appends to is destroyed.
  Engine::Connection listening = Engine::Console::Written().Subscribe(
      [this](const Engine::ConsoleLine& line) { log += line.text + "\n"; });
  Engine::TaskScope scope;
};

TEST_F(AssetsLoaderTest, OneCopyServesEveryContextUntilTheLastIsGone) {
  const AddressAssetReference coin("coin");
  MemoryContextSource first = NewContext(), second = NewContext();
  Coin* const loaded = Load<Coin>(coin, first);
  ASSERT_TRUE(loaded);
  EXPECT_EQ(Load<Coin>(coin, second), loaded);
  first.Release();
  stage.loop.Advance(6);
  // The second context still holds the coin. Only its release brings the count to zero, and the
  // next load is then a real one, which makes two in all.
  EXPECT_EQ(Coin::alive, 1);
  second.Release();
  stage.loop.Advance(6);
  EXPECT_EQ(Coin::alive, 0);
  EXPECT_TRUE(Load<Coin>(coin, NewContext()));
  EXPECT_EQ(Coin::loads, 2);
}

TEST_F(AssetsLoaderTest, WhatCannotBeLoadedIsLoggedAndNoError) {
  const MemoryContextSource context = NewContext();
  EXPECT_FALSE(Load<Coin>(AddressAssetReference("missing"), context));
  EXPECT_THAT(log, testing::HasSubstr("Error occurred during loading asset at address missing."));

  EXPECT_TRUE(Load<Coin>(AddressAssetReference("coin"), context));
  // The address is valid and its coin already loaded, but asking for another type yields nothing
  // and a message, not a wrong cast.
  EXPECT_FALSE(Load<Engine::TextAsset>(AddressAssetReference("coin"), context));
  EXPECT_THAT(log, testing::HasSubstr("Asset at address coin is not a TextAsset"));
}

TEST_F(AssetsLoaderTest, NothingStaysForAContextThatIsGone) {
  MemoryContextSource source = NewContext();
  // A context can be copied from its source and outlive it. Loading for such a copy is refused and
  // must not leave a coin behind.
  const MemoryContext gone = source;
  source.Release();
  stage.loop.Advance(6);
  EXPECT_FALSE(Load<Coin>(AddressAssetReference("coin"), gone));
  EXPECT_THAT(log, testing::HasSubstr("MemoryContextSource was already released"));
  EXPECT_EQ(Coin::alive, 0);
}

TEST_F(AssetsLoaderTest, BuiltInResourcesStay) {
  // The context is a temporary that ends with this line. A coin loaded by address would be gone
  // six seconds later, but one from the resources stays.
  EXPECT_TRUE(Load<Coin>(ResourcesAssetReference("coin"), NewContext()));
  stage.loop.Advance(6);
  EXPECT_EQ(Coin::alive, 1);
}

TEST_F(AssetsLoaderTest, ASceneGoesWithItsContext) {
  MemoryContextSource context = NewContext();
  scope.Start([](IAssetsLoaderService& loader, MemoryContext owner) -> Engine::Task<> {
    // EXPECT and not ASSERT, since ASSERT uses a plain return, which a coroutine does not allow.
    EXPECT_TRUE(
        co_await loader.LoadSceneAsync(AddressAssetReference("Test"), LoadSceneMode::Additive, owner));
  }(services->Get<IAssetsLoaderService>(), context));
  EXPECT_EQ(stage.scene.Root().Children().size(), 1);
  context.Release();
  stage.loop.Advance(6);
  EXPECT_TRUE(stage.scene.Root().Children().empty());
}

}  // namespace
}  // namespace Velmora
