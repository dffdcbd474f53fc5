#pragma once

#include <vector>

#include "Engine/Templates/Templates.h"
#include "Features/Common/Popups/PopupView.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Tilvane {

struct LeagueLook;

// The head of the league's screen: emblem, name, time left and the ladder of all leagues.
class LeagueStatusView : public Engine::Component {
 public:
  explicit LeagueStatusView(Engine::Templates& templates) : _templates(templates) {}

  void Initialize(LeagueId id, const Velmora::DateTime& end);  // once

 private:
  Engine::Templates& _templates;
};

// The league's screen. It is transparent until it is shown, and its back button answers it.
class LeagueScreenView : public PopupView<> {
 public:
  Engine::Signal<> InfoButtonClick, LoadingScreenShown;

  // With requiredLoadingScreen, the board appears after a short search for opponents.
  void Initialize(LeagueId id, const Velmora::DateTime& end, const std::vector<LeagueMember>& members,
                  bool requiredLoadingScreen);
  void Show() override { Object().Work().Start(ShowWithLoadingScreen()); }
  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  void ShowColors(const LeagueLook& colors);
  Engine::Task<> ShowWithLoadingScreen();

  bool _requiredLoadingScreen = false;
};

}  // namespace Tilvane
