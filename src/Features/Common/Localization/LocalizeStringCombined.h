#pragma once

#include <string>
#include <vector>

#include "Features/Common/Localization/LocalizeSimpleBase.h"

namespace Tilvane {

// Several texts as they were written, each followed by a line feed. <Text keys="Intro,Rules"/> has one.
class LocalizeStringCombined : public LocalizeSimpleBase {
 public:
  explicit LocalizeStringCombined(std::vector<std::string> keys) : _keys(std::move(keys)) {}

  void Apply() override;

 private:
  std::vector<std::string> _keys;
};

}  // namespace Tilvane
