/*
 * Plays two stages, the flight and then the fade of "afterZoom", and ZoomOut runs them backwards.
 * Both directions set the flight through ShowFlight, where part 0 is the small place and 1 the
 * large one.
 */
#include "Features/Common/Widgets/PictureZoom.h"

#include "Engine/Motion/Motion.h"

namespace Tilvane {

using Engine::Eases::InOutSine;

void PictureZoom::Awake() {
  _background = &Object().Get("zoomBackground");
  _afterZoom = &Object().Get("afterZoom");
  _zoomed = &Object().Get("zoomed");
}

Engine::Task<> PictureZoom::ZoomIn(Engine::Rect small, Engine::Rect large) {
  _afterZoom->SetAlpha(0);
  // Sets the starting pose before the first wait, so nothing from an earlier zoom remains.
  ShowFlight(small, large, 0);
  co_await Animate(Object(), ZoomDuration, InOutSine, [&](float part) { ShowFlight(small, large, part); });
  co_await FadeTo(*_afterZoom, 1, AfterZoomDuration, InOutSine);
}

Engine::Task<> PictureZoom::ZoomOut(Engine::Rect small, Engine::Rect large) {
  co_await FadeTo(*_afterZoom, 0, AfterZoomDuration, InOutSine);
  co_await Animate(Object(), ZoomDuration, InOutSine,
                   [&](float part) { ShowFlight(small, large, 1 - part); });
}

// Scaled instead of resized, since a picture is decoded anew for every size.
void PictureZoom::ShowFlight(const Engine::Rect& small, const Engine::Rect& large, float part) {
  _background->SetAlpha(part);
  _zoomed->SetSize(large.Size());
  // From a width of 200 to one of 800, the scale is 0.25 at the start and 0.625 halfway.
  _zoomed->SetScale(Mix(small.Size(), large.Size(), part) / large.Size());
  _zoomed->SetCanvasPosition(Mix(small.Center(), large.Center(), part));
}

}  // namespace Tilvane
