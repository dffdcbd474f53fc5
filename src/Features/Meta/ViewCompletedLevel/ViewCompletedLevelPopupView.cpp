/*
 * Fills a popup template with a solved board: a row for each category, with a pennant for its name
 * and tiles for its words or pictures, then an extra category if there is one. Rows and tiles are
 * not created here but taken from the template's children and switched on, so the template limits
 * how many can be shown. Setup passes each category down to the row, tile and pennant helpers and
 * sizes the panel last. ReadTemplate has to run before Setup, because the row heights depend on
 * the tile height it stores.
 */
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelPopupView.h"

#include <algorithm>

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/LocalCase.h"
#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Features/Puzzle/Board/TileWord.h"

namespace Tilvane {

using Engine::SceneObject;

namespace {

constexpr float StripPadding = 10, TileGap = 6;
constexpr float PennantRoom = 50;  // above a row's strip
constexpr float PennantMargins = 24 + 56, WidestName = 860;
constexpr float TitleAndButtonHeight = 380;

// The text is set before the label is measured, so the pennant fits the new name. A name 300 wide
// gives 300 + 80 = 380, and a name wider than 860 stops the pennant at 940.
void SetupPennant(SceneObject& pennant, const std::string& name) {
  auto& label = pennant.Get<Engine::Label>("name");
  label.SetText(ToLocalUpper(name));
  pennant.SetSize(
      {std::min(label.Object().PreferredSize().x, WidestName) + PennantMargins, pennant.Size().y});
}

void SetupTile(SceneObject& tile, const ViewCompletedLevelTileData& data) {
  SetColors(*tile.Find<Engine::Plate>(), data.colors);
  // A tile of a picture category takes its icon, any other its sprite. An empty address means that
  // the tile shows its word instead.
  const std::string& picture = data.isPictureCategoryTile ? data.pictureCategoryIcon : data.pictureSprite;
  if (picture.empty()) {
    auto& word = tile.Get<Engine::Label>("word");
    word.SetColor(GetWordColor(data.colors));
    WriteTileWord(word, data.word);
  } else {
    tile.Get<Engine::Image>("picture").SetAddress(picture);
  }
}

void SetupRow(SceneObject& row, const ViewCompletedLevelCategoryData& data, float tileHeight) {
  // With tiles 170 high, a row is 50 + 170 + 20 = 240 high.
  row.SetSize({row.Size().x, PennantRoom + tileHeight + 2 * StripPadding});
  row.Get<Engine::Plate>("strip").SetColor(data.colors.borderColor);
  SetPennantColors(row.Get<Engine::Plate>("pennant"), data.colors);
  SetupPennant(row.Get("pennant"), data.name);

  const auto& tiles = row.Get("tiles").Children();
  const std::size_t count = std::min(data.tiles.size(), tiles.size());
  // One gap is added to the width because count tiles have only count - 1 gaps between them. For a
  // row 1000 wide with 4 tiles, step is 986 / 4 = 246.5, so each tile is 240.5 wide, and 4 tiles
  // with 3 gaps fill the 980 inside the padding.
  const float step = (row.Size().x - 2 * StripPadding + TileGap) / static_cast<float>(count);
  for (std::size_t i = 0; i < count; ++i) {
    tiles[i]->SetActive(true);
    tiles[i]->SetSize({step - TileGap, tileHeight});
    SetupTile(*tiles[i], data.tiles[i]);
  }
}

}  // namespace

void ViewCompletedLevelPopupView::ReadTemplate(const Engine::Attributes& attributes) {
  PopupView::ReadTemplate(attributes);
  _tileHeight = attributes.Number("tileHeight");
}

void ViewCompletedLevelPopupView::PostAwake() { AnswerOnClick("close", PlayerClickType::Close); }

void ViewCompletedLevelPopupView::Setup(const ViewCompletedLevelData& data) {
  const auto& rows = Object().Get("rows").Children();
  const std::size_t count = std::min(data.categories.size(), rows.size() - 1);  // the last child is the extra
  // Rows past count are not touched and keep the state that the template gave them.
  for (std::size_t i = 0; i < count; ++i) {
    rows[i]->SetActive(true);
    SetupRow(*rows[i], data.categories[i], _tileHeight);
  }
  SceneObject& extra = Object().Get("extra-category");
  extra.SetActive(data.HasExtraCategory());
  SetupPennant(extra, data.extraCategoryName);

  SceneObject& panel = Object().Get("panel");
  // The preferred height is read last, after the rows have been switched on and resized and the
  // extra category shown or hidden, so that the panel follows the final content.
  panel.SetSize({panel.Size().x, TitleAndButtonHeight + Object().Get("rows").PreferredSize().y});
}

void ViewCompletedLevelPopupView::ShowSample(Velmora::IFactory&) {
  Record::LevelData level;
  level.allCategories = {"Fruit", "Tools", "Weather", "Birds"};
  const std::vector<std::vector<std::string>> words = {
      {"Apple", "Cherry", "Straw\u00ADberry", "Kiwi", "Plum", "Mango"},
      {"Saw", "Hammer", "Screw\u00ADdriver", "Drill", "File", "Pliers"},
      {"Rain", "Fog", "Thunder", "Hail", "Snow", "Wind"},
      {"Owl", "Robin", "Kiwi", "Swan", "Crane", "Finch"}};
  ViewCompletedLevelData data{.extraCategoryName = "Short words"};
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string& name = level.allCategories[i];
    auto& row = data.categories.emplace_back(name, GetColorCategoryData(level, name));
    for (const std::string& word : words[i]) {
      // The row has no tiles only at its first word, so the first tile of each sample row gets the
      // extra category's colours and the rest get the row's own.
      row.tiles.push_back({.colors = row.tiles.empty() ? GetExtraCategoryData() : row.colors, .word = word});
    }
  }
  Setup(data);
}

}  // namespace Tilvane
