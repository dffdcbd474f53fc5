#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/EnumName.h"

namespace Tilvane {

enum class SfxPresetId {
  UIClick = 0,
  TilePickUp = 100,
  TileDrop = 101,
  WinScreenOpening = 200,
  WinScreenOpened = 201,
  LoseScreenOpened = 300,
  ValidationProccess = 400,
  ValidationPicture = 401,
  ValidationColor = 402,
  NewTilesAfterValidation = 500,
  HintUse = 600,
  PopupOpened = 700,
  LevelStart = 800,
  CurrencyAnim = 900
};

struct AudioArgs {
  std::string Clip;  // its address
  float Volume = 1;
};

struct SfxPreset {
  SfxPresetId Id;
  AudioArgs Args;
};

// The game's sounds. Each plays the file named after its preset.
const std::vector<SfxPreset>& SfxPresets();

// Parses a name such as "TileDrop"; nothing for an unknown one.
std::optional<SfxPresetId> SfxPresetFrom(std::string_view name);

}  // namespace Tilvane

template <>
inline constexpr std::size_t Engine::lastNamedValue<Tilvane::SfxPresetId> = 900;
