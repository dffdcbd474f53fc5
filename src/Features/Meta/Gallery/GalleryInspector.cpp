/*
 * Enlarges a card's picture into a frame and returns it to the card on closing. The status goes
 * from Idle through Opening and Inspecting to Closing and back, and calls that come during a
 * flight are ignored. The card is kept by pointer, so it must live until Close has finished.
 */
#include "Features/Meta/Gallery/GalleryInspector.h"

#include "Features/Common/Widgets/PictureZoom.h"
#include "Features/Meta/Gallery/GalleryDisplayItem.h"

namespace Tilvane {

void GalleryInspector::Awake() {
  _render = &Object().Get<PictureZoom>("render");
  _rootDaily = &Object().Get("rootDaily");
  _rootEvents = &Object().Get("rootEvents");
  for (const Engine::SceneObject* frame : {_rootDaily, _rootEvents}) {
    // Both frames have a close button of their own, and each starts the same Close.
    _connections.push_back(
        frame->Get<Engine::Button>("close").Clicked.Subscribe([this] { Object().Work().Start(Close()); }));
  }
}

Engine::Task<> GalleryInspector::Inspect(GalleryDisplayItem& item) {
  if (_status != Status::Idle) co_return;
  _status = Status::Opening;
  Engine::SceneObject& frame = FrameFor(item);
  for (Engine::SceneObject* root : {_rootDaily, _rootEvents}) root->SetActive(root == &frame);
  frame.Get<Engine::Label>("title").SetText(item.Info().title);
  Object().Get<Engine::Image>("zoomed").SetAddress(item.Info().icon);
  _render->Object().SetActive(true);
  // PlaceInFrame needs the final rectangle of a frame that was only just switched on.
  _render->Object().LayOutNow();

  // Hides the card's own picture, so that it isn't seen twice during the flight.
  item.ImageTransform().SetAlpha(0);
  co_await _render->ZoomIn(item.ImageTransform().CanvasRect(), PlaceInFrame(item));
  // Set before the status changes, so Close always finds a card.
  _item = &item;
  _status = Status::Inspecting;
}

Engine::Task<> GalleryInspector::Close() {
  if (_status != Status::Inspecting) co_return;
  _status = Status::Closing;
  // Both places are measured again, so the picture flies to where the card is now.
  co_await _render->ZoomOut(_item->ImageTransform().CanvasRect(), PlaceInFrame(*_item));
  _item->ImageTransform().SetAlpha(1);
  _render->Object().SetActive(false);
  _item = nullptr;
  _status = Status::Idle;
}

Engine::SceneObject& GalleryInspector::FrameFor(const GalleryDisplayItem& item) const {
  return item.Info().rewardType == GalleryRewardType::Event ? *_rootEvents : *_rootDaily;
}

// The frame's own picture stays empty: the one that has flown there lies on top of it.
Engine::Rect GalleryInspector::PlaceInFrame(const GalleryDisplayItem& item) const {
  return FrameFor(item).Get("framedPicture").CanvasRect();
}

}  // namespace Tilvane
