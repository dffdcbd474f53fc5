/*
 * Draws a word from five numbers: how far it has appeared, been lifted, turned into its card look,
 * flashed and tilted. Change animates one of them and calls Refresh at every step, which rebuilds
 * the whole look, so several changes can run together without undoing each other. Appearing has
 * its own movement and can go on beside a drag, while drags and flights share the other one.
 * Flights are built from FlyTo, and Land finishes them by putting the tile into its slot and then
 * reporting back.
 */
#include "Features/Modes/Trivia/Views/TriviaTileAnimator.h"

#include "Engine/Async/Combine.h"
#include "Features/Modes/Trivia/Content/TriviaCategoryStyleSettings.h"

namespace Tilvane::Trivia {

using Engine::Mix;
using Engine::Plate;
using Engine::SceneObject;
using Engine::Task;
namespace Eases = Engine::Eases;

namespace {

constexpr int Columns = 6;
constexpr float AppearMinDelay = 0.3f, AppearDelayStep = 0.1f, AppearDuration = 0.5f;
constexpr float LiftDuration = 0.3f, LowerDuration = 0.2f, MoveDuration = 0.3f, ColorDuration = 0.3f;
constexpr float LiftedScale = 0.1f;  // more than on the table
constexpr float LiftedTurn = -4, ShakeTurn = 10;
constexpr int ShakeCount = 3;
constexpr float HintBorderWidth = 6;
constexpr Engine::Color PaintedWord{1, 1, 1, 1};

}  // namespace

void TriviaTileHintView::SetHintColor(const TriviaCategoryStyleSetting& styleSetting) {
  _colors = {styleSetting.MainColor, styleSetting.ContainerColor, styleSetting.BorderColor};
}

void TriviaTileHintView::Paint(Plate::Look& face, Engine::Color& word) const {
  // Without a hint the look and the word colour pass through unchanged.
  if (!_colors) return;
  face.top = face.bottom = _colors->face;
  face.lip = _colors->lip;
  face.border = _colors->border;
  face.borderWidth = HintBorderWidth;
  word = PaintedWord;
}

// The field look and word colour are copied now, because Refresh later overwrites them on the same
// widgets. The inCard plate serves only as a sample of the card look.
TriviaTileAnimator::TriviaTileAnimator(SceneObject& tile)
    : _tile(tile),
      _body(tile.Get("body")),
      _liftedShadow(tile.Get("lifted")),
      _face(tile.Get<Plate>("face")),
      _fieldWord(tile.Get<Engine::Label>("fieldWord")),
      _cardWord(tile.Get<Engine::Label>("cardWord")),
      _wordColor(_fieldWord.GetColor()),
      _fieldLook(_face.GetLook()),
      _cardLook(tile.Get<Plate>("inCard").GetLook()) {}

void TriviaTileAnimator::InitializeAnimator() {
  _appeared = _lift = 0;
  Refresh();
}

void TriviaTileAnimator::SetHintColor(const TriviaCategoryStyleSetting& styleSetting) {
  _hintView.SetHintColor(styleSetting);
  Refresh();
}

void TriviaTileAnimator::Fill(SceneObject& slot) {
  _tile.SetParent(slot);
  // Anchors at opposite corners stretch the tile over the slot, so it follows the slot's size from
  // now on.
  _tile.SetPlace({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
}

void TriviaTileAnimator::PutTileToCategoryWithoutAnimation(SceneObject& slot, bool isLastTileForCategory) {
  // The last word of a category loses its card shadow. This changes the tile's own copy of the
  // look and nothing here restores it.
  if (isLastTileForCategory) _cardLook.shadow.a = 0;
  _appeared = _inCard = 1;
  Fill(slot);
  Refresh();
}

void TriviaTileAnimator::PlayTileAppearAnimationWithDelay(int containerIndex) {
  // The delay depends on the column alone: index 8 is in column 2 and waits 0.3 + 2 * 0.1 = 0.5
  // seconds, just like index 2 above it.
  _appearing.Start(Appear(AppearMinDelay + AppearDelayStep * static_cast<float>(containerIndex % Columns)));
}

void TriviaTileAnimator::PlayDragStartAnimation() {
  // A word that is grabbed before it has appeared catches up.
  if (_appeared < 1) _appearing.Start(Change(_appeared, 1, LiftDuration, Eases::OutExpo));
  // Starts from the current lift, so a tile caught while it is being lowered rises from where it
  // is.
  _tileSequence.Start(Change(_lift, 1, LiftDuration, Eases::OutExpo));
}

void TriviaTileAnimator::PlayMoveTileBackToFieldAnimation(SceneObject& fieldSlot, Callback onComplete) {
  // The tile is lowered in 0.2 seconds but flies for 0.3, so it is flat before it arrives.
  _tileSequence.Start(Land(FlyTo(fieldSlot, 0, LowerDuration), fieldSlot, std::move(onComplete)));
}

void TriviaTileAnimator::PlayMoveTileToCategoryWithSuccessAnimation(SceneObject& slot,
                                                                    bool isLastTileForCategory,
                                                                    Callback onComplete) {
  if (isLastTileForCategory) _cardLook.shadow.a = 0;
  _tileSequence.Start(Land(Succeed(slot), slot, std::move(onComplete)));
}

void TriviaTileAnimator::PlayMoveTileToCategoryWithFailAnimation(SceneObject& slot, SceneObject& fieldSlot,
                                                                 Callback onComplete) {
  _tileSequence.Start(Land(Fail(slot, fieldSlot), fieldSlot, std::move(onComplete)));
}

Task<> TriviaTileAnimator::Appear(float delay) {
  co_await Engine::Pause(_tile, delay);
  co_await Change(_appeared, 1, AppearDuration, Eases::OutCubic);
}

Task<> TriviaTileAnimator::Succeed(SceneObject& slot) {
  _flashLook = _tile.Get<Plate>("success").GetLook();
  co_await FlyTo(slot, 1, MoveDuration);
  co_await Change(_flash, 1, ColorDuration);
  // The hint is dropped while the flash is at 1 and covers the face and the word completely, so
  // the switch can't be seen. The flash then fades to the plain card look.
  _hintView.Clear();
  co_await Change(_flash, 0, ColorDuration);
}

Task<> TriviaTileAnimator::Fail(SceneObject& slot, SceneObject& fieldSlot) {
  _flashLook = _tile.Get<Plate>("failure").GetLook();
  co_await FlyTo(slot, 1, MoveDuration);
  // The shake takes three steps of 0.1 seconds and one more to straighten up, 0.4 in all, against
  // 0.3 for the flash. Waiting for both keeps the tile from flying back tilted.
  co_await Engine::AllOf(Change(_flash, 1, ColorDuration), Shake());
  co_await Change(_flash, 0, ColorDuration);
  co_await FlyTo(fieldSlot, 0, MoveDuration);
}

Task<> TriviaTileAnimator::Shake() {
  constexpr float Step = ColorDuration / ShakeCount;
  // Turns to 10, -10 and 10 degrees, each time from the angle reached before.
  for (int i = 0; i < ShakeCount; ++i) co_await Change(_tilt, i % 2 == 0 ? ShakeTurn : -ShakeTurn, Step);
  co_await Change(_tilt, 0, Step);
}

// Position and size are read when this is called, so the tile must already be in the layer it
// flies in. The slot is kept by reference and has to outlive the flight.
Task<> TriviaTileAnimator::FlyTo(SceneObject& slot, float inCard, float liftSeconds) {
  // The slot is looked at in every frame, since its card may still be growing.
  auto move = [this, &slot, from = _tile.CanvasPosition(), size = _tile.Size()](float part) {
    _tile.SetSize(Mix(size, slot.Size(), part));
    _tile.SetCanvasPosition(Mix(from, slot.CanvasPosition(), part));
  };
  // Travel, look and lift run together, and the flight ends with the slowest of them.
  return Engine::AllOf(Engine::Animate(_tile, MoveDuration, Eases::OutQuad, move),
                       Change(_inCard, inCard, MoveDuration), Change(_lift, 0, liftSeconds));
}

Task<> TriviaTileAnimator::Land(Task<> flight, SceneObject& slot, Callback onComplete) {
  co_await std::move(flight);
  // Fill comes before the callback, so whoever is told of the landing already finds the tile among
  // the slot's children. A flight that is replaced gets to neither.
  Fill(slot);
  if (onComplete) onComplete();
}

// Takes the current value as the start, so an interrupted change continues without a jump. The
// value is written through a reference in later frames, so it must be a field and not a local.
Task<> TriviaTileAnimator::Change(float& value, float to, float seconds, Engine::Ease ease) {
  return Engine::Animate(_tile, seconds, std::move(ease), [this, &value, from = value, to](float part) {
    value = Mix(from, to, part);
    Refresh();
  });
}

void TriviaTileAnimator::Refresh() {
  _body.SetAlpha(_appeared);
  // A fully lifted tile has a scale of 1.1, and one that has not appeared has 0 whatever its lift.
  _body.SetScale(_appeared * (1 + LiftedScale * _lift));
  _body.SetTurn(LiftedTurn * _lift + _tilt);
  _liftedShadow.SetAlpha(_lift);

  // The layers go on in a fixed order: field or card look first, the hint colours over it, the
  // flash over both. That is why a flash of 1 hides a hint.
  Plate::Look look = Mix(_fieldLook, _cardLook, _inCard);
  Engine::Color word = _wordColor;
  _hintView.Paint(look, word);
  _face.SetLook(_flash > 0 ? Mix(look, _flashLook, _flash) : look);

  // The word is set twice, for the tall tile and the wide one, so that a flight lays out no text.
  const bool isWide = _inCard > 0.6f;
  // Exactly one of the labels is active. On a flight from the field the switch comes early, since
  // OutQuad passes 0.6 after about 0.11 of the 0.3 seconds.
  _fieldWord.Object().SetActive(!isWide);
  _cardWord.Object().SetActive(isWide);
  (isWide ? _cardWord : _fieldWord).SetColor(Mix(word, PaintedWord, _flash));
}

}  // namespace Tilvane::Trivia
