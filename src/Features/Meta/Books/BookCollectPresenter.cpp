/*
 * Shows a completed book in a popup that starts invisible and is uncovered by a growing circle
 * with sound and haptics. Open guards against a second popup and listens for the answer;
 * RevealThroughCircle runs as the popup's task. The view can be destroyed during any wait, so the
 * reveal checks a weak reference before touching it again.
 */
#include "Features/Meta/Books/BookCollectPresenter.h"

#include "Engine/Motion/Motion.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Screens/PutIntoMask.h"
#include "Features/Meta/Books/BooksAnalyticsSender.h"
#include "Features/Meta/Books/BooksDatabase.h"
#include "Features/Meta/Books/OpenedBook.h"

namespace Tilvane {

namespace {

constexpr const char* BookCollectViewKey = "BookCollectView";
constexpr const char* CircleMaskAddress = "UITransitionMaskCircle";
constexpr int CircleMaskFrameDelay = 5;
constexpr float CircleMaskAnimTime = 0.3f;

}  // namespace

Engine::Task<> BookCollectPresenter::Open(BookViewArgs args, const BooksDatabase& database) {
  const BookInfo* book = database.TryGetBookInfo(args.id);
  if (IsOpen() || !book) co_return;
  const auto open = _open.Take();

  // Declared outside the callback, since the subscription has to last until the popup has closed.
  Engine::Connection answered;
  co_await _popups.Show<BookCollectView>({.address = BookCollectViewKey, .sound = std::nullopt},
                                         [&](BookCollectView& view) {
                                           // Hides the finished page until the reveal is ready, or
                                           // it would flash up before the circle.
                                           view.Object().SetAlpha(0);
                                           view.Init(*book, args.isClaiming);
                                           answered = view.Answered.Subscribe([this, &view] {
                                             // Going back from a book opened for reading is not a
                                             // collect and sends nothing.
                                             if (view.GetAnswer() == BookAnswer::Collect)
                                               _analytics.SendWinMetaCollect();
                                           });
                                           return RevealThroughCircle(view);
                                         });
}

Engine::Task<> BookCollectPresenter::RevealThroughCircle(BookCollectView& view) {
  Engine::SceneObject& screen = view.Object();
  Engine::Loop& loop = view.GetScene().GetLoop();
  const auto alive = screen.Weak();
  // Keeps the player from answering a page that is not visible yet; the last line of this method
  // lifts it.
  view.InteractivityBlocker.Block(this);

  // A child context of its own ties the mask's asset to this reveal.
  const auto context = _reveal.memory.MemoryContext().CreateChildContextSource();
  const auto loaded = co_await _reveal.assets.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(CircleMaskAddress), context);
  for (int frame = 0; frame < CircleMaskFrameDelay; ++frame) co_await loop.NextFrame();
  // Loading and the frames after it both suspend, and the popup may have gone in the meantime.
  if (alive.expired()) co_return;

  _reveal.sounds.Play(SfxPresetId::ValidationProccess);
  _reveal.haptics.Play(HapticsType::Success);
  screen.SetAlpha(1);
  // Without the mask the book simply appears at once, since the alpha is already 1.
  if (loaded) {
    Engine::SceneObject& mask = loaded.Asset().Instantiate(*screen.Parent());
    // Must live through the animation; it is released at the end of this block.
    const Velmora::Disposable masked = PutIntoMask(screen, mask);
    co_await Engine::ResizeTo(mask, FullMaskSize(view.GetScene()), CircleMaskAnimTime, Engine::Eases::Linear);
  }
  if (!alive.expired()) view.InteractivityBlocker.Unblock(this);
}

}  // namespace Tilvane
