/*
 * Draws a picture from an atlas page of its own, decoded at exactly the size in pixels that it
 * covers on the screen. A new address is decoded on a worker while a sprite is there to be shown;
 * otherwise Draw decodes it at once, as it does when the size or the atlas generation has changed.
 * Either way the result goes through Show, which swaps the pages and keeps the old pixels in
 * _retired for the next worker to free.
 */
#include "Features/Common/Widgets/StreamedImage.h"

#include <cmath>

#include "Engine/Core/Files.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/ScenePainter.h"

namespace Tilvane {

using Engine::Bitmap;
using Engine::Vec2;

namespace {

// A whole page of the atlas. Empty when the picture can't be read.
Bitmap LoadPage(const std::string& path, Vec2 pixels) {
  const std::string png = Engine::ReadFile(path).value_or("");
  const Bitmap picture = Engine::DecodePng(std::as_bytes(std::span(png)));
  return Engine::Atlas::WithBorder(Resized(picture, static_cast<int>(pixels.x), static_cast<int>(pixels.y)));
}

}  // namespace

void StreamedImage::SetAddress(std::string address) {
  if (!GetScene().Change(_address, std::move(address))) return;
  if (HasSprite()) {
    _decoding.Start(DecodeOnWorker());
  } else {
    // Forgetting the size makes the next Draw see a change and decode there.
    _pixels = {};
  }
}

void StreamedImage::SetFill(float amount) { GetScene().Change(_fill, std::clamp(amount, 0.0f, 1.0f)); }

Engine::Task<> StreamedImage::DecodeOnWorker() {
  // Path and size are copied and the old pixels moved into the task, so the worker doesn't touch
  // the members.
  auto decode = [path = _catalog.PathOf(_address), pixels = _pixels,
                 retired = std::move(_retired)]() mutable {
    retired = {};
    return LoadPage(path, pixels);
  };
  Show(co_await GetScene().GetLoop().OnWorker(std::move(decode)));
  GetScene().MarkChanged();
}

bool StreamedImage::HasSprite() const {
  // A sprite counts only in the atlas generation in which it was adopted.
  return _sprite.width > 0 && _generation == GetScene().Resources().atlas.Generation();
}

// The pixels are moved, since copying or freeing them takes milliseconds. The new picture gets another page
// than the old one, which tells screens that it differs.
void StreamedImage::Show(Bitmap page) {
  Engine::Atlas& atlas = GetScene().Resources().atlas;
  const Engine::Sprite next = atlas.AdoptAlone(std::move(page));
  // Released after the new page is adopted: the old one is still occupied until then, so the two
  // can't coincide.
  if (HasSprite()) _retired = atlas.Release(_sprite);
  _sprite = next;
  _generation = atlas.Generation();
}

void StreamedImage::OnDisable() {
  // Stopped first, so that a decode that is under way can't bring a picture back after the sprite
  // is given up.
  _decoding.Stop();
  Show({});
  _retired = {};
  _pixels = {};
}

void StreamedImage::Draw(Engine::Painter& painter) {
  const Engine::Rect rect = Object().LocalRect();
  const Vec2 exact = rect.Size() * painter.PixelScale(), pixels{std::round(exact.x), std::round(exact.y)};
  if (_address.empty() || pixels.x < 1 || pixels.y < 1) return;
  // The exchange stands on the left of the condition so that the new size is stored whatever the
  // atlas check says.
  if (std::exchange(_pixels, pixels) != pixels || _generation != painter.Resources().atlas.Generation()) {
    _decoding.Stop();
    Show(LoadPage(_catalog.PathOf(_address), pixels));
  }
  if (!HasSprite()) return;

  const Vec2 corner = painter.place.Apply(rect.min),
             source{static_cast<float>(_sprite.x), static_cast<float>(_sprite.y)};
  // One step along each of these is one pixel on the screen; with the rounded corner, picture
  // pixels fall on screen pixels.
  const Vec2 across = painter.place.xAxis * (1 / painter.PixelScale()),
             down = painter.place.yAxis * (1 / painter.PixelScale());
  const auto drawColumns = [&](float from, float to, float alpha) {
    const Engine::Color tint{1, 1, 1, alpha * painter.alpha};
    if (from >= to || tint.a <= 0) return;
    static_cast<Engine::ScenePainter&>(painter).list.quads.push_back(
        {.place = {across * (to - from), down * pixels.y,
                   Vec2{std::round(corner.x), std::round(corner.y)} + across * from},
         .source = {source + Vec2{from, 0}, source + Vec2{to, pixels.y}},
         .top = tint,
         .bottom = tint,
         .clip = painter.clip,
         .page = _sprite.page});
  };
  // Rounded to a whole column so that the two parts meet without a gap: 301 pixels at a fill of
  // 0.5 split at 151.
  const float edge = std::round(pixels.x * _fill);
  drawColumns(0, edge, 1);
  drawColumns(edge, pixels.x, _restAlpha);
}

}  // namespace Tilvane
