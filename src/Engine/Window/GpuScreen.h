#pragma once

#include <SDL.h>
#include <memory>
#include <vector>

#include "Engine/Draw/DrawList.h"

namespace Engine {

// Renders on the GPU, with one batch of triangles per change of atlas page or clip rectangle.
class GpuScreen : public IScreen {
 public:
  // Throws when the window gets no renderer.
  explicit GpuScreen(SDL_Window* window);

  void Show(const DrawList& frame, const Atlas& atlas) override;

  // Show without presenting: only until then can the pixels be read back.
  void Draw(const DrawList& frame, const Atlas& atlas);

  std::size_t TextureCount() const;

 private:
  struct Free {
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
  };
  struct Texture {
    std::unique_ptr<SDL_Texture, Free> texture;
    std::uint32_t version = 0;
  };

  void Upload(const Atlas& atlas);
  void Add(const Quad& quad, const Bitmap& page);
  void Flush(const Quad& state);

  std::unique_ptr<SDL_Renderer, Free> _renderer;
  std::vector<Texture> _textures;
  std::uint32_t _generation = 0;
  std::vector<SDL_Vertex> _vertices;
  std::vector<int> _indices;
};

}  // namespace Engine
