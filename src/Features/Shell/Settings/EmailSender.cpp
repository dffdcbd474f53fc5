/*
 * Builds a mailto address with the subject and body filled in and gives it to the address opener.
 * Send makes the subject from the product name and the topic, and Body collects the details of the
 * build, device and account.
 */
#include "Features/Shell/Settings/EmailSender.h"

#include "Engine/Core/Format.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/AddressOpener.h"
#include "Platform/Application.h"
#include "Platform/BuildInfo.h"
#include "Platform/BuildLinks.h"
#include "Platform/Device.h"

namespace Tilvane {

void ContactUsEmailSender::Send(const std::string& topic, const std::string& sessionId) {
  const std::string subject = Engine::Fill("{0} - {1}", Velmora::Application::ProductName, topic);
  // Subject and body are escaped because a raw "&", space or line break would break up the
  // address.
  _opener.Open("mailto:" + _links.supportAddress + "?subject=" + Velmora::EscapeUrl(subject) +
               "&body=" + Velmora::EscapeUrl(Body(sessionId)));
}

std::string ContactUsEmailSender::Body(const std::string& sessionId) const {
  std::string body = "\n\n-";  // the player writes above the dash
  // Appends one "label: value" line, each starting with its own line break. The labels are not
  // localized.
  const auto add = [&](const char* label, const auto& value) {
    body += Engine::Fill("\n{0}: {1}", label, value);
  };
  const Velmora::BuildInfo& build = Velmora::LoadBuildInfo();
  add("Session id", sessionId);
  add("Device Language", _device.LanguageName());
  add("App Locale", _localization.GetCurrentLocaleUpper());
  add("Version", Engine::Fill("{0} ({1})", build.version, build.buildNumber));
  add("OS", _device.OperatingSystem());
  add("Device", _device.Model());
  // Left out when there is no account or its id is still 0.
  if (const auto account = _user.DefaultAccount(); account && account->userId != 0)
    add("User id", account->userId);
  return body;
}

}  // namespace Tilvane
