#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LocalBackend;

// For the option --backend: points the game at the backend, which also counts as a network. The backend
// serves the file "backend_configs.json" of the data folder as the player's configuration, or else one with
// two segments, and the downloads that the build has made.
void InstallLocalBackend(Velmora::ContainerBuilder& builder, LocalBackend& backend);

}  // namespace Tilvane
