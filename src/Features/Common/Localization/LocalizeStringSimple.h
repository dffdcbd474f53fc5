#pragma once

#include <array>
#include <string>

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"

namespace Tilvane {

// Keeps the label of its object in the player's language, also when that changes. Once somebody has given the
// label another text, it is left alone until the next SetKey. <Text key="Continue"/> has one.
class LocalizeStringSimple : public Engine::Component {
 public:
  explicit LocalizeStringSimple(std::string key = {}) : _key(std::move(key)) {}

  const std::string& Key() const { return _key; }

  // The values stand for {0}, {1} and {2} in the text.
  void SetKey(std::string key, std::array<std::string, 3> values = {});

  Engine::Signal<> OnLocalized;

 private:
  void Awake() override;
  void Apply();

  std::string _key;
  std::array<std::string, 3> _values;
  std::string _shown;
  Engine::Connection _language;
};

}  // namespace Tilvane
