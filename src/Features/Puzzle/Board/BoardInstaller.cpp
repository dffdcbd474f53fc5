/*
 * Registers the board's parts in the container: the data provider for completed levels as a single
 * service, and the category, tile and tile field views through BindView.
 */
#include "Features/Puzzle/Board/BoardInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/Board/ColorCategoryView.h"
#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Features/Puzzle/Board/TileView.h"
#include "Features/Puzzle/Board/TileViewsField.h"

namespace Tilvane {

void BoardInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ViewCompletedLevelDataProvider>();
  BindView<ColorCategoryView>(builder);
  BindView<TileView>(builder);
  BindView<TileViewsField>(builder);
}

}  // namespace Tilvane
