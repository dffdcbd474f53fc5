/*
 * Draws a frame's quads through an SDL renderer, joining neighbours that share an atlas page and a
 * clip rectangle. Draw first brings the textures up to date with the atlas, then collects
 * triangles with Add and sends them with Flush whenever the page or clip changes. The quads keep
 * their order, so later ones cover earlier ones.
 */
#include "Engine/Window/GpuScreen.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <utility>

namespace Engine {

namespace {

// The atlas and the vertices use premultiplied alpha.
SDL_BlendMode PremultipliedBlend() {
  // The source factor is one because the colors already contain their alpha. Multiplying by it
  // again would darken soft edges.
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                    SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

SDL_Color ToVertexColor(Color color) {
  const auto channel = [&](float value) {
    // The added half rounds to the nearest step: a channel of 0.5 at alpha 0.5 gives 0.25 * 255 +
    // 0.5 = 64.25, stored as 64.
    return static_cast<Uint8>(std::clamp(value * color.a, 0.0f, 1.0f) * 255 + 0.5f);
  };
  // A channel of 1 times the alpha is the alpha itself.
  return {channel(color.r), channel(color.g), channel(color.b), channel(1)};
}

}  // namespace

GpuScreen::GpuScreen(SDL_Window* window)
    : _renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC)) {
  if (!_renderer) throw std::runtime_error(std::string("No renderer: ") + SDL_GetError());
}

void GpuScreen::Upload(const Atlas& atlas) {
  // Another generation drops every texture, since an index may no longer mean the same page.
  if (std::exchange(_generation, atlas.Generation()) != atlas.Generation()) _textures.clear();
  _textures.resize(atlas.Pages().size());
  for (std::size_t i = 0; i < _textures.size(); ++i) {
    const Atlas::Page& page = *atlas.Pages()[i];
    Texture& texture = _textures[i];
    // Shared pages grow, and the others change their size with their content.
    int width = 0, height = 0;
    if (texture.texture) SDL_QueryTexture(texture.texture.get(), nullptr, nullptr, &width, &height);
    // A texture can't be resized, so it is dropped here and made anew below.
    if (width != page.bitmap.width || height != page.bitmap.height) texture = {};
    if (page.bitmap.pixels.empty()) continue;
    if (!texture.texture) {
      texture.texture.reset(SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_ARGB8888,
                                              SDL_TEXTUREACCESS_STATIC, page.bitmap.width,
                                              page.bitmap.height));
      SDL_SetTextureBlendMode(texture.texture.get(), PremultipliedBlend());
      SDL_SetTextureScaleMode(texture.texture.get(), SDL_ScaleModeLinear);
    }
    // Stores the page's version while comparing it, so an unchanged page isn't uploaded again.
    if (std::exchange(texture.version, page.version) == page.version) continue;
    SDL_UpdateTexture(texture.texture.get(), nullptr, page.bitmap.pixels.data(), page.bitmap.width * 4);
  }
}

std::size_t GpuScreen::TextureCount() const {
  return std::ranges::count_if(_textures, [](const Texture& page) { return page.texture != nullptr; });
}

void GpuScreen::Add(const Quad& quad, const Bitmap& page) {
  const int first = static_cast<int>(_vertices.size());
  const Vec2 pageSize{static_cast<float>(page.width), static_cast<float>(page.height)};
  const Rect source{quad.source.min / pageSize, quad.source.max / pageSize};
  const SDL_Color top = ToVertexColor(quad.top), bottom = ToVertexColor(quad.bottom);
  const auto add = [&](Vec2 corner, SDL_Color color) {
    const Vec2 at = quad.place.Apply(corner);
    // The same unit corner places the vertex and picks its point in the page: {1, 0} is the top
    // right of both.
    const Vec2 from = source.min + source.Size() * corner;
    _vertices.push_back({{at.x, at.y}, color, {from.x, from.y}});
  };
  add({0, 0}, top), add({1, 0}, top), add({0, 1}, bottom), add({1, 1}, bottom);
  // Two triangles share the edge between corners 1 and 2. For a second quad, first is 4, which
  // gives 4, 5, 6, 5, 7, 6.
  for (const int corner : {0, 1, 2, 1, 3, 2}) _indices.push_back(first + corner);
}

// Any quad of the batch can serve as the state, because they share page and clip. SDL copies the
// vertices during the call, so the lists can be emptied for the next batch.
void GpuScreen::Flush(const Quad& state) {
  const Vec2 size = state.clip.Size();
  const SDL_Rect clip{static_cast<int>(state.clip.min.x), static_cast<int>(state.clip.min.y),
                      static_cast<int>(size.x), static_cast<int>(size.y)};
  SDL_RenderSetClipRect(_renderer.get(), &clip);
  SDL_RenderGeometry(_renderer.get(), _textures[state.page].texture.get(), _vertices.data(),
                     static_cast<int>(_vertices.size()), _indices.data(), static_cast<int>(_indices.size()));
  _vertices.clear();
  _indices.clear();
}

void GpuScreen::Show(const DrawList& frame, const Atlas& atlas) {
  Draw(frame, atlas);
  SDL_RenderPresent(_renderer.get());
}

void GpuScreen::Draw(const DrawList& frame, const Atlas& atlas) {
  Upload(atlas);
  SDL_RenderSetClipRect(_renderer.get(), nullptr);
  SDL_SetRenderDrawColor(_renderer.get(), 0, 0, 0, 255);
  SDL_RenderClear(_renderer.get());
  const Quad* last = nullptr;
  for (const Quad& quad : frame.quads) {
    if (last && (quad.page != last->page || quad.clip != last->clip)) Flush(*last);
    Add(quad, atlas.Pages()[quad.page]->bitmap);
    last = &quad;
  }
  // The loop flushes only on a change, so the last batch is still waiting here.
  if (last) Flush(*last);
}

}  // namespace Engine
