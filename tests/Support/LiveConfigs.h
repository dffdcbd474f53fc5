#pragma once

#include "Features/Common/Config/ConfigsProvider.h"
#include "Support/Player.h"

namespace Tilvane {

// The configuration of the running game, for a table of cases that would otherwise need a launch each.
inline Config::RemoteConfigs& LiveConfigs(const Player& player) {
  return const_cast<Config::RemoteConfigs&>(player.Get<IConfigsProvider>().GetConfig().data.configs);
}

}  // namespace Tilvane
