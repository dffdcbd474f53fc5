/*
 * Creates a picture level's countdown, drives it with the board's ticks and passes its time on to
 * the picture level service. When the time ends, the board is blocked and a popup offers unlimited
 * time, for coins or for an ad. A payment turns the countdown unlimited and gives the board back;
 * otherwise RestartButtonClick is raised. On levels without a countdown, _timer and _field stay
 * null and nothing is subscribed.
 */
#include "Features/Modes/PictureLevels/PictureLevelTimerController.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Modes/PictureLevels/PictureLevelOutOfTimePopup.h"
#include "Features/Modes/PictureLevels/PictureLevelTimer.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"

namespace Tilvane {

namespace {
constexpr CurrencySinkPreset Price = CurrencySinkPreset::UnlimitedPictureTimer;
}

PictureLevelTimerController::~PictureLevelTimerController() {
  // The field was given a plain pointer to the timer, so it is taken back here. Without a timer
  // _field is null too, and the check covers both.
  if (_timer) _field->SetPictureLevelTimer(nullptr);
}

void PictureLevelTimerController::InitializePictureLevelTimer(const LevelInfo& level, bool hasLevelProgress,
                                                              Engine::SceneObject& container,
                                                              GameFieldHandler& field) {
  if (!level.pictureLevel || level.limitation == 0 || !_pictureLevels->IsTimerEnabled()) return;
  _field = &field;
  container.SetActive(true);
  _timer = _templates.Create("PictureLevelTimer", container).Find<PictureLevelTimer>();
  // Must come before ActivateTimer, which already raises TimeEvent and SaveTimersEvent: that is
  // how the start time of a new level gets stored.
  Subscribe();
  // A negative saved time resumes as unlimited, so a limit that was paid off stays off.
  _timer->ActivateTimer(hasLevelProgress ? _pictureLevels->TimerSavedTime()
                                         : static_cast<float>(level.limitation));
  if (!hasLevelProgress) {
    // Only an active countdown can be made pending, so this has to follow ActivateTimer.
    _timer->PendingTimer();
    _firstMove.push_back(field.OnHintUsed.Subscribe([this](BoosterType) { OnFirstMove(); }));
    _firstMove.push_back(field.DragAndDrop().OnTileViewBeginDragEvent.Subscribe([this] { OnFirstMove(); }));
  }
  field.SetPictureLevelTimer(_timer);
}

void PictureLevelTimerController::Subscribe() {
  // Each change of the time goes to the service, but SaveData is called only on SaveTimersEvent,
  // that is, when the countdown is activated and when it ends.
  _connections.push_back(
      _timer->TimeEvent.Subscribe([this](float time) { _pictureLevels->SetTimerSavedTime(time); }));
  _connections.push_back(_timer->SaveTimersEvent.Subscribe([this] { _pictureLevels->SaveData(); }));
  _connections.push_back(
      _timer->EndTimeEvent.Subscribe([this] { _work.Start(ShowPictureLevelOutOfTimePopup()); }));
  _connections.push_back(_timer->UnFreezeTimerEvent.Subscribe([this] { _field->UpdateBoosterView(); }));
  _connections.push_back(
      _field->CountdownTick.Subscribe([this](float seconds) { _timer->Advance(seconds); }));
}

void PictureLevelTimerController::OnFirstMove() {
  // Drops both subscriptions, so a drag after the first hint, or a hint after the first drag, does
  // not come here again.
  _firstMove.clear();
  _timer->ActivateAfterPendingTimer();
  _field->UpdateBoosterView();
}

Engine::Task<> PictureLevelTimerController::ShowPictureLevelOutOfTimePopup() {
  // A tile being dragged is dropped before dragging is blocked, so that none is left in the air
  // under the popup.
  _field->DragAndDrop().ForceDropDraggingTile();
  // Input and clocks stay held for as long as these members keep their pointers.
  _inputBlock = _field->DragAndDrop().Block();
  _pause = _field->PauseTimers();
  _field->UpdateBoosterView();
  _haptics.Play(HapticsType::Failure);
  const auto choice = co_await _popups.Show<PictureLevelOutOfTimePopup>(
      {.address = "PictureLevelOutOfTimePopup", .sound = SfxPresetId::LoseScreenOpened},
      [this](PictureLevelOutOfTimePopup& popup) {
        popup.Initialize(_payment.currency.IsEnabled(), _payment.currency.Core().GetNumberFor(Price));
        return OfferUnlimitedTime(popup);
      });
  if (choice == PictureOutOfTimeChoice::TimerTurnedOff) {
    _pause = _inputBlock = nullptr;
  } else {
    RestartButtonClick();  // also when the popup failed
  }
}

Engine::Task<> PictureLevelTimerController::OfferUnlimitedTime(PictureLevelOutOfTimePopup& popup) {
  bool isAsked = false;
  const Engine::Connection click = popup.TurnOffTimerButtonClick.Subscribe([&] { isAsked = true; });
  while (true) {
    // Wakes for a click on the offer or for an answer given in another way, such as a restart. An
    // answer wins over a click.
    co_await _loop.Until([&] { return isAsked || popup.HasAnswer(); });
    if (popup.HasAnswer()) co_return;
    // Blocks the popup during the payment, so that a second click can't start another one.
    popup.InteractivityBlocker.Block(this);
    if (co_await PayForUnlimitedTime()) {
      _timer->ActivateTimer(PictureLevelTimer::InfiniteTime);  // saved in the same frame as the payment
      popup.SetAnswer(PictureOutOfTimeChoice::TimerTurnedOff);
    }
    popup.InteractivityBlocker.Unblock(this);
    // Cleared only after the payment attempt, so a failed one leaves the offer open for a new
    // click.
    isAsked = false;
  }
}

// With the currency switched off the price is an ad. Otherwise coins are spent if there are
// enough; if not, the shop opens and the result is false even after a purchase, so the player has
// to click the offer again.
Engine::Task<bool> PictureLevelTimerController::PayForUnlimitedTime() {
  const LevelType levelType = _field->GetLevelType();
  if (!_payment.currency.IsEnabled()) {
    co_return co_await _payment.videos.ShowRewardAd(ToAnalyticsPlacement(levelType), ToAnalytics(levelType));
  }
  ICurrencyCore& coins = _payment.currency.Core();
  if (coins.CanAfford(Price)) co_return coins.Spend(Price).isValid;
  co_await _payment.shop.RequestShopView(AnalyticsConstants::GameScreenKey, levelType);
  co_return false;
}

}  // namespace Tilvane
