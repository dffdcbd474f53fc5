/*
 * Lets the player pick a topic and opens a support mail for it. The view turns a click on the send
 * button into a signal with the topic, and the controller hands that to the mail sender and to
 * analytics. The same click also answers the popup, which decides the result of Show.
 */
#include "Features/Shell/Settings/ContactUsPopup.h"

#include "Engine/Core/Guid.h"
#include "Engine/Widgets/Toggle.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Shell/Settings/EmailSender.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

namespace {

PopupEvent ContactUsEvent(std::string topic = {}) {
  return {.name = "contact_us_popup", .placement = "settings", .type = "click", .topic = std::move(topic)};
}

}  // namespace

void ContactUsSettingsPopup::PostAwake() {
  auto& topics = Object().Get<Engine::ToggleGroup>("selectionToggleGroup");
  // One topic is chosen from the start, so Chosen() has a toggle to return if the player sends at
  // once. No listener is notified.
  topics.Object().Children().front()->Find<Engine::Toggle>()->SetOnWithoutNotify(true);
  AnswerOnClick("closeButton", PlayerClickType::Close);
  OnClick("sendEmailButton", [this, &topics] { SendEmailButtonClick(topics.Chosen()->Object().Name()); });
  AnswerOnClick("sendEmailButton", PlayerClickType::Continue);
}

Engine::Task<bool> ContactUsPopupController::Show() {
  if (!_reachability.IsReachable()) {
    co_await _noInternet.Show({.isSilent = true});
    co_return false;
  }
  // Lives in the coroutine's frame, so the subscription lasts until Show has its answer.
  Engine::Connection sending;
  const auto answer = co_await _popups.Show<ContactUsSettingsPopup>(
      {.address = "ContactUsPopup",
       .location = ScreenLocation::SecondLayerContainer,
       .sound = {},
       .analytics = ContactUsEvent()},
      [&](ContactUsSettingsPopup& view) {
        sending =
            view.SendEmailButtonClick.Subscribe([this](const auto& topic) { OnSendEmailButtonClick(topic); });
      });
  co_return answer == PlayerClickType::Continue;
}

void ContactUsPopupController::OnSendEmailButtonClick(const std::string& topic) {
  // Each mail gets a fresh id, which appears in its body as the session id.
  _emailSender.Send(topic, Engine::NewGuid());
  _analytics.SendPopupActionEvent(ContactUsEvent(topic), "send_email");
}

}  // namespace Tilvane
