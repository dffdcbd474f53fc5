/*
 * Builds one cell per level over a part's picture and tracks which cell is selected. Cells are
 * fixed at Init: progress decides whether a cell still covers its piece, and the lock decides
 * whether it can be tapped. Select and Deselect switch the whole grid, and each tap runs through
 * SelectCell, which moves the mark and emits CellSelected for the screen.
 */
#include "Features/Modes/Events/EventScreenGrid.h"

#include <algorithm>

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Layout.h"
#include "Engine/Widgets/ProgressBar.h"

namespace Tilvane {

namespace {

constexpr Engine::Vec2 GridFullCellSize{300, 300};  // of the smallest grid

void SetInteractable(Engine::SceneObject& object, bool isInteractable) {
  // Reads the group, changes one field and writes it back, so that its other settings stay.
  Engine::Group group = object.GetGroup();
  group.isInteractable = isInteractable;
  object.SetGroup(group);
}

}  // namespace

void EventScreenGridCell::Init(int eventLevelIndex, float progress, float scale, bool isUnlocked) {
  _eventLevelIndex = eventLevelIndex;
  _progress = progress;
  // A completed cell turns transparent but stays in the layout, so the remaining cells keep their
  // places.
  Object().SetAlpha(IsCompleted() ? 0 : 1);
  SetInteractable(Object(), isUnlocked && !IsCompleted());
  Object().Get("scalable").SetScale(scale);
  Object().Get("fill").SetActive(isUnlocked);
  Object().Get("unplayable").SetActive(!isUnlocked);
  Object().Get("vane").SetActive(isUnlocked);
  Object().Get("lock").SetActive(!isUnlocked);
  auto& bar = Object().Get<Engine::ProgressBar>("progress");
  bar.SetValue(progress);
  bar.Object().SetActive(isUnlocked && IsBegun());
  if (bar.Object().IsActive()) Object().Get("vane").SetPosition({0, -44});
}

void EventScreenGridCell::MarkSelected() { Object().Get("selection").SetActive(true); }
void EventScreenGridCell::MarkDeselected() { Object().Get("selection").SetActive(false); }

Engine::Signal<>& EventScreenGridCell::Clicked() const { return Object().Find<Engine::Button>()->Clicked; }

void EventScreenGrid::Init(const EventGridData& data) {
  SetInteractable(Object(), false);
  Object().Get<Engine::Image>("image").SetAddress(data.picture);
  // Keeps the picture's area the same for each size: side 3 gives scale 1 and 3 * 300 = 900, side
  // 5 gives 0.6 and 5 * 180 = 900.
  const float scale = static_cast<float>(EventStageSize::Small) / static_cast<float>(data.part.Side());
  auto& layout = Object().Get<Engine::Grid>("cells");
  layout.columns = data.part.Side();
  layout.cell = GridFullCellSize * scale;

  std::vector<EventScreenGridCell*> cells;
  // Levels are numbered by position, so the progress list must hold the part's levels in order
  // without gaps.
  for (int level = data.part.firstLevelIndex; const float progress : data.progress) {
    auto* cell = _templates.Create("EventScreenGridCell", layout.Object()).Find<EventScreenGridCell>();
    cell->Init(level++, progress, scale, data.isUnlocked);
    _clicks.push_back(cell->Clicked().Subscribe([this, cell] { SelectCell(cell); }));
    cells.push_back(cell);
  }
  // Leaves the first cell null, so that selecting a locked grid selects nothing.
  if (!data.isUnlocked) return;
  const auto unfinished = std::ranges::find(cells, false, &EventScreenGridCell::IsCompleted);
  _firstCell = unfinished != cells.end() ? *unfinished : cells.at(0);
}

void EventScreenGrid::Select() {
  SetInteractable(Object(), true);
  SelectCell(_firstCell);
}

void EventScreenGrid::Deselect() {
  SetInteractable(Object(), false);
  if (EventScreenGridCell* cell = std::exchange(_selectedCell, nullptr)) cell->MarkDeselected();
}

void EventScreenGrid::SelectCell(EventScreenGridCell* cell) {
  if (_selectedCell) _selectedCell->MarkDeselected();
  _selectedCell = cell;
  if (cell) cell->MarkSelected();
  // Emitted for a null cell too, so that the listener can react to a locked grid.
  CellSelected();
}

}  // namespace Tilvane
