/*
 * Hands the container builder to BindView for each of the board's views: the color category, the
 * tile and the tile field.
 */
#include "Features/Board/BoardInstaller.h"

#include "Features/Board/ColorCategoryView.h"
#include "Features/Board/TileView.h"
#include "Features/Board/TileViewsField.h"
#include "Features/Screens/View.h"

namespace Tilvane {

void BoardInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<ColorCategoryView>(builder);
  BindView<TileView>(builder);
  BindView<TileViewsField>(builder);
}

}  // namespace Tilvane
