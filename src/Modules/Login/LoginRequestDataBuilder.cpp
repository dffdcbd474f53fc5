#include "Modules/Login/LoginRequestDataBuilder.h"

#include <charconv>

#include "Engine/Assets/Preferences.h"
#include "Engine/Loop/Loop.h"
#include "Platform/BuildInfo.h"
#include "Platform/Device.h"
#include "Platform/DeviceIdentifier.h"

namespace Velmora {

namespace {

constexpr const char* InstallDateKey = "install_date";
constexpr const char* PlatformName = "Android";  // desktops get what phones get

// "0", "1.25", "1E-05": at most 15 digits, and the same in every locale.
std::string GeneralText(double number) {
  char text[32];
  char* const end = std::to_chars(text, std::end(text), number, std::chars_format::general, 15).ptr;
  std::replace(text, end, 'e', 'E');
  return {text, end};
}

}  // namespace

Engine::Task<AuthorizedHttpRequestData<AuthorizationRequestData>> LoginRequestDataBuilder::BuildAuthorization(
    std::string route, SocialLoginInfo info, RequestOptions configuration) {
  AuthorizationRequestData content;
  content.installDate = InstallDate();
  content.installationToken = co_await _installationToken.GetToken();
  content.facebookAccessToken = info.socialToken;
  content.deviceId = _services.identifier.Get();
  content.applicationId = ApplicationId;
  content.appsflyerId = info.externalAnalyticsId;
  content.version = LoadBuildInfo().version;
  content.language = _services.device.LanguageName();
  content.platform = PlatformName;
  content.isOld = !info.isFirstSession;
  content.campaign = info.campaign;
  content.trafficType = info.trafficType;
  content.interEcpm = GeneralText(info.interEcpm);

  AuthorizedHttpRequestData<AuthorizationRequestData> request;
  configuration.ApplyTo(request.AddRoute(std::move(route)).AddContent(std::move(content)));
  co_return request;
}

// A date that is missing or damaged is today's from now on.
std::int64_t LoginRequestDataBuilder::InstallDate() {
  const auto stored = _services.preferences.Get<std::string>(InstallDateKey);
  std::int64_t date = 0;
  const auto [end, error] = std::from_chars(stored.data(), stored.data() + stored.size(), date);
  if (error == std::errc() && end == stored.data() + stored.size()) return date;
  date = static_cast<std::int64_t>(_services.loop.WallTime().Now());
  _services.preferences.Set(InstallDateKey, std::to_string(date));
  return date;
}

}  // namespace Velmora
