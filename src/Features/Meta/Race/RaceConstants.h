/*
 * Holds the strings and the prize count for the race's screens, texts and analytics. The strings
 * are lookup keys and reported names, so a constant can be renamed freely in code, while changing
 * its text needs the template, translation or report to change with it.
 */
#pragma once

namespace Tilvane::RaceConstants {

// Templates
inline constexpr const char* RaceScreenKey = "RaceScreen";
inline constexpr const char* RaceTutorialPopupKey = "RaceTutorialPopup";
inline constexpr const char* RaceStartPopupKey = "RaceStartPopup";
inline constexpr const char* RaceWinPopupKey = "RaceWinScreen";
inline constexpr const char* RaceWidgetButtonKey = "RaceWidgetButton";
inline constexpr const char* RaceWinButtonKey = "RaceWinButton";

// Texts
inline constexpr const char* RacePlayerNameKey = "League_userName";
inline constexpr const char* RacePlaceFirstKey = "Race_place_first";
inline constexpr const char* RacePlaceSecondKey = "Race_place_second";
inline constexpr const char* RacePlaceThirdKey = "Race_place_third";
inline constexpr const char* RacePlaceFourthKey = "Race_place_fourth";
inline constexpr const char* RacePlaceFifthKey = "Race_place_fifth";
inline constexpr const char* RaceScreenDescriptionKey = "Race_screen_description";
// The service picks one of these three by finishing position, 1 to 3.
inline constexpr const char* RaceScreenWinDescriptionPositionOneKey = "Race_screen_win_description_position1";
inline constexpr const char* RaceScreenWinDescriptionPositionTwoKey = "Race_screen_win_description_position2";
inline constexpr const char* RaceScreenWinDescriptionPositionThreeKey =
    "Race_screen_win_description_position3";
// Used for positions 4 and 5, and for whatever else is not 1 to 3.
inline constexpr const char* RaceScreenLoseDescriptionKey = "Race_screen_lose_description";

// Analytics
inline constexpr const char* RaceInfoAnalyticPopupName = "race_info";
inline constexpr const char* RaceStartAnalyticPopupName = "race_start";
inline constexpr const char* RaceScreenName = "race";
inline constexpr const char* RacePlacementMain = "main";
inline constexpr const char* RacePlacementWin = "win";

inline constexpr int PrizePlaces = 3;

}  // namespace Tilvane::RaceConstants
