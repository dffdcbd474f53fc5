#pragma once

#include <string>

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"

namespace Tilvane {

// Keeps the label of its object in the player's language, also when that changes. Once somebody has given the
// label another text, it is left alone until the next Apply.
class LocalizeSimpleBase : public Engine::Component {
 public:
  virtual void Apply() = 0;

  Engine::Signal<> OnLocalized;

 protected:
  void Show(std::string text);

 private:
  void Awake() override;

  std::string _shown;
  Engine::Connection _language;
};

}  // namespace Tilvane
