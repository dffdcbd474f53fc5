/*
 * Gives the badge its text and plate color by looking up the level's kind in a fixed table.
 */
#include "Features/Puzzle/PlayButton/LevelModificatorView.h"

#include <algorithm>

#include "Engine/Widgets/Plate.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

namespace {

struct LevelModificatorViewSettings {
  LevelModificatorType type;
  const char* key;
  unsigned color;
};

// Default, Random and the locked kinds have no row, so the lookup ends without a change.
constexpr LevelModificatorViewSettings Looks[] = {
    {LevelModificatorType::Hard, "Hard", 0xB83A2F},
    {LevelModificatorType::Anagram, "Modificator_anagram", 0x1D6DBE},
    {LevelModificatorType::Blank, "Modificator_blanks", 0x12787A},
    {LevelModificatorType::DoubleSided, "DoubleSided_playButton", 0x624CC4},
    {LevelModificatorType::Picture, "Picture_picture", 0x33761F},
};

}  // namespace

void LevelModificatorView::SetupLevelModificator(LevelModificatorType type) {
  // Searches by the type member alone and yields the end of the array when nothing matches.
  const auto* look = std::ranges::find(Looks, type, &LevelModificatorViewSettings::type);
  if (look == std::end(Looks)) return;
  LocalizeText(Object().Get<Engine::Label>("kind"), look->key);
  Object().Find<Engine::Plate>()->SetColor(Engine::Color::Hex(look->color));
}

}  // namespace Tilvane
