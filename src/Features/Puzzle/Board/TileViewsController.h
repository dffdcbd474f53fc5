#pragma once

#include <vector>

#include "Engine/Templates/Templates.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Puzzle/Board/BoardModel.h"
#include "Features/Puzzle/Board/ColorCategoryView.h"
#include "Features/Puzzle/Board/GameFieldController.h"
#include "Features/Puzzle/Board/TileView.h"
#include "Features/Puzzle/Board/TileViewsField.h"

namespace Tilvane {

// Shows a board on a field: first its current tiles, then each event. The model is always ahead of the
// animations.
class TileViewsController {
 public:
  TileViewsController(const BoardModel& board, TileViewsField& field, Engine::Templates& templates,
                      ISfxPlayer& sounds, IHapticsService& haptics);

  // Call it for each event in order. Ends when the next event may begin; remaining animations continue on
  // their own.
  Engine::Task<> Play(const BoardEvent& event);

  // On a picture level, the tiles of a solved row are drawn together before the row completes. They stay so
  // until the extra phase opens.
  Engine::Task<> ScaleAndMoveTilesForPictureLevels(int row);

  void PlayHapticWithDelay(HapticsType type, float seconds);
  void ClearBanners();

  TileView* At(Coordinates place) const;  // null for an empty cell and outside the board

 private:
  using Row = std::vector<TileView*>;

  TileView*& Slot(Coordinates place) { return _rows[place.y][place.x]; }
  TileView& Create(const Tile& tile);
  TileView::Kind KindOf(const Tile& tile) const;
  void Write(TileView& view, const Tile& tile) const;
  ColorCategoryData ColorsOf(const Tile& tile) const;
  bool IsRowCompact() const { return _board.Level().pictureLevel && !_areRowsOpen; }
  Engine::Vec2 PlaceInSolvedRow(Coordinates place) const;
  Engine::Rect AreaOfSolved(Coordinates first, Coordinates last) const;
  void DrawTogether(int row, float seconds);
  ColorCategoryView& CreateBanner(Coordinates first, Coordinates last, const ColorCategoryData& colors,
                                  const std::string& name);
  ColorCategoryView& CreateRowBanner(int y, const std::string& category);
  void OpenRows(bool isAtOnce);
  void SettleRows();
  ColorCategoryView& CreateExtraBanner();
  void PaintHints(bool isAtOnce);
  void ShowHint(const Tile& tile, const ColorCategoryData& colors);
  Engine::Task<> Turn(TileView& view, std::string word);
  Engine::Task<> PaintExtraColumn();
  void Restore();
  Engine::Task<> Wait(float seconds) { return Engine::Pause(_field.Object(), seconds); }

  Engine::Task<> Show(const TilesSwapped& event);
  Engine::Task<> Show(const TileFlipped& event);
  Engine::Task<> Show(const PictureRowMerged& event);
  Engine::Task<> Show(const BoardRefilled& event);
  Engine::Task<> Show(const RowCompleted& event);
  Engine::Task<> Show(const ExtraPhaseStarted& event);
  Engine::Task<> Show(const ExtraCategoryCompleted& event);
  Engine::Task<> Show(const LevelCompleted& event);
  Engine::Task<> Show(const TilesHinted& event);
  Engine::Task<> Show(const CipherWordRevealed& event);
  Engine::Task<> Show(const CategoryHinted&) { co_return; }  // shown by the screen

  const BoardModel& _board;
  TileViewsField& _field;
  const GameFieldController _cells;
  Engine::Templates& _templates;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  std::vector<Row> _rows;
  bool _areRowsOpen = false;  // for the extra phase
};

}  // namespace Tilvane
