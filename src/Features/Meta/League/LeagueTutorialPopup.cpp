/*
 * Leads the player through the tutorial by showing one page object at a time. PostAwake opens page
 * 1. Each click on the button goes through LeavePage, which reports the page and then shows the
 * next one or answers the popup.
 */
#include "Features/Meta/League/LeagueTutorialPopup.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/League/ImageByLeague.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {
constexpr int PageCount = 3;
}

void LeagueTutorialPopup::PostAwake() {
  for (const LeagueId id : {LeagueId::Wooden, LeagueId::Gold, LeagueId::Mythic}) {
    Object().Get<ImageByLeague>(LeagueNameOf(id)).SetImage(id);
  }
  OnClick("next", [this] { LeavePage(); });
  ShowPage(1);
}

void LeagueTutorialPopup::ShowPage(int page) {
  _page = page;
  _dateOfOpenScreen = Velmora::DateTimeWrapper::Now();
  for (int each = 1; each <= PageCount; ++each) {
    Object().Get(Engine::Fill("page{0}", each)).SetActive(each == page);
  }
  LocalizeText(Object().Get<Engine::Label>("nextText"), page < PageCount ? "Next" : "Continue");
}

void LeagueTutorialPopup::LeavePage() {
  // Must come before ShowPage, which overwrites both the page and its opening time.
  LeagueTutorialStep(_page, Velmora::DateTimeWrapper::GetSecondsFrom(_dateOfOpenScreen));
  _page < PageCount ? ShowPage(_page + 1) : SetAnswer(PlayerClickType::Continue);
}

}  // namespace Tilvane
