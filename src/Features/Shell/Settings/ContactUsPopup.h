#pragma once

#include <string>

#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Common/Popups/PopupView.h"

namespace Velmora {
class IInternetReachabilityProvider;
}

namespace Tilvane {

class IEmailSender;
class PopupService;
class UIAnalyticsSender;

// The topic of a mail is the name of the chosen toggle.
class ContactUsSettingsPopup : public PopupView<> {
 public:
  Engine::Signal<const std::string&> SendEmailButtonClick;

 private:
  void PostAwake() override;
};

class ContactUsPopupController {
 public:
  ContactUsPopupController(PopupService& popups, NoInternetConnectionPopup& noInternet,
                           IEmailSender& emailSender, UIAnalyticsSender& analytics,
                           const Velmora::IInternetReachabilityProvider& reachability)
      : _popups(popups),
        _noInternet(noInternet),
        _emailSender(emailSender),
        _analytics(analytics),
        _reachability(reachability) {}

  // True when a mail was handed to the platform. Without a network the no-internet popup is shown instead.
  Engine::Task<bool> Show();

 private:
  void OnSendEmailButtonClick(const std::string& topic);

  PopupService& _popups;
  NoInternetConnectionPopup& _noInternet;
  IEmailSender& _emailSender;
  UIAnalyticsSender& _analytics;
  const Velmora::IInternetReachabilityProvider& _reachability;
};

}  // namespace Tilvane
