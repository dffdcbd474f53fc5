/*
 * Names the trivia mode's assets and texts as strings, so a misspelt key shows up at run time and
 * not when compiling.
 */
#pragma once

namespace Tilvane::Trivia::TriviaModeConstants {

// Addresses.
inline constexpr const char* TriviaLevelDataKey = "TriviaLevelContainer";
inline constexpr const char* TriviaModeCategoryStyleSettings = "TriviaCategoryStyleSettings";
inline constexpr const char* TriviaModeTickSystemManager = "TickSystemManager";
inline constexpr const char* TriviaModeGameplayScreen = "TriviaGameScreen";
inline constexpr const char* PauseScreenKey = "PauseScreenWithAudio";
inline constexpr const char* TriviaWinPopupKey = "TriviaWinPopup";
inline constexpr const char* TriviaLosePopupKey = "TriviaLosePopup";
inline constexpr const char* TriviaTutorialPopupKey = "TriviaTutorialPopup";
// A separate popup from the one above, with its own key.
inline constexpr const char* TriviaTutorialWithHintPopupKey = "TriviaTutorialWithHintPopup";

// Text keys.
inline constexpr const char* Level = "Level";
inline constexpr const char* RandomLevel = "RandomLevel";
inline constexpr const char* AdsBreakText = "AdBreak";
// The win flow passes this key to GetLocalizedString together with the level number, which is the
// text's argument.
inline constexpr const char* LevelCompleted = "LevelCompletedN";

inline constexpr float AdBreakDelayTime = 3;  // seconds

}  // namespace Tilvane::Trivia::TriviaModeConstants
