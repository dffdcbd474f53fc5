/*
 * Holds the device's settings as plain structs, whose initial values apply until something is
 * loaded or set. Each struct lists its saved members in Fields, which takes the codec's visitor,
 * and DeviceData nests the others. The strings given to the visitor name the saved data: members
 * can be renamed freely, but a changed string no longer matches existing saves.
 */
#pragma once

#include <optional>
#include <string_view>

#include "Modules/Records/Codec.h"

namespace Tilvane::Device {

struct RateUsData {
  // Means nothing until hasPlayerLoyaltyAnswer is set; the initial true is not an answer.
  bool isPlayerLoyal = true;
  int lastAsk = 0;  // won levels when the dialog was last shown
  bool hasPlayerLoyaltyAnswer = false;

  // Nothing until the player has answered.
  std::optional<bool> IsPlayerLoyal() const {
    // An answer of false is an optional that holds false, so testing the optional itself tells
    // whether the player answered, not what.
    return hasPlayerLoyaltyAnswer ? std::optional(isPlayerLoyal) : std::nullopt;
  }
  void SetLoyalty(bool value) {
    isPlayerLoyal = value;
    hasPlayerLoyaltyAnswer = true;
  }

  void Fields(auto& field) {
    field("_isPlayerLoyal", isPlayerLoyal);
    field("_lastAskOnObjects", lastAsk);
    field("_hasPlayerLoyaltyAnswer", hasPlayerLoyaltyAnswer);
  }
};

struct NotificationSaveData {
  int lastSessionNotificationId = -1;

  void Fields(auto& field) { field("_sessionNotificationId", lastSessionNotificationId); }
};

struct AudioData {
  bool isMusicEnabled = true;
  bool isSfxEnabled = true;

  void Fields(auto& field) {
    field("_isMusicEnabled", isMusicEnabled);
    field("_isSfxEnabled", isSfxEnabled);
  }
};

enum class AppearanceType { Classic, Light, Wood, Redesign };
// Classic, Light and Wood all give "invalid"; only Redesign has a key of its own.
inline std::string_view ToAnalyticsKey(AppearanceType appearance) {
  return appearance == AppearanceType::Redesign ? "redesign" : "invalid";
}

struct AppearanceData {
  AppearanceType currentAppearance = AppearanceType::Redesign;
  // Left out of Fields, so it is not saved and starts as Classic in each run.
  AppearanceType previousAppearance = AppearanceType::Classic;  // in this run
  bool isNew = true;                                            // the player has not seen the choice yet
  bool hasChanged = false;

  // Sets hasChanged even if the same appearance is chosen again, and leaves isNew alone.
  void ChangeAppearance(AppearanceType appearance) {
    currentAppearance = appearance;
    hasChanged = true;
  }

  void Fields(auto& field) {
    field("_currentAppearance", currentAppearance);
    field("_isNew", isNew);
    field("_hasChanged", hasChanged);
  }
};

enum class FontType { None = -1, Standard, Bold };

struct FontData {
  FontType currentFontStyle = FontType::Bold;
  bool wasFontStyleChanged = false;

  // Assigns the whole struct from a list, so the order of the members matters, and a member added
  // later would fall back to its default here.
  void SetFontStyle(FontType newFontStyle) { *this = {newFontStyle, true}; }
  // Clears wasFontStyleChanged too, so afterwards the style counts as never changed.
  void ResetFontStyleToDefault() { *this = {}; }

  void Fields(auto& field) {
    field("_currentFontStyle", currentFontStyle);
    field("_wasFontStyleChanged", wasFontStyleChanged);
  }
};

struct LevelSequenceData {
  bool isAlternativeSequence = false;
  bool hasShownLevelChangePopup = false;

  void Fields(auto& field) {
    field("_isAlternativeSequence", isAlternativeSequence);
    field("_hasShownLevelChangePopup", hasShownLevelChangePopup);
  }
};

struct HapticsData {
  bool isHapticEnabled = false;
  bool wasEnablingChanged = false;  // by the player
  int hapticsClickType = 0;

  // The flag describes the latest call only: (true, true) followed by (false, false) leaves
  // wasEnablingChanged false.
  void SetHapticsEnabled(bool isEnabled, bool manualChanging) {
    isHapticEnabled = isEnabled;
    wasEnablingChanged = manualChanging;
  }

  void Fields(auto& field) {
    field("_isHapticEnabled", isHapticEnabled);
    field("_wasEnablingChanged", wasEnablingChanged);
    field("_hapticsClickType", hapticsClickType);
  }
};

// Settings of the device, as opposed to the player's progress.
struct DeviceData {
  RateUsData rateUsData;
  NotificationSaveData notificationSaveData;
  AudioData audioData;
  AppearanceData appearanceData;
  FontData fontData;
  LevelSequenceData levelSequenceData;
  HapticsData hapticsData;

  void Fields(auto& field) {
    field("_rateUsData", rateUsData);
    // Unlike its siblings, this name has no leading underscore and a second name follows it. Both
    // are part of the saved format, so don't align them with the rest.
    field("notificationSaveData", notificationSaveData, "_notificationData");
    field("_audioData", audioData);
    field("_appearanceData", appearanceData);
    field("_fontData", fontData);
    field("_levelSequenceData", levelSequenceData);
    field("_hapticsData", hapticsData);
  }
};

}  // namespace Tilvane::Device
