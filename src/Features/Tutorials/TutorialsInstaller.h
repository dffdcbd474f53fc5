/*
 * Binds the two view types that the tutorials need, the demo and the screen around it.
 */
#pragma once

#include "Features/Screens/View.h"
#include "Features/Tutorials/TutorialScreen.h"

namespace Tilvane {

class TutorialsInstaller : public Velmora::Installer<TutorialsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    BindView<TutorialDemo>(builder);
    BindView<TutorialScreen>(builder);
  }
};

}  // namespace Tilvane
