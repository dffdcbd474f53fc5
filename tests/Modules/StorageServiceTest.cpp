/*
 * Checks that a storage service passes each request on to the place whose StorageType was asked
 * for. The two places in memory both call themselves NativeStorage, so a request for Preferences
 * finds none: a save gives false and a load gives nullopt. A blank key is refused even where a
 * place exists.
 */
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Modules/Storage/StorageService.h"

namespace Velmora {
namespace {

struct MemoryPlace : Spi::IStorage {
  Velmora::StorageType StorageType() const override { return Velmora::StorageType::NativeStorage; }
  Engine::Task<bool> TrySave(std::string key, std::string data) override {
    texts[key] = data;
    co_return true;
  }
  Engine::Task<std::optional<std::string>> TryLoad(std::string key) override {
    co_return texts.contains(key) ? std::optional(texts[key]) : std::nullopt;
  }
  Engine::Task<bool> TryDelete(std::string key) override { co_return texts.erase(key) > 0; }
  std::map<std::string, std::string> texts;
};

TEST(StorageServiceTest, KeepsValuesWhereThereIsAPlace) {
  MemoryPlace first, second;
  const Engine::All<Spi::IStorage> places({&first, &second});
  StorageService storage(places);
  Engine::TaskScope scope;
  // The coroutine gets the service as a parameter, because this closure is a temporary and
  // captures would be gone after a suspension. Nothing here waits for a loop, so the scope must be
  // idle right after Start.
  scope.Start([](StorageService& service) -> Engine::Task<> {
    const std::string token = "token", key = "InstallationTokenKey";
    EXPECT_FALSE(co_await service.TrySave(key, token, StorageType::Preferences));
    EXPECT_FALSE(co_await service.TrySave("   ", token, StorageType::NativeStorage));
    EXPECT_TRUE(co_await service.TrySave(key, token, StorageType::NativeStorage));
    EXPECT_EQ(co_await service.TryLoad<std::string>(key, StorageType::NativeStorage), token);
    EXPECT_EQ(co_await service.TryLoad<std::string>(key, StorageType::Preferences), std::nullopt);
    EXPECT_TRUE(co_await service.TryDelete(key, StorageType::NativeStorage));
    EXPECT_EQ(co_await service.TryLoad<std::string>(key, StorageType::NativeStorage), std::nullopt);
  }(storage));
  EXPECT_TRUE(scope.IsIdle());
}

}  // namespace
}  // namespace Velmora
