/*
 * Fills the race button from the race data: a finished race shows no place and a countdown set to
 * the present moment, any other counts down to its target time and shows the player's place.
 */
#include "Features/Meta/Race/RaceButtonView.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceContainers.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using namespace RaceConstants;

namespace {

constexpr const char* PlaceKeys[] = {RacePlaceFirstKey, RacePlaceSecondKey, RacePlaceThirdKey,
                                     RacePlaceFourthKey, RacePlaceFifthKey};

}  // namespace

void RaceButtonView::SetupButton(const RaceDataContainerRemake& raceDataContainer) {
  auto& countdown = Object().Get<CountdownTimerUI>("countdown");
  Engine::SceneObject& place = Object().Get("position");
  if (raceDataContainer.raceState == RaceState::Finished) {
    countdown.Init(Velmora::DateTimeWrapper::Now());
    return place.SetActive(false);
  }
  countdown.Init(raceDataContainer.targetTime);

  const RaceMemberContainer* player = raceDataContainer.Player();
  // 0 stands for a missing player as well as for a missing place, and hides the place.
  const int position = player ? player->positionNumber : 0;
  place.SetActive(position != 0);
  // Place 2 reads PlaceKeys[1]. A place above 5 has no key, so its object stays visible with an
  // empty label.
  const bool hasText = position >= 1 && position <= std::ssize(PlaceKeys);
  place.Get<Engine::Label>("positionLabel")
      .SetText(hasText ? GetLocalizedString(PlaceKeys[position - 1]) : "");
}

}  // namespace Tilvane
