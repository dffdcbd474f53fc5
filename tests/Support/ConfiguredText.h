/*
 * Reads the default configs of an asset folder, lets a test change them as objects and returns
 * them as JSON text again.
 */
#pragma once

#include <functional>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Config/RemoteConfigs.h"
#include "Modules/Records/Codec.h"

namespace Tilvane {

// The configs lie under the key "remoteConfigs" in the JSON, so reading and writing both go
// through this wrapper.
struct BuiltInConfigs {
  Config::RemoteConfigs remoteConfigs;
  RECORD_FIELDS(remoteConfigs)
};

// The text of the asset "DefaultRemoteConfigs" after a change.
inline std::string ConfiguredText(const std::string& assets,
                                  const std::function<void(Config::RemoteConfigs&)>& configure) {
  BuiltInConfigs configs;
  Velmora::FromJson(Engine::Catalog(assets).ReadText("DefaultRemoteConfigs"), configs);
  configure(configs.remoteConfigs);
  return Velmora::ToJson(configs);
}

}  // namespace Tilvane
