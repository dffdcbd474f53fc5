#include <gmock/gmock.h>

#include "Engine/Core/Files.h"
#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Login/BackendLogin.h"
#include "Support/Player.h"

// Whole runs against the local backend, over real sockets.
namespace Tilvane {
namespace {

using testing::HasSubstr;
using testing::Not;

constexpr const char* LoginRoute = "api/secure/login/device";

TEST(ServerTest, TheGameLogsInAtEveryLaunchAsTheSameDevice) {
  LocalBackend backend;
  Player player({.language = "de", .isOnline = true, .backend = &backend});
  const auto isLoggedIn = [&] { return player.Get<Velmora::IBackendLogin>().IsLoggedIn(); };
  ASSERT_TRUE(player.WaitUntil(isLoggedIn));
  player.Launch();
  ASSERT_TRUE(player.WaitUntil(isLoggedIn));

  const auto logins = backend.Calls(LoginRoute);
  ASSERT_EQ(logins.size(), 2);
  EXPECT_THAT(logins[0].data, HasSubstr(R"("language":"German")"));
  EXPECT_THAT(logins[0].data, HasSubstr(R"("is_old":false)"));
  EXPECT_THAT(logins[1].data, HasSubstr(R"("is_old":true)"));
  std::map<std::string, std::string> first, second;
  Velmora::FromJson(logins[0].data, first);
  Velmora::FromJson(logins[1].data, second);
  EXPECT_EQ(first["device_id"].size(), 36);
  EXPECT_EQ(first["device_id"], second["device_id"]);
}

}  // namespace
}  // namespace Tilvane
