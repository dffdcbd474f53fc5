/*
 * Draws the strip behind a group of tiles and the pennant with its name, and animates both.
 * Initialize must come first: it sets the area that the other methods measure from and finds the
 * two objects. It also moves the strip to another layer, while the pennant keeps its parent.
 * MakeWay replaces the area, so a glare played after it covers the new one.
 */
#include "Features/Puzzle/Board/ColorCategoryView.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Plate.h"

namespace Tilvane {

using Engine::Mix;
using Engine::Rect;
using Engine::SceneObject;
using Engine::Vec2;
namespace Eases = Engine::Eases;

namespace {

constexpr float StripMargin = 12;  // beyond the tiles
constexpr float PennantTime = 0.35f, GlareTime = 0.6f;
constexpr float PennantStart = 24;  // before its text
constexpr float PennantEnd = 0.7f;  // after it, in parts of its height
constexpr float PennantOverlap = 28;

// The object is captured by reference and must outlive the task. An ease that overshoots takes the
// size past its target for a moment.
Engine::Task<> GrowTo(SceneObject& object, Vec2 from, Vec2 to, float seconds, Engine::Ease ease) {
  object.SetActive(true);
  return Engine::Animate(object, seconds, std::move(ease),
                         [=, &object](float part) { object.SetSize(Mix(from, to, part)); });
}

}  // namespace

void ColorCategoryView::Initialize(const Rect& tiles, SceneObject& stripLayer,
                                   const ColorCategoryData& colors, const std::string& name) {
  // Set before IsColumn and PennantPlace are used below, since both read it.
  _area = tiles.Grown(StripMargin);
  _strip = &Object().Get("strip");
  _strip->SetPosition(_area.min);
  _strip->Find<Engine::Plate>()->SetColor(colors.borderColor);
  _strip->SetParent(stripLayer);
  _pennant = &Object().Get(IsColumn() ? "extra-pennant" : "pennant");
  _pennant->Get<Engine::Label>("name").SetText(name);
  _pennant->SetPosition(PennantPlace());
  if (!IsColumn()) SetPennantColors(*_pennant->Find<Engine::Plate>(), colors);
}

// The overlap stays 28 whatever the pennant's height: one that is 60 high is placed 32 above the
// area's top.
Vec2 ColorCategoryView::PennantPlace() const {
  return _area.min + Vec2{0, PennantOverlap - _pennant->Size().y};
}

Engine::Task<> ColorCategoryView::RollOutStrip(float seconds) {
  const Vec2 size = _area.Size();
  return GrowTo(*_strip, IsColumn() ? Vec2{size.x, 0} : Vec2{0, size.y}, size, seconds, Eases::Linear);
}

// A text 100 wide on a pennant 40 high gives 24 + 100 + 28 = 152.
float ColorCategoryView::BannerWidth() const {
  return PennantStart + _pennant->Get("name").PreferredSize().x + PennantEnd * _pennant->Size().y;
}

Engine::Task<> ColorCategoryView::RollOutBanner() {
  const float height = _pennant->Size().y;
  return GrowTo(*_pennant, {0, height}, {BannerWidth(), height}, PennantTime, Eases::OutBack);
}

Engine::Task<> ColorCategoryView::MakeWay(const Rect& tiles) {
  // The new area is stored first because PennantPlace reads it; the old one remains the start of
  // the strip's movement.
  const Rect from = std::exchange(_area, tiles.Grown(StripMargin));
  const Vec2 farEnd{_area.max.x - BannerWidth(), PennantPlace().y};
  return Engine::Animate(Object(), PennantTime, Eases::InOutQuad,
                         [=, this, pennantFrom = _pennant->Place().position](float part) {
                           _pennant->SetPosition(Mix(pennantFrom, farEnd, part));
                           _strip->SetPosition(Mix(from.min, _area.min, part));
                           _strip->SetSize(Mix(from.Size(), _area.Size(), part));
                         });
}

Engine::Task<> ColorCategoryView::PlayGlare() {
  SceneObject& glare = Object().Get("glare");
  glare.SetPosition(_area.min);
  glare.SetSize(_area.Size());
  SceneObject& gleam = Object().Get("gleam");
  // A gleam 80 high runs from -40 to 540 over an area 500 wide.
  const float reach = gleam.Size().y / 2;
  glare.SetActive(true);
  co_await Engine::Animate(gleam, GlareTime, Eases::InOutQuad,
                           [&, reach, width = _area.Size().x](float part) {
                             gleam.SetPosition({Mix(-reach, width + reach, part), 0});
                           });
  glare.SetActive(false);
}

}  // namespace Tilvane
