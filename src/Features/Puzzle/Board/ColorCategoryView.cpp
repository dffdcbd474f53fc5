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
constexpr float PennantOverlap = 28, TickOverlap = 34;

Engine::Task<> GrowTo(SceneObject& object, Vec2 from, Vec2 to, float seconds, Engine::Ease ease) {
  object.SetActive(true);
  return Engine::Animate(object, seconds, std::move(ease),
                         [=, &object](float part) { object.SetSize(Mix(from, to, part)); });
}

}  // namespace

void ColorCategoryView::Initialize(const Rect& tiles, SceneObject& stripLayer,
                                   const ColorCategoryData& colors, const std::string& name) {
  _area = tiles.Grown(StripMargin);
  _strip = &Object().Get("strip");
  _strip->SetPosition(_area.min);
  _strip->Find<Engine::Plate>()->SetColor(colors.borderColor);
  _strip->SetParent(stripLayer);
  SceneObject& glare = Object().Get("glare");
  glare.SetPosition(_area.min);
  glare.SetSize(_area.Size());

  _banner = &Object().Get(name.empty() ? "tick" : IsColumn() ? "extra-pennant" : "pennant");
  if (!name.empty()) _banner->Get<Engine::Label>("name").SetText(name);
  const float height = _banner->Size().y, overlap = name.empty() ? TickOverlap : PennantOverlap;
  _banner->SetPosition(_area.min + Vec2{0, overlap - height});
  if (!IsColumn()) SetPennantColors(*_banner->Find<Engine::Plate>(), colors);
}

Engine::Task<> ColorCategoryView::RollOutStrip(float seconds) {
  const Vec2 size = _area.Size();
  return GrowTo(*_strip, IsColumn() ? Vec2{size.x, 0} : Vec2{0, size.y}, size, seconds, Eases::Linear);
}

float ColorCategoryView::BannerWidth() const {
  Engine::SceneObject* const name = _banner->FindBelow("name");
  const float height = _banner->Size().y;
  return name ? PennantStart + name->PreferredSize().x + PennantEnd * height : height;
}

Engine::Task<> ColorCategoryView::RollOutBanner() {
  const float height = _banner->Size().y;
  return GrowTo(*_banner, {0, height}, {BannerWidth(), height}, PennantTime, Eases::OutBack);
}

Engine::Task<> ColorCategoryView::MakeWay() {
  const Vec2 farEnd{_area.max.x - BannerWidth(), _banner->Place().position.y};
  return Engine::MoveTo(*_banner, farEnd, PennantTime, Eases::InOutQuad);
}

Engine::Task<> ColorCategoryView::PlayGlare() {
  SceneObject& glare = Object().Get("glare");
  SceneObject& gleam = Object().Get("gleam");
  const float reach = gleam.Size().y / 2;
  glare.SetActive(true);
  co_await Engine::Animate(gleam, GlareTime, Eases::InOutQuad,
                           [&, reach, width = _area.Size().x](float part) {
                             gleam.SetPosition({Mix(-reach, width + reach, part), 0});
                           });
  glare.SetActive(false);
}

}  // namespace Tilvane
