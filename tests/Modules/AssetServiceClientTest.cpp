/*
 * Drives the asset service client against scripted replies, with a real folder as its disk cache.
 * The fixture also plays the reachability and CDN address providers, so a test can go offline or
 * change the host at will. A test queues its replies with Answer and then calls Ask, which runs
 * frames until each lookup is done. The disk is served by worker threads, so the tests wait for
 * results and do not count on a number of frames.
 */
#include <gmock/gmock.h>
#include <list>
#include <thread>

#include "Engine/Core/EnumName.h"
#include "Modules/AssetService/AssetServiceClient.h"
#include "Support/ScriptedBackend.h"
#include "Support/Started.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Texts = std::vector<std::string>;

class AssetServiceClientTest : public testing::Test, IInternetReachabilityProvider, IAssetCdnUrlProvider {
 protected:
  AssetServiceClientTest() {
    backend.LogIn();
    Restart();
  }

  bool IsReachable() const override { return isReachable; }
  std::string GetBaseCdnUrl() const override { return base; }

  // Replaces the client but keeps the folder, the loop and the backend, as a restart of the app
  // would: what was only in memory is lost and the files remain.
  void Restart() {
    client.emplace(AssetServiceClient::Services{backend.authorized, backend.requestBuilder, *this,
                                                backend.session, *this, folder, loop, logger});
    client->Initialize();
  }
  // Queues one reply. The errors are raw JSON, and the doubled slash before the key checks,
  // together with the one in base, that addresses are joined with single slashes.
  void Answer(const Texts& keys, const std::string& errors = "[]") {
    std::vector<AssetMetadata> assets;
    for (const std::string& key : keys) assets.push_back({.key = key, .path = "//" + key});
    backend.client.replies.push_back(
        ScriptedHttpClient::Data(R"({"assets":)" + ToJson(assets) + R"(,"errors":)" + errors + "}"));
  }
  void Step(double seconds = 0.01) {
    loop.RunFrame(seconds);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the workers
  }

  // Asks for all keys in one frame. Each answer is its source and then its address or its error.
  Texts Ask(const Texts& keys) {
    // A list never moves its elements, so lookups that are already running stay in place while
    // others are added.
    std::list<Started<AssetMetadataResult>> lookups;
    for (const std::string& key : keys) lookups.emplace_back(client->GetAsync(key));
    Texts answers;
    for (const auto& result : lookups) {
      while (!result.IsDone()) Step();
      answers.push_back(Engine::NameOf(result->source) + " " +
                        (result->value ? result->value->path : Engine::NameOf(result->errorCode)));
    }
    return answers;
  }
  // A key's first lookup waits for the disk, which takes an unknown number of frames.
  void AskOffline(const Texts& keys) {
    // Being offline ends each lookup without a request. Afterwards the keys no longer wait for the
    // disk, so the next Ask can put them all into one request.
    isReachable = false;
    EXPECT_THAT(Ask(keys), testing::Each("Server NetworkError"));
    isReachable = true;
  }

  TemporaryFolder device;
  DataFolder folder{device.path};
  Engine::Loop loop{1e9};
  GlobalLogger logger{false};
  ScriptedBackend backend{loop};
  bool isReachable = true;
  std::string base = "https://host//";
  // Declared last, so the client is destroyed before the folder, loop, logger and backend it was
  // given.
  std::optional<AssetServiceClient> client;
};

TEST_F(AssetServiceClientTest, TheLookupsOfAFrameShareOneRequest) {
  AskOffline({"a", "b", "c", "d"});
  Answer({"a"}, R"([{"key":"b","code":"not_found"},{"key":"c","code":"busy"}])");
  // An empty key is answered without the server, and the repeated "a" is requested once. The code
  // "busy" becomes NetworkError, while "d", which the reply leaves out, counts as NotFound.
  EXPECT_THAT(Ask({"b", "a", "", "a", "c", "d"}),
              ElementsAre("Server NotFound", "Server https://host/tilvanes/v2/a", "None NotFound",
                          "Server https://host/tilvanes/v2/a", "Server NetworkError", "Server NotFound"));
  ASSERT_EQ(backend.client.sent.size(), 1);
  EXPECT_THAT(
      backend.client.sent[0].content,
      HasSubstr(
          R"("platform":"android","assets":[{"key":"b","version":1},{"key":"a","version":1},{"key":"c")"));
}

TEST_F(AssetServiceClientTest, AKeyThatNobodyAskedForEndsTheBatch) {
  AskOffline({"a", "b"});
  Answer({"a", "stranger", "b"});
  // Records before the stranger are used. Reading stops there, so "b" fails although the reply
  // contains it.
  EXPECT_THAT(Ask({"a", "b"}), ElementsAre("Server https://host/tilvanes/v2/a", "Server NetworkError"));
}

TEST_F(AssetServiceClientTest, ARecordThatTheCacheRefusesIsStillAnswered) {
  AskOffline({"a", "b"});
  Answer({"a"});
  Answer({"a", "b"});
  // This lookup starts a frame before the others, so both replies carry a record for "a". The
  // second one must still answer its own lookup and not hold up "b".
  const Started first(client->GetAsync("a"));
  Step();
  EXPECT_THAT(Ask({"a", "b"}),
              ElementsAre("Server https://host/tilvanes/v2/a", "Server https://host/tilvanes/v2/b"));
  EXPECT_TRUE(first->IsSuccess());
}

TEST_F(AssetServiceClientTest, ARecordFollowsTheHostAndIsTrustedForThirtyDays) {
  Answer({"a"});
  Ask({"a"});
  base = "http://other";
  // The address is built from the current host when the record is read, so a cached record does
  // not keep the old one.
  EXPECT_THAT(Ask({"a"}), ElementsAre("Cache http://other/tilvanes/v2/a"));
  const auto isWritten = [&] {  // the record and the index
    const auto hasBytes = [](const auto& file) { return file.is_regular_file() && file.file_size() > 0; };
    return std::ranges::count_if(std::filesystem::recursive_directory_iterator(device.path), hasBytes) == 2;
  };
  // The files are written in the background. Restarting earlier could lose the record, and the
  // limit turns a write that never comes into a failure.
  for (int steps = 0; !isWritten(); ++steps, Step(0.1)) ASSERT_LT(steps, 10000);

  const auto restartAfter = [&](int days) {
    // Days count from the loop's start at 1e9 and not from the previous call, so 29 and 31 lie on
    // either side of the limit.
    loop.WallTime().SkipTo(1e9 + days * 24 * 60 * 60);
    Restart();
    isReachable = false;
    return Ask({"a"}).front();
  };
  EXPECT_EQ(restartAfter(29), "Cache http://other/tilvanes/v2/a");
  // Offline, an expired record cannot be fetched again, so its end shows as an error.
  EXPECT_EQ(restartAfter(31), "Server NetworkError");
}

}  // namespace
}  // namespace Velmora
