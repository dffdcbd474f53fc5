/*
 * Keeps one view per tile in step with the board and plays the board's events as animation, sound
 * and haptics. The constructor creates the views and lets Restore repeat what is already solved;
 * after that Play hands each event to its Show overload. The overloads share _rows, the map from
 * cells to views, and change it before they animate, so a lookup sees the new layout while tiles
 * are still moving. Tasks started on an object's Work run on beside the event, whereas awaited
 * ones hold back the next event.
 */
#include "Features/Puzzle/Board/TileViewsController.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "Engine/Async/Combine.h"
#include "Engine/Scene/Scene.h"
#include "Features/Common/Localization/LocalCase.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Puzzle/Board/CategoryName.h"
#include "Features/Puzzle/Board/TilePicture.h"

namespace Tilvane {

using Engine::Pause;
using Engine::Task;
using Engine::Vec2;

namespace {

constexpr float SpawnDelay = 0.5f, SpawnDelayOfRow = 0.03f, AfterSpawn = 0.5f;
constexpr float PaintRowTime = 0.5f, AfterPaintedRow = 0.15f, StripTime = 0.3f;
constexpr float CompactTime = 0.5f, CompactSize = 0.7f, CompactDrop = 15;
constexpr int ValidationPictureDelay = 1100;  // milliseconds after a merge has begun
constexpr float StackStep = 15, GatherTime = 0.15f, AfterMerge = 0.6f;
constexpr float RefillTime = 0.4f, AppearHapticDelay = 0.35f, AfterAppearHaptic = 0.31f;
constexpr float ExtraCategoryTime = 0.8f, ExtraCategoryHapticDelay = 0.7f;
constexpr float ClearBannersTime = 0.6f;
constexpr float NextGlare = 0.12f;
constexpr float PaintBounce = 0.04f;  // neighbours grow at the same time
constexpr float HintBounce = 0.09f;

// Between two tiles of a row that is painted. Whole milliseconds, or else a step of six would just miss its
// frame.
float PaintStep(std::size_t tiles) {
  // Six tiles give 500 / 6 = 83.33, cut to 83 ms, so the whole row takes 0.498 s; four give 125
  // ms. The count must not be zero, as it is the divisor.
  return std::floor(1000 * PaintRowTime / static_cast<float>(tiles)) / 1000;
}

// A tile of a completed category shows its own word, and carries neither mark nor key.
void ClearMarks(TileView& tile, const std::string& word) {
  tile.SetKind(TileView::Kind::Plain);
  tile.CollectKey();
  tile.RevealCipherWords(word);
}

// The banner is held by reference across the pause, so it must outlive the task; the caller starts
// it on the banner's own work.
Task<> PlayGlareAfter(ColorCategoryView& banner, float delay) {
  co_await Engine::Pause(banner.Object(), delay);
  co_await banner.PlayGlare();
}

}  // namespace

// The field needs its final size before this runs: _cells is const and is given the size once,
// here. All slots start as null and are filled by Create.
TileViewsController::TileViewsController(const BoardModel& board, TileViewsField& field,
                                         Engine::Templates& templates, ISfxPlayer& sounds,
                                         IHapticsService& haptics)
    : _board(board),
      _field(field),
      _cells(field.Object().Size(), board.Size()),
      _templates(templates),
      _sounds(sounds),
      _haptics(haptics),
      _rows(board.Size().rowCount, Row(board.Size().columnCount)) {
  _field.Initialize(board.Size());
  for (const Tile& tile : board.VisibleTiles()) {
    TileView& view = Create(tile);
    // Each row starts 0.03 s after the one before it, so row 4 begins at 0.5 + 4 * 0.03 = 0.62 s.
    const float delay = SpawnDelay + SpawnDelayOfRow * static_cast<float>(tile.coordinates.y);
    view.Object().Work().Start(view.AnimateSpawn(delay));
  }
  PlayHapticWithDelay(HapticsType::Warning, SpawnDelay);
  // Comes last because it paints and moves the views through _rows, which must be filled by then.
  Restore();
}

void TileViewsController::PlayHapticWithDelay(HapticsType type, float seconds) {
  // The lambda captures nothing on purpose: the task outlives this call, and captures would vanish
  // with the lambda, while parameters are kept in the coroutine's frame. The haptics service is
  // still only referenced and must live longer than the task.
  const auto play = [](Task<> wait, IHapticsService& haptics, HapticsType pulse) -> Task<> {
    co_await std::move(wait);
    haptics.Play(pulse);
  };
  _field.Object().Work().Start(play(Wait(seconds), _haptics, type));
}

void TileViewsController::ClearBanners() {
  for (Engine::SceneObject* layer : {&_field.Strips(), &_field.Banners()}) {
    layer->Work().Start(Engine::FadeTo(*layer, 0, ClearBannersTime));
  }
}

// Checks the range before it indexes, unlike Slot, which needs a place that is known to be on the
// board.
TileView* TileViewsController::At(Coordinates place) const {
  const GameFieldSettings& size = _board.Size();
  const bool isOnBoard =
      place.x >= 0 && place.y >= 0 && place.x < size.columnCount && place.y < size.rowCount;
  return isOnBoard ? _rows[place.y][place.x] : nullptr;
}

// The cell must be free: its slot is overwritten, and a view that was there would stay on the
// field with nothing in _rows pointing to it.
TileView& TileViewsController::Create(const Tile& tile) {
  auto& view = *_templates.Create("TileView", _field.Tiles()).Find<TileView>();
  view.Initialize(_cells.GetTileSize(), _field.Tiles(), _field.Moving());
  // The start position is the tile's home cell. Slides and merges return to it later, so it is set
  // along with the position itself.
  view.SetStartPosition(_cells.GetPositionByCoordinates(tile.coordinates));
  view.SetPosition(view.StartPosition());
  view.SetKind(KindOf(tile));
  const auto liesHere = [&](const ChestQuestKey& key) { return key.tileName == tile.word && !key.collected; };
  // One match is enough, so a tile gets a single key even if several uncollected keys name its
  // word.
  if (std::ranges::any_of(_board.Specials().keys, liesHere)) view.AddKey(_templates);
  Write(view, tile);
  Slot(tile.coordinates) = &view;
  return view;
}

// Two sides take precedence: a tile that is also ciphered is shown as double-sided.
TileView::Kind TileViewsController::KindOf(const Tile& tile) const {
  return _board.SidesOf(tile)      ? TileView::Kind::DoubleSided
         : _board.IsCiphered(tile) ? TileView::KindOf(_board.Specials().cipherWords.type)
                                   : TileView::Kind::Plain;
}

// Pictures are for levels without text, either on a picture level or on a tile that stands for a
// merged category. If no sprite is found, the word is written instead, and only for a merged
// category is that logged as an error.
void TileViewsController::Write(TileView& view, const Tile& tile) const {
  const Record::LevelData& level = _board.Level();
  if (!level.textLevel && (level.pictureLevel || tile.isPictureCategoryCompleted)) {
    const std::string picture = GetPictureLevelSprite(_field.GetScene().Resources().pictures, tile.word);
    if (!picture.empty()) return view.SetPicture(picture);
    if (tile.isPictureCategoryCompleted) {
      Logger().Error("Picture category image is null for category: {0}", tile.word);
    }
  }
  view.SetWord(_board.ShownWord(tile));
}

// Once the extra phase has begun, its colours replace those of the tile's own category.
ColorCategoryData TileViewsController::ColorsOf(const Tile& tile) const {
  return _board.IsExtraCategoryStarted() ? GetExtraCategoryData()
                                         : GetColorCategoryData(_board.Level(), tile.category);
}

// In a compact row the distance to the middle of the field shrinks by the same factor as the
// tiles. With a field 400 wide and a home at x = 40, the tile goes to 200 - 160 * 0.7 = 88, and 15
// lower.
Vec2 TileViewsController::PlaceInSolvedRow(Coordinates place) const {
  const Vec2 home = _cells.GetPositionByCoordinates(place);
  if (!IsRowCompact()) return home;
  return {Engine::Mix(_field.Object().Size().x / 2, home.x, CompactSize), home.y + CompactDrop};
}

// Extends half a tile beyond both centres, so first must be the upper left cell and last the lower
// right one. A tile 100 wide adds 50 on each side, or 35 in a compact row.
Engine::Rect TileViewsController::AreaOfSolved(Coordinates first, Coordinates last) const {
  const Vec2 half = _cells.GetTileSize() * (IsRowCompact() ? CompactSize / 2 : 0.5f);
  return {PlaceInSolvedRow(first) - half, PlaceInSolvedRow(last) + half};
}

// Needs a tile in every cell of the row. The size is compact in any case while the place depends
// on IsRowCompact, so call it only before the rows open.
void TileViewsController::DrawTogether(int row, float seconds) {
  for (int x = 0; x < _board.Size().columnCount; ++x) {
    _rows[row][x]->SlideTo(PlaceInSolvedRow({x, row}), CompactSize, seconds);
  }
}

// The banner joins the layer whose children OpenRows and the level's final glare go through, and
// both expect a ColorCategoryView on each child.
ColorCategoryView& TileViewsController::CreateBanner(Coordinates first, Coordinates last,
                                                     const ColorCategoryData& colors,
                                                     const std::string& name) {
  auto& banner = *_templates.Create("ColorCategoryView", _field.Banners()).Find<ColorCategoryView>();
  banner.Initialize(AreaOfSolved(first, last), _field.Strips(), colors,
                    ToLocalUpper(GetShownCategoryName(_board.Level(), name)));
  return banner;
}

ColorCategoryView& TileViewsController::CreateRowBanner(int y, const std::string& category) {
  return CreateBanner({0, y}, {_board.Size().columnCount - 1, y},
                      GetColorCategoryData(_board.Level(), category), category);
}

// The tiles of the completed rows must be dragged once more, so they become slabs again.
void TileViewsController::OpenRows(bool isAtOnce) {
  // Read before the flag changes, because IsRowCompact is false from then on. AreaOfSolved below
  // relies on the new value to give the banners full-sized areas.
  const bool wereCompact = IsRowCompact();
  _areRowsOpen = true;
  for (const auto& object : _field.Banners().Children()) {
    auto& banner = *object->Find<ColorCategoryView>();
    // The row is found from the middle of the banner's area. In a compact row that is 15 below the
    // cell's own middle, which must still lie within the same cell.
    const int y = _cells.GetCoordinates(banner.Area().Center()).y;
    object->Work().Start(banner.MakeWay(AreaOfSolved({0, y}, {_board.Size().columnCount - 1, y})));
  }
  for (const Tile& tile : _board.VisibleTiles()) {
    TileView& view = *At(tile.coordinates);
    view.PaintAs(TileView::Paint::Plain, {}, isAtOnce);
    if (!wereCompact) continue;
    // One that hasn't landed is in the player's hand, or on its way.
    view.HasLanded() ? view.SlideTo(view.StartPosition(), 1, StripTime) : view.ResizeTo(1, StripTime);
  }
}

// Leaves the first column to PaintExtraColumn, which colours it one row at a time; all other tiles
// get the colours of their own categories.
void TileViewsController::SettleRows() {
  for (const Tile& tile : _board.VisibleTiles()) {
    if (tile.coordinates.x == 0) continue;  // the extra category's
    At(tile.coordinates)
        ->PaintAs(TileView::Paint::Complete, GetColorCategoryData(_board.Level(), tile.category));
  }
}

// Covers the first column from row 0 to the row of the last visible tile: if that is at {3, 4},
// down to {0, 4}. It relies on the model listing a tile of the lowest row last, and on at least
// one tile being visible.
ColorCategoryView& TileViewsController::CreateExtraBanner() {
  return CreateBanner({0, 0}, {0, _board.VisibleTiles().back().coordinates.y}, GetExtraCategoryData(),
                      _board.Level().extraCategory);
}

void TileViewsController::Restore() {
  // Set before the loop, so that rows solved on a picture level aren't drawn together when the
  // extra phase is already on.
  _areRowsOpen = _board.IsExtraCategoryStarted();
  const auto showLater = [](ColorCategoryView& banner) -> Task<> {
    co_await Pause(banner.Object(), SpawnDelay + AfterSpawn);
    co_await banner.RollOutStrip(StripTime);
    co_await banner.RollOutBanner();
  };
  for (int y = 0; y < _board.Size().rowCount; ++y) {
    const Tile* first = _board.At({0, y});
    // The first tile speaks for its row: if it is marked as completed, the loop below expects a
    // view in every cell.
    if (!first || !first->isColorCategoryCompleted) continue;
    if (IsRowCompact()) DrawTogether(y, 0);
    auto& banner = CreateRowBanner(y, first->category);
    banner.Object().Work().Start(showLater(banner));
    for (TileView* tile : _rows[y]) {
      tile->PaintAs(TileView::Paint::Complete, GetColorCategoryData(_board.Level(), first->category), true);
    }
  }
  if (_board.IsExtraCategoryStarted()) {
    // Undoes the paint the loop has just applied. The extra banner has to come after it, since
    // OpenRows takes each existing banner for that of a row.
    OpenRows(true);
    auto& banner = CreateExtraBanner();
    banner.Object().Work().Start(showLater(banner));
  }
  PaintHints(true);
}

// Has to follow OpenRows, which paints every visible tile plain and would wipe the hints.
void TileViewsController::PaintHints(bool isAtOnce) {
  for (const Tile& tile : _board.VisibleTiles()) {
    if (tile.isColorHintActivate) {
      At(tile.coordinates)->PaintAs(TileView::Paint::ColorHint, ColorsOf(tile), isAtOnce);
    }
  }
}

// --- Board events ---

Task<> TileViewsController::Play(const BoardEvent& event) {
  // The Show tasks keep a reference to the event across their waits, so the event must live until
  // the returned task has ended.
  return std::visit([this](const auto& told) { return Show(told); }, event);
}

Task<> TileViewsController::Show(const TilesSwapped& event) {
  TileView& dragged = *Slot(event.dragged);
  TileView& other = *Slot(event.target);
  // The views were looked up before this, so dragged still means the tile that was moved. Only the
  // slots and homes change here; the event ends at once, while the tiles may still be on their
  // way.
  std::swap(Slot(event.dragged), Slot(event.target));
  dragged.SetStartPosition(_cells.GetPositionByCoordinates(event.target));
  other.SetStartPosition(_cells.GetPositionByCoordinates(event.dragged));
  other.PutDown();
  dragged.PutDown([this] { _haptics.Play(HapticsType::Selection); });
  co_return;
}

Task<> TileViewsController::Show(const TileFlipped& event) { return Turn(*At(event.place), event.word); }

// Takes the word by value, since ShowHint starts this task and returns, which ends the life of its
// own string.
Task<> TileViewsController::Turn(TileView& view, std::string word) {
  _sounds.Play(SfxPresetId::TilePickUp);
  _haptics.Play(HapticsType::Selection);
  view.AnimateFlip(std::move(word));
  co_await Wait(TileView::FlipTime);
  _haptics.Play(HapticsType::Selection);
}

// Must run before the row's RowCompleted, whose banner is already measured for the compact places.
// Every cell of the row needs a tile.
Task<> TileViewsController::ScaleAndMoveTilesForPictureLevels(int row) {
  if (!_board.Level().pictureLevel) co_return;
  const auto haveLanded = [&] { return std::ranges::all_of(_rows[row], &TileView::HasLanded); };
  co_await _field.GetScene().GetLoop().Until(haveLanded);  // a long way takes longer than a swap
  DrawTogether(row, CompactTime);
  co_await Wait(CompactTime);
}

Task<> TileViewsController::Show(const RowCompleted& event) {
  // A copy, so that the loop keeps to the same tiles across its waits even if the slots change
  // meanwhile.
  const Row row = _rows[event.row];
  const bool isPictureLevel = _board.Level().pictureLevel;
  auto& banner = CreateRowBanner(event.row, event.category);
  Engine::TaskScope& work = banner.Object().Work();
  const ColorCategoryData colors = GetColorCategoryData(_board.Level(), event.category);
  const float step = PaintStep(row.size());
  _haptics.Play(HapticsType::MediumImpact);
  _sounds.Play(SfxPresetId::ValidationProccess);
  work.Start(banner.RollOutStrip(PaintRowTime));
  for (int x = 0; x < std::ssize(row); ++x) {
    TileView& tile = *row[x];
    tile.PaintAs(TileView::Paint::Complete, colors);
    ClearMarks(tile, _board.ShownWord(*_board.At({x, event.row})));
    if (!isPictureLevel) tile.Bounce(PaintBounce);
    co_await Wait(step);
  }
  work.Start(banner.RollOutBanner());
  work.Start(banner.PlayGlare());
  // With four tiles the event lasts 4 * 0.125 s of painting, 2 * 0.125 s of pulses and 0.15 s of
  // rest: 0.9 s in all. The banner's own animations may go on after that.
  for (int pulse = 0; pulse < 2; ++pulse) {
    co_await Wait(step);
    _haptics.Play(HapticsType::MediumImpact);
  }
  co_await Wait(AfterPaintedRow);
}

// The row's tiles gather under the tile that was moved last, which turns into the merged tile.
Task<> TileViewsController::Show(const PictureRowMerged& event) {
  // Empties the whole row in one step, before any wait. Only the merged tile gets its slot back,
  // so the views destroyed below can no longer be reached through _rows.
  Row row = std::exchange(_rows[event.row], Row(_board.Size().columnCount));
  TileView& merged = *row[event.merged.coordinates.x];
  Slot(event.merged.coordinates) = &merged;
  const Vec2 home = merged.StartPosition();

  // For a row of four the sound falls on the moment the stack closes: 0.5 s of painting, three
  // gathering steps of 0.15 s and a last 0.15 s make 1.1 s.
  _field.Object().Work().Start(_sounds.PlayWithDelay(SfxPresetId::ValidationPicture, ValidationPictureDelay));
  _haptics.Play(HapticsType::LightImpact);
  for (std::size_t x = 0; x < row.size(); ++x) {
    row[x]->PaintAs(TileView::Paint::ColorHint, GetColorCategoryData(_board.Level(), event.category));
    // The words come from the event, one for each column, as the model has already replaced these
    // tiles.
    ClearMarks(*row[x], event.words[x]);
    co_await Wait(PaintStep(row.size()));
  }
  _haptics.Play(HapticsType::LightImpact);
  // Sorts by distance from the merged tile, the left one first at equal distance. With home at 250
  // and the others at 50, 150 and 350, the order is 250, 150, 350, 50. The merged tile has
  // distance 0 and so is always first.
  std::ranges::sort(row, {}, [&](TileView* tile) {
    const float x = tile->StartPosition().x;
    return std::pair(std::abs(x - home.x), x);
  });
  for (std::size_t gathered = 1; gathered < row.size(); ++gathered) {
    _sounds.Play(SfxPresetId::PopupOpened);
    row[gathered]->Object().SetSiblingIndex(0);
    // Each newcomer goes to the home place and lifts the earlier ones by a step: with gathered = 2
    // the merged tile is 30 above home, the next one 15, and the newest at 0.
    for (std::size_t i = 0; i <= gathered; ++i) {
      row[i]->SlideTo(home - Vec2{0, StackStep * static_cast<float>(gathered - i)}, 1, GatherTime);
    }
    co_await Wait(GatherTime);
    _haptics.Play(HapticsType::LightImpact);
  }
  for (TileView* tile : row) tile->SlideTo(home, 1, GatherTime);
  co_await Wait(GatherTime);
  _haptics.Play(HapticsType::LightImpact);
  for (TileView* tile : row) {
    if (tile != &merged) tile->Object().Destroy();
  }
  Write(merged, event.merged);
  merged.PaintAs(TileView::Paint::Plain, {});
  merged.Bounce(0.2f);
  co_await Wait(AfterMerge);
}

Task<> TileViewsController::Show(const BoardRefilled& event) {
  std::vector<TileView*> moving;
  // All views leave their old slots before any takes a new one, because the target of one move may
  // be the source of another. In a single pass, moving {0, 0} to {0, 1} first would overwrite the
  // tile that still has to leave {0, 1}.
  for (const auto& [from, to] : event.moves) moving.push_back(std::exchange(Slot(from), nullptr));
  for (std::size_t i = 0; i < moving.size(); ++i) {
    Slot(event.moves[i].to) = moving[i];
    moving[i]->SetStartPosition(_cells.GetPositionByCoordinates(event.moves[i].to));
    moving[i]->Drop();
  }
  _sounds.Play(SfxPresetId::NewTilesAfterValidation);
  co_await Wait(RefillTime);
  _haptics.Play(HapticsType::LightImpact);
  // Until here the cells of the new tiles are null in _rows, although the model has filled them
  // already.
  for (const Tile& tile : event.appeared) {
    TileView& view = Create(tile);
    view.Object().Work().Start(view.AnimateSpawn(0));
  }
  co_await Wait(AppearHapticDelay);
  _haptics.Play(HapticsType::LightImpact);
  co_await Wait(AfterAppearHaptic);
}

Task<> TileViewsController::Show(const ExtraPhaseStarted&) {
  // Goes first: it repaints all tiles plain, and it must not meet the extra banner among those of
  // the rows.
  OpenRows(false);
  PaintHints(false);  // a hint may have been used since the last row was complete
  auto& banner = CreateExtraBanner();
  _sounds.Play(SfxPresetId::ValidationColor);
  co_await banner.RollOutStrip(StripTime);
  banner.Object().Work().Start(banner.RollOutBanner());
}

Task<> TileViewsController::Show(const ExtraCategoryCompleted&) {
  SettleRows();
  _sounds.PlaySequence({{SfxPresetId::ValidationProccess, 1}, {SfxPresetId::ValidationColor}});
  PlayHapticWithDelay(HapticsType::LightImpact, ExtraCategoryHapticDelay);
  // Painting takes about 0.5 s, so the wait of 0.8 s normally decides the length and leaves room
  // for the pulse at 0.7 s.
  co_await Engine::AllOf(PaintExtraColumn(), Wait(ExtraCategoryTime));
}

Task<> TileViewsController::PaintExtraColumn() {
  for (const Row& row : _rows) {
    // A row without a tile in the first column is passed over without a wait, but still counts in
    // the step: five rows give 0.1 s each.
    if (!row.front()) continue;
    row.front()->PaintAs(TileView::Paint::Complete, GetExtraCategoryData());
    co_await Wait(PaintStep(_rows.size()));
  }
}

// The glare runs down the rows while the level is celebrated; the win screen doesn't wait for it.
Task<> TileViewsController::Show(const LevelCompleted&) {
  // Banners glare in the order of their layer's children: the third starts after 0.24 s.
  float delay = 0;
  for (const auto& banner : _field.Banners().Children()) {
    banner->Work().Start(PlayGlareAfter(*banner->Find<ColorCategoryView>(), delay));
    delay += NextGlare;
  }
  co_return;
}

Task<> TileViewsController::Show(const TilesHinted& event) {
  for (const Tile& tile : event.tiles) {
    // The event itself says which colours apply, because the model may have entered the extra
    // phase since the hint was given.
    ShowHint(tile, event.isExtraCategory ? GetExtraCategoryData()
                                         : GetColorCategoryData(_board.Level(), tile.category));
  }
  co_return;
}

Task<> TileViewsController::Show(const CipherWordRevealed& event) {
  ShowHint(event.tile, GetColorCategoryData(_board.Level(), event.tile.category));
  co_return;
}

void TileViewsController::ShowHint(const Tile& tile, const ColorCategoryData& colors) {
  TileView& view = *At(tile.coordinates);
  view.SetKind(KindOf(tile));
  const std::string word = _board.ShownWord(tile);
  // Only a double-sided tile that shows its other word is flipped. The flip runs on the tile's own
  // work, so paint and bounce below begin while it is still turning.
  if (_board.Specials().doubleSided.contains(tile.word) && view.Word() != word) {
    view.Object().Work().Start(Turn(view, word));
  } else {
    view.RevealCipherWords(word);
  }
  view.PaintAs(TileView::Paint::ColorHint, colors);
  view.Bounce(HintBounce);
}

}  // namespace Tilvane
