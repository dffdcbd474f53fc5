#pragma once

#include <string>

#include "Engine/Scene/Component.h"

namespace Engine {

// A picture or glyph, as large as fits the rectangle without being distorted. When one large picture
// replaces another, the old one stays until the new one is decoded.
class Image : public Component {
 public:
  const std::string& Address() const { return _address; }
  void SetAddress(std::string address);

  void SetTint(Color tint);

  // Shows only a part of it, 0 to 1, from the left.
  void SetFill(float amount);
  float Fill() const { return _fill; }

  // Fills the whole rectangle, whatever the picture's proportions.
  void SetStretched(bool isStretched) { _isStretched = isStretched; }

 private:
  void Draw(Painter& painter) override;

  std::string _address, _drawnAddress;
  Color _tint;
  float _fill = 1;
  bool _isStretched = false;
};

}  // namespace Engine
