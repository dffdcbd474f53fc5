/*
 * Registers the splash, the loading overlay and the three transition animators in one container
 * builder. The splash's instance container is bound to its interface, which is also what
 * AskToTryAgain takes to find out whether a splash exists.
 */
#include "Features/Shell/Loading/LoadingScreenInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Shell/Loading/LoadingScreen.h"
#include "Features/Shell/Loading/Preloader.h"
#include "Features/Shell/Loading/StateTransitionerAnimators.h"
#include "Modules/Assets/AssetsLoader.h"

namespace Tilvane {

void LoadingScreenInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::InstanceContainer<Preloader>>().As<Velmora::IInstanceContainer<Preloader>>();
  builder.Single<StateTransitionerAnimatorAlpha>();
  builder.Single<StateTransitionerAnimatorHorizontalMove>();
  builder.Single<StateTransitionerAnimatorCircleMask>();
  BindView<Preloader>(builder);
  BindView<LoadingScreen>(builder);
}

}  // namespace Tilvane
