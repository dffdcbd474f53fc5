#pragma once

#include <functional>
#include <map>
#include <optional>
#include <stop_token>
#include <string>

#include "Features/Common/Analytics/PopupAnalytics.h"
#include "Features/Common/Audio/SfxPresets.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Popups/PopupView.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

class ISfxPlayer;

struct PopupRequest {
  std::string address;
  ScreenLocation location = ScreenLocation::PopupContainer;
  std::optional<SfxPresetId> sound = SfxPresetId::PopupOpened;
  HapticsType haptics = HapticsType::None;     // an impact, played in the player's click style
  PopupEvent analytics;                        // without a name, no show event is sent
  std::map<std::string, std::string> actions;  // button name -> the analytics action that its click sends
  std::stop_token stop;                        // closes the popup while the caller lives on
};

// Opens a popup and returns its answer: load, sound, analytics, show, wait, hide, unload.
//
//   const auto answer = co_await _popups.Show<GenericPopup>({.address = "SaveNoticePopup"});
//
// The answer is empty when the player gave none: the popup failed (which is logged), was stopped, or was
// destroyed by somebody else. When the calling task is destroyed, the popup is unloaded at once.
class PopupService {
 public:
  PopupService(Velmora::IFactory& factory, ISfxPlayer& sounds, IHapticsService& haptics,
               IPopupAnalytics& analytics)
      : _factory(factory), _sounds(sounds), _haptics(haptics), _analytics(analytics) {}

  template <class View>
  auto Show(PopupRequest request) {
    return Show<View>(std::move(request), [](View&) {});
  }

  // `prepare` fills the view before it is shown. It may return a Task<>, such as an animation and a payment,
  // which runs while the popup is open; the popup doesn't close on an answer until that task has ended.
  template <class View, std::invocable<View&> Prepare>
  Engine::Task<std::optional<typename View::Answer>> Show(PopupRequest request, Prepare prepare) {
    std::optional<typename View::Answer> answer;
    try {
      const auto screens = _factory.Create<IScreenService>();
      const auto view = co_await screens->LoadScreenAssetAsync<View>(request.address, request.location);
      if (!view) co_return answer;
      const Engine::Connection answered = view->Answered.Subscribe([&] { answer = view->GetAnswer(); });
      Engine::Task<> whileOpen;
      if constexpr (std::is_void_v<std::invoke_result_t<Prepare&, View&>>) {
        prepare(*view);
      } else {
        whileOpen = prepare(*view);
      }
      co_await Run(*view, request, std::move(whileOpen));
    } catch (...) {
      ReportFailure(request);
    }
    co_return answer;
  }

 private:
  Engine::Task<> Run(PopupViewBase& view, const PopupRequest& request, Engine::Task<> whileOpen);
  std::vector<Engine::Connection> ReportActions(PopupViewBase& view, const PopupRequest& request);
  void Announce(PopupViewBase& view, const PopupRequest& request);
  static void ReportFailure(const PopupRequest& request);  // from a catch block

  Velmora::IFactory& _factory;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  IPopupAnalytics& _analytics;
};

}  // namespace Tilvane
