#pragma once

#include "Features/Common/Config/ConfigsProvider.h"

namespace Tilvane {

// A configuration for a test to fill: configs->streakData.enabled = true;
class FixedConfigs : public IConfigsProvider {
 public:
  const Config::RemoteData& GetConfig() const override { return _data; }
  Config::RemoteConfigs* operator->() { return &_data.data.configs; }

 private:
  Config::RemoteData _data;
};

}  // namespace Tilvane
