/*
 * Animates a single tile. Movements can run side by side because they write separate factors, such
 * as the lift, the sway or the row size, which Refresh combines into the scale, turn, shadow and
 * look. The position is set directly instead, by whatever runs under _moving. Lifting, hovering,
 * painting and resizing start from the current value, so an interrupted one continues without a
 * jump. Awake has to find the parts and Initialize to set the layers before a tile is lifted or
 * put down.
 */
#include "Features/Puzzle/Board/TileView.h"

#include <cmath>
#include <numbers>

#include "Engine/Core/EnumName.h"
#include "Engine/Templates/Templates.h"
#include "Features/Puzzle/Board/TileWord.h"
#include "Features/Puzzle/Keys/ChestQuestKeyView.h"

namespace Tilvane {

using Engine::Animate;
using Engine::Mix;
using Engine::SceneObject;
using Engine::Vec2;
namespace Eases = Engine::Eases;

namespace {

constexpr float LiftTime = 0.12f, HoverTime = 0.2f, PaintTime = 0.166f, SpawnTime = 0.5f;
constexpr float BounceTime = 0.3f, RevealTime = 0.5f, HideMarkTime = 0.2f;
constexpr float SpawnGrowth = 0.4f;  // of the out-back overshoot, whose full size would reach the neighbours
constexpr float HopLift = 0.4f;      // half-way to another cell
constexpr float TouchedLift = 0.5f;  // before the finger has moved
constexpr float LiftedScale = 0.1f;  // more than on the table
constexpr float LiftedTurn = -4;     // degrees
constexpr float RefuseTime = 0.35f, RefuseTurn = 6;
constexpr float DropPrepareTime = 0.15f, DropMoveTime = 0.35f, DropSettleTime = 0.1f, DropShadowTime = 0.2f;
constexpr float DropRise = 15, DropHeight = 0.9f;
constexpr float HoverHeight = 10;
constexpr float AboveFinger = 0.9f;  // of its height: the word below it stays readable

// The glide time grows with the distance, but only slowly.
float GlideTime(float distance) { return distance / (std::exp(distance / 1480) * 1800); }

}  // namespace

void TileView::Awake() {
  _shadow = &Object().Get<Engine::Plate>("shadow");
  _face = &Object().Get<Engine::Plate>("face");
  _word = &Object().Get<Engine::Label>("word");
  _picture = &Object().Get<Engine::Image>("picture");
  // Must be read before anything is painted: _look is where the first painting starts from, and
  // _plainWord is the colour that Paint::Plain returns to.
  _look = _face->GetLook();
  _lookBelow = Object().Get<Engine::Plate>("below").GetLook();
  _plainWord = _word->GetColor();
}

void TileView::Initialize(Vec2 size, SceneObject& layer, SceneObject& upperLayer) {
  _layer = &layer;
  _upperLayer = &upperLayer;
  Engine::Placement place = Object().Place();
  place.anchorMin = place.anchorMax = {0, 0};
  place.size = size;
  Object().SetPlace(place);
}

void TileView::SetWord(const std::string& word) {
  WriteTileWord(*_word, word);
  _word->Object().SetActive(true);
  _picture->Object().SetActive(false);
}

void TileView::SetPicture(const std::string& address) {
  _picture->SetAddress(address);
  _picture->Object().SetActive(true);
  _word->Object().SetActive(false);
}

void TileView::SetPosition(Vec2 position) {
  // A glide or slide that is still running would overwrite the position at its next step.
  _moving.Stop();
  Object().SetPosition(position);
}

void TileView::SetKind(Kind kind) {
  const auto show = [](SceneObject& part, bool isShown) {
    // Ends a fade left over from an earlier call, which would otherwise make a part transparent
    // that is now shown again.
    part.Work().Cancel();
    if (isShown) {
      part.SetActive(true);
      part.SetAlpha(1);
    } else if (part.IsActive()) {
      part.Work().Start(Engine::FadeTo(part, 0, HideMarkTime));
    }
  };
  show(Object().Get("back"), kind == Kind::DoubleSided);
  show(Object().Get("mark"), kind != Kind::Plain);
  // The marks are left as they are, so that the last one stays visible while their parent fades
  // out.
  if (kind == Kind::Plain) return;
  for (const auto& mark : Object().Get("mark").Children())
    mark->SetActive(mark->Name() == Engine::NameOf(kind));
}

void TileView::AddKey(Engine::Templates& templates) {
  templates.Create(ChestQuestKeyView::Address, _face->Object());
}

void TileView::CollectKey() {
  if (SceneObject* key = Object().FindBelow(ChestQuestKeyView::Address))
    key->Find<ChestQuestKeyView>()->KeyCollected(*_upperLayer->Parent());
}

// --- Input ---

void TileView::Touch() {
  Object().SetParent(*_upperLayer);
  LiftTo(TouchedLift, LiftTime);
}

void TileView::PickUp(Vec2 finger) {
  Object().SetParent(*_upperLayer);
  LiftTo(1, LiftTime);
  _finger = finger;
  // Only the offset from the finger is animated. Each step reads _finger anew, so Follow can move
  // the tile during the lift. A tile 100 high ends with its centre 90 above the finger.
  _moving.Start(Animate(Object(), LiftTime, Eases::OutQuad,
                        [this, from = Object().Place().position - finger](float part) {
                          _fromFinger = Mix(from, Vec2{0, -AboveFinger * Object().Size().y}, part);
                          Object().SetPosition(_finger + _fromFinger);
                        }));
}

void TileView::Follow(Vec2 finger) {
  _finger = finger;
  Object().SetPosition(_finger + _fromFinger);
}

void TileView::PutDown(std::function<void()> landed) {
  Object().SetParent(*_upperLayer);
  _moving.Start(Glide(std::move(landed)));
}

Engine::Task<> TileView::Glide(std::function<void()> landed) {
  const Vec2 from = Object().Place().position;
  const float distance = (_startPosition - from).Length();
  // There is no hop in the tile's own cell, 0.2 at a distance of 100 and the full 0.4 from 200 on.
  const float hop = HopLift * std::min(distance / 200, 1.0f);
  // LiftTo also writes _lift and would work against the steps below.
  _lifting.Stop();
  // GlideTime gives about 0.22 s for a distance of 600, but only 0.10 s for 200, where LiftTime
  // raises it to 0.12 s.
  co_await Animate(Object(), std::max(GlideTime(distance), LiftTime), Eases::OutCubic,
                   [=, this, lift = _lift](float part) {
                     Object().SetPosition(Mix(from, _startPosition, part));
                     // The sine is 0 at both ends, so the hop adds height on the way and still
                     // leaves the lift at 0 on landing.
                     _lift = Mix(lift, 0.0f, part) + hop * std::sin(part * std::numbers::pi_v<float>);
                     Refresh();
                   });
  Object().SetParent(*_layer);
  if (landed) landed();
}

void TileView::Refuse() {
  _swaying.Start(Animate(Object(), RefuseTime, Eases::Linear, [this](float part) {
    // Two full swings that die away: an eighth of the way through, the turn is 5.25 degrees, and
    // it ends at 0.
    _sway = RefuseTurn * std::sin(part * 4 * std::numbers::pi_v<float>) * (1 - part);
    Refresh();
  }));
}

void TileView::EnableCheckMouseOver(bool isOver) {
  _hovering.Start(Animate(Object(), HoverTime, Eases::OutQuad, [=, this, from = _below](float part) {
    _below = Mix(from, isOver ? 1.0f : 0.0f, part);
    Refresh();
  }));
}

void TileView::LiftTo(float lift, float seconds) {
  _lifting.Start(Animate(Object(), seconds, Eases::OutQuad, [=, this, from = _lift](float part) {
    _lift = Mix(from, lift, part);
    Refresh();
  }));
}

// --- Board events ---

void TileView::PaintAs(Paint paint, const ColorCategoryData& colors, bool isAtOnce) {
  _paint = paint;
  Engine::Plate::Look look = Object().Get<Engine::Plate>(Engine::NameOf(paint)).GetLook();
  if (paint != Paint::Plain) {
    look.top = look.bottom = colors.backgroundColor;
    look.border = look.lip = colors.borderColor;
  }
  const Engine::Color word = paint == Paint::Plain ? _plainWord : GetWordColor(colors);
  _painting.Start(Animate(Object(), isAtOnce ? 0 : PaintTime, Eases::OutQuad,
                          [=, this, from = _look, wordFrom = _word->GetColor()](float part) {
                            _look = Mix(from, look, part);
                            _word->SetColor(Mix(wordFrom, word, part));
                            Refresh();
                          }));
}

Engine::Task<> TileView::AnimateSpawn(float delay) {
  _size = 0;
  // Shrinks the tile to nothing before the delay, or it would be visible while it waits.
  Refresh();
  co_await Engine::Pause(Object(), delay);
  co_await Animate(Object(), SpawnTime, Eases::OutBack, [this](float part) {
    // OutBack takes part past 1; a part of 1.1 gives a size of 1.04.
    _size = part > 1 ? Mix(1.0f, part, SpawnGrowth) : part;
    Refresh();
  });
}

void TileView::AnimateFlip(std::string word) {
  // Kept in a member rather than passed on, so that RevealCipherWords can still replace it before
  // the middle of the flip.
  _nextWord = std::move(word);
  _flipping.Start(TurnOver());
}

Engine::Task<> TileView::TurnOver() {
  const auto turn = [this](float from, float to, Engine::Ease ease) {
    return Animate(Object(), FlipTime / 2, std::move(ease), [=, this](float part) {
      _width = Mix(from, to, part);
      Refresh();
    });
  };
  // Starts at the current width, so a flip that interrupts another doesn't jump. The word changes
  // at width 0, where the change can't be seen.
  co_await turn(_width, 0, Eases::InQuad);
  SetWord(_nextWord);
  co_await turn(0, 1, Eases::OutQuad);
}

void TileView::SlideTo(Vec2 position, float size, float seconds) {
  ResizeTo(size, seconds);
  _moving.Start(Engine::MoveTo(Object(), position, seconds, Eases::OutSine));
}

void TileView::ResizeTo(float size, float seconds) {
  _resizing.Start(Animate(Object(), seconds, Eases::OutSine, [=, this, from = _rowSize](float part) {
    _rowSize = Mix(from, size, part);
    Refresh();
  }));
}

void TileView::Drop() { _moving.Start(AnimateDrop()); }

Engine::Task<> TileView::AnimateDrop() {
  const auto change = [this](Vec2 position, float height, float seconds) {
    return Animate(Object(), seconds, Eases::OutQuad,
                   [=, this, from = Object().Place().position, heightFrom = _height](float part) {
                     _height = Mix(heightFrom, height, part);
                     Object().SetPosition(Mix(from, position, part));
                     Refresh();
                   });
  };
  // The shadow fades alongside and isn't awaited. Meanwhile the tile rises by 15 and flattens to
  // 0.9 of its height, moves to its cell and regains its height, which takes 0.6 s in all.
  EnableTileDropState(true);
  co_await change(Object().Place().position - Vec2{0, DropRise}, DropHeight, DropPrepareTime);
  co_await change(_startPosition, DropHeight, DropMoveTime);
  co_await change(_startPosition, 1, DropSettleTime);
  EnableTileDropState(false);
}

void TileView::EnableTileDropState(bool isDropping) {
  _shading.Start(Animate(Object(), DropShadowTime, Eases::OutQuad, [=, this, from = _dropShadow](float part) {
    _dropShadow = Mix(from, isDropping ? 1.0f : 0.0f, part);
    Refresh();
  }));
}

void TileView::Bounce(float growth) {
  _sizing.Start(Animate(Object(), BounceTime, Eases::Linear, [=, this](float part) {
    _size = 1 + growth * std::sin(part * std::numbers::pi_v<float>);
    Refresh();
  }));
}

void TileView::RevealCipherWords(const std::string& word) {
  // Set before the early return, so that a flip in progress turns up the new word even if the text
  // shown now needs no fade.
  _nextWord = word;
  if (!_word->Object().IsActive() || _word->Text() == word) return;
  // The tile and the text are parameters, not captures: the coroutine keeps its parameters, while
  // the lambda itself is gone after this statement.
  _writing.Start([](TileView& tile, std::string text) -> Engine::Task<> {
    co_await Engine::FadeTo(tile._word->Object(), 0, RevealTime / 2);
    tile.SetWord(text);
    co_await Engine::FadeTo(tile._word->Object(), 1, RevealTime / 2);
  }(*this, word));
}

void TileView::Refresh() {
  // Starting from the current placement keeps the position that a movement has set.
  Engine::Placement place = Object().Place();
  // The factors multiply: a fully lifted tile with a row size of 0.8 gets a scale of 0.88.
  const float scale = _size * _rowSize * (1 + LiftedScale * _lift);
  place.scale = {scale * _width, scale * _height};
  place.turn = LiftedTurn * _lift + _sway;
  Object().SetPlace(place);
  _shadow->Object().SetAlpha(std::max(_lift, _dropShadow));
  _face->Object().SetPosition({0, -HoverHeight * _below});
  Engine::Plate::Look look = _look;
  if (_below > 0) {
    Engine::Plate::Look below = _lookBelow;
    // A painted tile keeps its own colours at the top and bottom while another hovers over it, and
    // takes only the rest from the hover look.
    if (_paint != Paint::Plain) std::tie(below.top, below.bottom) = std::pair(_look.top, _look.bottom);
    look = Mix(_look, below, _below);
  }
  _face->SetLook(look);
}

}  // namespace Tilvane
