/*
 * Builds the table that ties a preset to its clip and volume, and searches that table to turn a
 * name back into a preset. Clip addresses come from the enumerator names, so renaming an
 * enumerator also changes the sound it loads and the name that SfxPresetFrom accepts.
 */
#include "Features/Common/Audio/SfxPresets.h"

#include <algorithm>

#include "Engine/Core/EnumName.h"

namespace Tilvane {

namespace {

constexpr std::string_view Folder = "sounds/";

// The id is a template argument because NameOf takes it as one.
// Preset<SfxPresetId::TileDrop>(0.8f) gives the clip "sounds/TileDrop" at volume 0.8.
template <SfxPresetId Id>
SfxPreset Preset(float volume) {
  return {Id, {std::string(Folder).append(Engine::NameOf<Id>()), volume}};
}

}  // namespace

// The table is built on the first call and then shared, so the returned reference stays valid. An
// enumerator without a row here can't be found by name.
const std::vector<SfxPreset>& SfxPresets() {
  // All files are equally loud; the more often one is heard, the softer it plays.
  static const std::vector<SfxPreset> presets = {
      Preset<SfxPresetId::UIClick>(0.6f),         Preset<SfxPresetId::TilePickUp>(0.7f),
      Preset<SfxPresetId::TileDrop>(0.8f),        Preset<SfxPresetId::WinScreenOpening>(1),
      Preset<SfxPresetId::WinScreenOpened>(1),    Preset<SfxPresetId::LoseScreenOpened>(0.8f),
      Preset<SfxPresetId::ValidationProccess>(1), Preset<SfxPresetId::ValidationPicture>(1),
      Preset<SfxPresetId::ValidationColor>(0.9f), Preset<SfxPresetId::NewTilesAfterValidation>(0.8f),
      Preset<SfxPresetId::HintUse>(0.9f),         Preset<SfxPresetId::PopupOpened>(0.6f),
      Preset<SfxPresetId::LevelStart>(0.8f),      Preset<SfxPresetId::CurrencyAnim>(0.7f),
  };
  return presets;
}

std::optional<SfxPresetId> SfxPresetFrom(std::string_view name) {
  const auto found = std::ranges::find_if(SfxPresets(), [&](const SfxPreset& preset) {
    // Cutting the prefix needs a clip that starts with Folder, which Preset ensures. The
    // comparison is exact, so "tiledrop" finds nothing.
    return std::string_view(preset.Args.Clip).substr(Folder.size()) == name;
  });
  return found == SfxPresets().end() ? std::nullopt : std::optional(found->Id);
}

}  // namespace Tilvane
