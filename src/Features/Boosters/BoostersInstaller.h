/*
 * Binds the boosters panel view into the container, so that installing this makes the view
 * available.
 */
#pragma once

#include "Features/Boosters/BoostersPanelView.h"
#include "Features/Screens/View.h"

namespace Tilvane {

class BoostersInstaller : public Velmora::Installer<BoostersInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override { BindView<BoostersPanelView>(builder); }
};

}  // namespace Tilvane
