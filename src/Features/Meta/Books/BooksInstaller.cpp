/*
 * Registers the data, logic and views of the books with the container. The classes take each other
 * by reference in their constructors: BooksFacade needs BooksService, which in turn needs the
 * configuration, database, presenter and analytics.
 */
#include "Features/Meta/Books/BooksInstaller.h"

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BookCollectPresenter.h"
#include "Features/Meta/Books/BooksAnalyticsSender.h"
#include "Features/Meta/Books/BooksDataConfigProvider.h"
#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Meta/Books/LibraryState.h"
#include "Features/Meta/Books/MainMenuBooksView.h"
#include "Features/Meta/Books/OpenedBook.h"
#include "Features/Meta/Books/WinScreenBooksView.h"

namespace Tilvane {

void BooksInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<BooksDatabase>();
  // One shared instance, because it keeps the first configuration it read and prices must agree
  // wherever they are asked for.
  builder.Single<BooksDataConfigProvider>();
  builder.Single<BooksAnalyticsSender>();
  builder.Single<BookCollectPresenter>();
  builder.Single<BooksService>();
  builder.Single<BooksFacade>();
  builder.Single<LibraryDataProvider>();
  // Not a Single like the others: the state holds the screen, subscriptions and tasks of one
  // visit.
  builder.PerUse<LibraryState>();

  BindView<BookCollectView>(builder);
  BindView<BookCoverView>(builder);
  BindView<MainMenuBooksView>(builder);
  BindView<LibraryBookItemView>(builder);
  BindView<LibraryScreen>(builder);
  BindView<LibrarySingleBookViewScreen>(builder);
  BindView<WinScreenBooksView>(builder);
}

}  // namespace Tilvane
