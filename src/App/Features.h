#pragma once

#include "Engine/Container/Container.h"

namespace Tilvane {

// Runs the installer of every folder in src/Features. The build finds them: a class XInstaller in
// XInstaller.h.
void InstallFeatures(Engine::ContainerBuilder& builder);

}  // namespace Tilvane
