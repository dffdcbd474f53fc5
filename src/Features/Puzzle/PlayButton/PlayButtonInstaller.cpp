/*
 * Registers the parts that prepare and show play buttons. The factory goes in through Single,
 * while the button and its badge are bound as views, which take no constructor arguments and get
 * their content through setup calls.
 */
#include "Features/Puzzle/PlayButton/PlayButtonInstaller.h"

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/PlayButton/LevelModificatorView.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"
#include "Features/Puzzle/PlayButton/PlayButtonView.h"

namespace Tilvane {

void PlayButtonInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<PlayButtonFactory>();
  BindView<LevelModificatorView>(builder);
  BindView<PlayButtonView>(builder);
}

}  // namespace Tilvane
