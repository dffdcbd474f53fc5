/*
 * Builds the league's screen from a status header, the board and the colours of the current
 * league. It starts transparent, so Initialize can fill it before it is seen. If a loading screen
 * is due, the board is filled but stays inactive until the glass has finished shaking.
 * LoadingScreenShown then tells LeagueScreen to clear the stored mark.
 */
#include "Features/Meta/League/LeagueScreenView.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Meta/League/ImageByLeague.h"
#include "Features/Meta/League/LeagueLeaderBoard.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Engine::Plate;

namespace {
constexpr float LoadingTimeInSeconds = 1;
constexpr Engine::Vec2 ActiveIconSize{150, 150}, InactiveIconSize{112, 112};
constexpr float UnreachedIconAlpha = 0.45f;
constexpr float FrameWidth = 8;
}  // namespace

void LeagueStatusView::Initialize(LeagueId id, const Velmora::DateTime& end) {
  LocalizeText(Object().Get<Engine::Label>("leagueName"), "League_type_" + LeagueNameOf(id));
  Object().Get<ImageByLeague>("leagueImage").SetImage(id);
  Object().Get<CountdownTimerUI>("timer").Init(end);
  for (const LeagueId league : Engine::ValuesOf<LeagueId>()) {
    Engine::SceneObject& icon = _templates.Create("LeagueEmblem", Object().Get("icons"));
    icon.SetSize(league == id ? ActiveIconSize : InactiveIconSize);
    // Relies on LeagueId being declared from the lowest league to the highest: for a player in
    // Gold, the emblems above Gold are faded and the others are opaque.
    icon.SetAlpha(league > id ? UnreachedIconAlpha : 1);
    icon.Find<ImageByLeague>()->SetImage(league);
  }
}

void LeagueScreenView::PostAwake() {
  Object().SetAlpha(0);
  AnswerOnClick("back", PlayerClickType::Back);
  // Raises a signal and gives no answer, so the screen stays open, whereas "back" ends the wait in
  // LeagueScreen.
  OnClick("info", [this] { InfoButtonClick(); });
}

void LeagueScreenView::Initialize(LeagueId id, const Velmora::DateTime& end,
                                  const std::vector<LeagueMember>& members, bool requiredLoadingScreen) {
  ShowColors(LookOf(id));
  Object().Get<LeagueStatusView>("status").Initialize(id, end);
  Object().Get<LeagueLeaderBoard>("board").Initialize(id, members);
  _requiredLoadingScreen = requiredLoadingScreen;
  Object().Get("board").SetActive(!requiredLoadingScreen);
}

void LeagueScreenView::ShowColors(const LeagueLook& colors) {
  using Engine::Color;
  const Color skyTop = Color::Hex(colors.skyTop), zone = Color::Hex(colors.zone);
  // The same colour as the top of the sky, so the two plates match.
  Object().Get<Plate>("space").SetColor(skyTop);
  Object().Get<Plate>("sky").SetLook({.top = skyTop, .bottom = Color::Hex(colors.skyBottom)});
  Object().Get<Engine::Image>("hills").SetTint(Color::Hex(colors.hills));
  for (const char* name : {"zone-up", "zone-down"}) Object().Get<Plate>(name).SetColor(zone);

  auto& frame = Object().Get<Plate>("frame");
  // Starts from the present look, so that the fill and the radius survive and just the border
  // changes.
  Plate::Look look = frame.GetLook();
  look.border = Color::Hex(colors.bottom);
  look.borderWidth = FrameWidth;
  frame.SetLook(look);
}

Engine::Task<> LeagueScreenView::ShowWithLoadingScreen() {
  co_await AnimateShow();
  // Nothing more to do here, as Initialize has left the board active.
  if (!_requiredLoadingScreen) co_return;
  Engine::SceneObject& loading = Object().Get("loading");
  loading.SetActive(true);
  co_await Engine::Shake(loading.Get("glass"), 20, LoadingTimeInSeconds, 3);
  loading.SetActive(false);
  Object().Get("board").SetActive(true);
  // Raised last, so if the screen goes away during the shaking, the mark remains and the loading
  // screen is shown again next time.
  LoadingScreenShown();
}

void LeagueScreenView::ShowSample(Velmora::IFactory&) {
  constexpr const char* Names[] = {"Marigold", "Captain Pip", "Teacup", "Juniper", "Old Oak", "Sunny Side"};
  std::vector<LeagueMember> members;
  // One more than the capacity, which counts the opponents alone; the extra place is for the
  // player.
  for (int i = 0; i <= Record::LeagueData::LeagueMembersCapacity; ++i) {
    members.push_back({.name = Names[i % std::size(Names)], .starsCount = 500 - 10 * i, .isBot = true});
  }
  // The player replaces the fifth bot and keeps its 460 stars (500 - 10 * 4), so the order stays
  // right.
  members[4] = {.name = GetLocalizedString("League_userName"), .starsCount = members[4].starsCount};
  Initialize(LeagueId::Gold, Velmora::DateTimeWrapper::Now() + std::chrono::hours(63), members, false);
  // PostAwake made the screen transparent, and the sample runs no show animation to undo that.
  Object().SetAlpha(1);
}

}  // namespace Tilvane
