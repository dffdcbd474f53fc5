/*
 * Decides which boosters a level offers, what using one costs and what it does to the board. The
 * constructor fills a table whose entries combine a price, a pointer to the saved count and
 * functions that tell whether the booster is enabled, whether it can help, and how. Use, StateOf
 * and the counting methods work from that table alone, so a new booster needs only a new entry. A
 * use checks that help is possible, settles the payment, then helps and takes one from the stock.
 */
#include "Features/Puzzle/Boosters/BoosterController.h"

#include <algorithm>

#include "Engine/Core/Saturate.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

namespace {

// An unknown name is logged and treated like the standard type.
ColorHintType ToHintType(const std::string& name) {
  if (name == "smart") return ColorHintType::Smart;
  if (name == "limited") return ColorHintType::Limited;
  if (name != "standard") {
    Logger().Error("BoosterData failed to parse hint type {0}", name);
  }
  return ColorHintType::Default;
}

}  // namespace

// The entries keep references to the board, the configuration, the random source and the
// providers' counts, so all of these must outlive the controller. One entry also captures this, so
// the controller must stay at its address.
BoosterController::BoosterController(BoardModel& board, UserDataProvider& user,
                                     CipherWordsProvider& cipherWords, const IConfigsProvider& configs,
                                     ICurrencyHints& currency, Engine::Random& random)
    : _user(user), _currency(currency) {
  const Config::RemoteConfigs& config = configs.GetConfig().data.configs;
  const Config::ApplicationData& application = config.application;
  Record::BoosterData& stock = *user.UserData().boosterData;

  using Events = std::vector<BoardEvent>;
  // A hint helps when something happens on the board.
  const auto onBoard = [](auto hint) {
    // An empty list of events becomes nullopt, which tells Use that nothing happened and the stock
    // stays as it is.
    return [hint]() -> std::optional<Events> {
      Events events = hint();
      return events.empty() ? std::nullopt : std::optional(std::move(events));
    };
  };

  const auto showColorHint = [&board, &application, &random] {
    const bool isExtraPhase = board.IsExtraCategoryStarted();
    int words =
        isExtraPhase ? application.boosterExtraCategoryWordCount : application.boosterDefaultWordCount;
    if (!board.IsDefaultSize()) {
      words = isExtraPhase ? application.boosterExtraCategoryWordCount_7x5
                           : application.boosterDefaultWordCount_7x5;
    }
    return board.ShowColorHint(ToHintType(application.hintType), words, random);
  };
  _boosters.push_back({BoosterType::ShowColorHint, CurrencySinkPreset::HintDefault,
                       application.boostersPerAds, &stock.colorHintsCount, [] { return true; },
                       [&board] { return board.CanShowColorHint(); }, onBoard(showColorHint)});

  if (!board.Specials().cipherWords.words.empty()) {
    const CipherWordsType type = board.Specials().cipherWords.type;
    _boosters.push_back({type == CipherWordsType::Anagram ? BoosterType::Anagram : BoosterType::Blanks,
                         CurrencySinkPreset::HintAnagram, cipherWords.GetSettingsFor(type).boostersPerAds,
                         &cipherWords.HintsCount(), [&board] { return board.IsAnyCipherWordVisible(); },
                         [&board] { return board.CanRevealCipherWord(); },
                         onBoard([&board] { return board.RevealCipherWord(); })});
  }
  if (application.categoryHintEnabled && user.HasPassed(application.categoryHintActivateAfterLevel)) {
    _boosters.push_back({BoosterType::CategoryHint, CurrencySinkPreset::HintCategory,
                         application.categoryHintPerAds, &stock.categoryHintsCount,
                         [&board] { return !board.IsExtraCategoryStarted(); },
                         [&board] { return board.CanShowCategoryHint(); },
                         onBoard([&board, &random] { return board.ShowCategoryHint(random); })});
  }
  if (config.pictureLevelsData.timerEnabled && board.Level().pictureLevel) {
    // Looks at _timer on each call, so the booster is unavailable as long as no timer is set. The
    // same check serves as canHelp, which is why freeze may use the pointer directly.
    const auto isRunning = [this] { return _timer && _timer->IsEnabled(); };
    const auto freeze = [this, &config] {
      _timer->FreezeTime(static_cast<float>(config.pictureLevelsData.hintTimeInSeconds));
      return Events();
    };
    // Not wrapped in onBoard: freezing the timer causes no board events, and its empty list must
    // still count as help.
    _boosters.push_back({BoosterType::PictureTimerHint, CurrencySinkPreset::HintPictureTimer,
                         config.pictureLevelsData.hintPerRV,
                         &user.UserData().pictureLevelsData.timerHintCount, isRunning, isRunning, freeze});
  }
}

// Stock comes first, whatever the currency. With none left, a video is the way if the currency is
// off, or if videos are offered and the coins don't suffice. Otherwise the booster counts as
// purchasable even when it can't be afforded, and Use then leads to the shop.
BoosterState BoosterController::StateOf(const Booster& booster) const {
  if (!booster.isEnabled()) return BoosterState::Unavailable;
  if (*booster.count > 0) return BoosterState::Available;
  const bool isForVideo =
      !_currency.IsEnabled() || (_currency.IsVideoOffered() && !_currency.CanAfford(booster.price));
  return isForVideo ? BoosterState::Rewardable : BoosterState::PurchasableWithCurrency;
}

std::vector<BoosterController::Button> BoosterController::Buttons() const {
  std::vector<Button> buttons;
  for (const Booster& booster : _boosters) {
    buttons.push_back({booster.type, StateOf(booster), *booster.count, _currency.GetPrice(booster.price)});
  }
  return buttons;
}

BoosterController::Answer BoosterController::Use(BoosterType type) {
  const auto booster = std::ranges::find(_boosters, type, &Booster::type);
  // Checked before any payment, so no coins are spent on a booster that can't help now.
  if (booster == _boosters.end() || !booster->canHelp()) return {};
  Answer answer;
  switch (StateOf(*booster)) {
    case BoosterState::Unavailable: return {};
    case BoosterState::Rewardable:
      answer.next = _currency.TryUseRV() ? Answer::Next::ShowVideo : Answer::Next::OpenShop;
      return answer;
    case BoosterState::PurchasableWithCurrency:
      answer.coins = _currency.Purchase(booster->price);
      if (!answer.coins.isValid) return {Answer::Next::OpenShop};
      // The purchase goes through the stock: the count rises from 0 to 1 here and drops back to 0
      // once the booster has helped. If it doesn't help after all, the bought one is kept.
      ++*booster->count;
      break;
    case BoosterState::Available: break;
  }
  if (auto events = booster->help()) {
    --*booster->count;
    answer.next = Answer::Next::Play;
    answer.events = std::move(*events);
  }
  // Saves even without events, since a purchase may have changed the stock.
  _user.Save();
  return answer;
}

int BoosterController::Count(BoosterType type) const {
  const auto booster = std::ranges::find(_boosters, type, &Booster::type);
  return booster == _boosters.end() ? 0 : *booster->count;
}

// Gives the reward for a watched video; Use itself adds nothing in that case. An unknown type
// returns 0 and saves nothing.
int BoosterController::AddForVideo(BoosterType type) {
  const auto booster = std::ranges::find(_boosters, type, &Booster::type);
  if (booster == _boosters.end()) return 0;
  Engine::Increase(*booster->count, booster->perVideo);
  _user.Save();
  return booster->perVideo;
}

}  // namespace Tilvane
