/*
 * Fills the gameplay screen with a fixed example round, using the same views as the game but no
 * logic world. Cards come first, each with its placed words, then the words on the field, and last
 * the hearts, labels and buttons.
 */
#include "Engine/Templates/Templates.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Modes/Trivia/Content/TriviaCategoryStyleSettings.h"
#include "Features/Modes/Trivia/TriviaModeConstants.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeGameplayScreen.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Features/Puzzle/Boosters/BoostersPanelView.h"
#include "Modules/Di/Factory.h"

namespace Tilvane::Trivia {

namespace {

using Engine::Color;

struct SampleCard {
  const char* name;
  const char* icon;
  std::uint32_t main, container, border;
  std::vector<const char*> placed;
};

// Lets the factory supply the templates: it creates this holder, and the constructor takes what is
// needed.
struct SampleServices {
  explicit SampleServices(Engine::Templates& all) : templates(all) {}
  Engine::Templates& templates;
};

}  // namespace

void TriviaModeGameplayScreen::ShowSample(Velmora::IFactory& factory) {
  const SampleCard cards[] = {
      {"Capital cities", "pictures/temple", 0x12787A, 0x0E5E5F, 0x7FD0C8, {"Oslo", "Lima"}},
      {"Moons", "pictures/planet", 0x624CC4, 0x4C3B99, 0xB7A9F2, {"Titan", "Europa", "Io"}},
      {"Chemical elements", "pictures/test-tube", 0xB25C08, 0x8B4806, 0xF6BE6E, {"Neon"}}};
  const char* words[] = {"Cairo", "Tango", "Triton",  "Danube", "Argon", "Chopin",
                         "Volga", "Radon", "Krypton", "Quito",  "Waltz", "Mozart"};

  Engine::Templates& templates = factory.Create<SampleServices>()->templates;
  for (std::size_t i = 0; i < std::size(cards); ++i) {
    const SampleCard& sample = cards[i];
    TriviaModeCategoryView& card = CreateCategoryView(templates);
    // The handle is left at its default, as no category entity stands behind the card.
    card.Initialize({}, sample.name, sample.icon);
    card.InitializeCategoryStyle(
        {Color::Hex(sample.main), Color::Hex(sample.container), Color::Hex(sample.border)});
    CategoryContainerView().PutCategoryViewToCategoryContainer(card, i);
    for (const char* word : sample.placed) {
      TriviaModeTileView& tile = CreateTileView(templates);
      tile.Initialize({}, word);
      // Takes the front slot and pops it below, so the next word gets the following one. The false
      // says that the word doesn't fill the card.
      tile.Animator().PutTileToCategoryWithoutAnimation(*card.CategoryTileContainerQueue.front(), false);
      card.CategoryTileContainerQueue.pop();
    }
  }
  for (std::size_t i = 0; i < std::size(words); ++i) {
    TriviaModeTileView& tile = CreateTileView(templates);
    tile.Initialize({}, words[i]);
    // The index of the word is also its place, so the twelve words go to places 0 to 11.
    TileContainerView().MoveTileToContainer(tile, i);
    tile.Animator().PlayTileAppearAnimation();
  }
  CreateHealthView(templates);
  CreateHealthView(templates);
  // Two hearts stay full and the third is shown as lost.
  CreateHealthView(templates).LoseHealthWithoutAnimation();
  LevelInfo().Initialize(GetLocalizedString(TriviaModeConstants::Level, 12));
  // The 6 agrees with the words placed above: two, three and one.
  ProgressBar().Initialize(6, 24);
  ResourceButtonPanel().HintButton().Show(
      {{.type = BoosterType::ShowColorHint, .state = BoosterState::Available, .count = 3}});
  Object().SetAlpha(1);
}

}  // namespace Tilvane::Trivia
