#pragma once

#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Templates/Attributes.h"

namespace Tilvane {

// A large picture that changes while the screen moves. The next one is decoded on a worker, and the previous
// one stays until it is ready; only the first is decoded within a frame. It is stretched to the rectangle.
class StreamedImage : public Engine::Component {
 public:
  explicit StreamedImage(const Engine::Catalog& catalog) : _catalog(catalog) {}

  const std::string& Address() const { return _address; }
  void SetAddress(std::string address);

  // The part right of the fill is drawn with the template's restAlpha.
  float Fill() const { return _fill; }
  void SetFill(float amount);

  void ReadTemplate(const Engine::Attributes& attributes) { _restAlpha = attributes.Number("restAlpha"); }

 private:
  void Draw(Engine::Painter& painter) override;
  void OnDisable() override;
  Engine::Task<> DecodeOnWorker();
  void Show(Engine::Bitmap page);
  bool HasSprite() const;

  const Engine::Catalog& _catalog;
  std::string _address;
  float _fill = 1, _restAlpha = 0;
  Engine::Vec2 _pixels;  // the size that was decoded last
  Engine::Sprite _sprite;
  std::uint32_t _generation = 0;  // of the atlas that holds the sprite
  Engine::Bitmap _retired;        // the previous picture, for the next worker to free
  Engine::Movement _decoding;
};

}  // namespace Tilvane
