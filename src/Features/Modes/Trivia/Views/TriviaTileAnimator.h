#pragma once

#include <functional>
#include <optional>

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Plate.h"

namespace Tilvane::Trivia {

struct TriviaCategoryStyleSetting;

// The colours of a hinted word, if it is one.
class TriviaTileHintView {
 public:
  void SetHintColor(const TriviaCategoryStyleSetting& styleSetting);
  void Clear() { _colors.reset(); }
  void Paint(Engine::Plate::Look& face, Engine::Color& word) const;

 private:
  struct Colors {
    Engine::Color face, lip, border;
  };
  std::optional<Colors> _colors;
};

// The look and the movements of a word. A drag or a flight replaces the one before, whose callback is then
// never called. A flight begins in the drag layer and ends with the tile as a child of its slot.
class TriviaTileAnimator {
 public:
  using Callback = std::function<void()>;

  explicit TriviaTileAnimator(Engine::SceneObject& tile);

  void InitializeAnimator();  // hides it
  void SetHintColor(const TriviaCategoryStyleSetting& styleSetting);

  // Makes the tile a child of the slot, of the same size.
  void Fill(Engine::SceneObject& slot);
  void PutTileToCategoryWithoutAnimation(Engine::SceneObject& slot, bool isLastTileForCategory);

  void PlayTileAppearAnimation() { _appearing.Start(Appear(0)); }
  void PlayTileAppearAnimationWithDelay(int containerIndex);  // column after column

  void PlayDragStartAnimation();
  void PlayMoveTileBackToFieldAnimation(Engine::SceneObject& fieldSlot, Callback onComplete = {});
  void PlayMoveTileToCategoryWithSuccessAnimation(Engine::SceneObject& slot, bool isLastTileForCategory,
                                                  Callback onComplete);
  void PlayMoveTileToCategoryWithFailAnimation(Engine::SceneObject& slot, Engine::SceneObject& fieldSlot,
                                               Callback onComplete);

 private:
  Engine::Task<> Appear(float delay);
  Engine::Task<> Succeed(Engine::SceneObject& slot);
  Engine::Task<> Fail(Engine::SceneObject& slot, Engine::SceneObject& fieldSlot);
  Engine::Task<> Shake();
  Engine::Task<> FlyTo(Engine::SceneObject& slot, float inCard, float liftSeconds);
  Engine::Task<> Land(Engine::Task<> flight, Engine::SceneObject& slot, Callback onComplete);
  Engine::Task<> Change(float& value, float to, float seconds, Engine::Ease ease = Engine::Eases::OutQuad);
  void Refresh();

  Engine::SceneObject& _tile;
  Engine::SceneObject& _body;
  Engine::SceneObject& _liftedShadow;
  Engine::Plate& _face;
  Engine::Label& _fieldWord;
  Engine::Label& _cardWord;
  const Engine::Color _wordColor;
  const Engine::Plate::Look _fieldLook;
  Engine::Plate::Look _cardLook, _flashLook;
  TriviaTileHintView _hintView;

  float _appeared = 1;  // 0 before it appears
  float _lift = 0;      // 1 in the hand
  float _inCard = 0;    // 0 the field look, 1 the card look
  float _flash = 0;     // 1 in the colours of success or failure
  float _tilt = 0;      // degrees

  Engine::Movement _appearing, _tileSequence;
};

}  // namespace Tilvane::Trivia
