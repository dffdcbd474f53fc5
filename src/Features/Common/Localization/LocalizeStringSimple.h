#pragma once

#include <array>
#include <string>

#include "Features/Common/Localization/LocalizeSimpleBase.h"

namespace Tilvane {

// One text of the string table. <Text key="Continue"/> has one.
class LocalizeStringSimple : public LocalizeSimpleBase {
 public:
  explicit LocalizeStringSimple(std::string key = {}) : _key(std::move(key)) {}

  const std::string& Key() const { return _key; }

  // The values stand for {0}, {1} and {2} in the text.
  void SetKey(std::string key, std::array<std::string, 3> values = {});
  void Apply() override;

 private:
  std::string _key;
  std::array<std::string, 3> _values;
};

}  // namespace Tilvane
