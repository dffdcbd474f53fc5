#pragma once

#include <string>
#include <vector>

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Templates.h"
#include "Features/Modes/Events/EventStageSize.h"

namespace Tilvane {

// The cover of one level's piece of the picture. It is gone once the level is complete.
class EventScreenGridCell : public Engine::Component {
 public:
  void Init(int eventLevelIndex, float progress, float scale, bool isUnlocked);
  void MarkSelected();
  void MarkDeselected();

  int EventLevelIndex() const { return _eventLevelIndex; }
  bool IsBegun() const { return _progress > 0; }
  bool IsCompleted() const { return _progress > 0.9999f; }
  Engine::Signal<>& Clicked() const;

 private:
  int _eventLevelIndex = 0;
  float _progress = 0;
};

struct EventGridData {
  EventPart part;
  std::string picture;
  bool isUnlocked = false;
  bool isComplete = false;
  std::vector<float> progress;  // of each level, from 0 to 1
};

// One part's picture under its cells. Only the selected grid takes taps and has a selected cell.
class EventScreenGrid : public Engine::Component {
 public:
  explicit EventScreenGrid(Engine::Templates& templates) : _templates(templates) {}

  void Init(const EventGridData& data);

  void Select();  // with its first unfinished cell, or else its first
  void Deselect();

  const EventScreenGridCell* SelectedCell() const { return _selectedCell; }  // null on a locked grid
  Engine::Signal<> CellSelected;

 private:
  void SelectCell(EventScreenGridCell* cell);

  Engine::Templates& _templates;
  EventScreenGridCell* _firstCell = nullptr;
  EventScreenGridCell* _selectedCell = nullptr;
  std::vector<Engine::Connection> _clicks;
};

}  // namespace Tilvane
