#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// Coins, and what is sold for money.
namespace Tilvane::Config {

struct CurrencyData {
  struct LevelSource {
    int reward = 0;
    RECORD_FIELDS(reward)
  };

  bool enabled = false;

  // Coins for rewarded videos
  bool enableRVButton = false;
  bool enableRVButtonLimits = false;
  int limitNumsRV = 0;
  int limitHoursRV = 0;

  // Hints for rewarded videos, when the coins don't suffice
  bool enableHintRV = false;
  int limitNumsHintRV = 0;  // a day

  // What brings coins
  bool enableDailyReward = false;
  int sourceInitial = 0;
  int sourceRV = 0;
  int sourceDailyReward = 0;
  int sourceChest = 0;
  int sourceLibraryReward = 750;
  std::vector<int> sourceRace;            // by place
  std::vector<int> sourceLeagues;         // by league
  std::vector<LevelSource> sourceLevels;  // by tier of the win statistics

  // What costs coins
  int priceHintDefault = 0;
  int priceHintCategory = 0;
  int priceHintAnagram = 0;
  int priceHintFreezePictureTimer = 0;
  int priceUnlimitedPictureTimer = 0;

  RECORD_FIELDS(enabled, enableRVButton, enableRVButtonLimits, enableDailyReward, enableHintRV, limitNumsRV,
                limitHoursRV, limitNumsHintRV, sourceInitial, sourceRV, sourceDailyReward, sourceChest,
                sourceLibraryReward, sourceRace, sourceLeagues, sourceLevels, priceHintDefault,
                priceHintCategory, priceHintAnagram, priceHintFreezePictureTimer, priceUnlimitedPictureTimer)
};

struct ShopConfigElement {
  std::string productId;
  int count = 0;  // colour hints
  int categoryHints = 0;
  int noAdsDays = 0;
  int currencyNum = 0;
  std::string titleText;  // both are keys of the string table
  std::string descText;
  bool bestDeal = false;
  bool popularDeal = false;
  int extra = 0;          // percent
  std::string renewItem;  // the product to offer when the days without advertisements are over

  bool HasHints() const { return count > 0; }
  bool HasNoAds() const { return noAdsDays > 0; }
  bool HasCurrency() const { return currencyNum > 0; }
  bool HasRenew() const { return !renewItem.empty(); }
  bool IsPack() const { return HasHints() && HasNoAds(); }

  void Fields(auto& field) {
    field("product_id", productId);
    field("count", count);
    field("categoryHints", categoryHints);
    field("noAdsDays", noAdsDays);
    field("currencyNum", currencyNum);
    field("title_text", titleText);
    field("desc_text", descText);
    field("best_deal", bestDeal);
    field("popular_deal", popularDeal);
    field("extra", extra);
    field("renew_item", renewItem);
  }
};

struct ShopDataConfig {
  bool enabled = false;
  int minLevel = 0;
  std::vector<ShopConfigElement> shopItems;

  void Fields(auto& field) {
    field("enabled", enabled);
    field("min_level", minLevel);
    field("shop_items", shopItems);
  }
};

// One product in a popup of its own.
struct OfferData {
  std::string offerId;  // "StarterPack", "StarterPackSecond", "StarterPackCurrency" or "NoAdsPack"
  bool enabled = false;
  std::vector<std::string> locale;
  std::string productId;
  int count = 0;  // colour hints
  int categoryHints = 0;
  int noAdsDays = 0;
  int currency = 0;
  std::string renewItem;
  double maximalECPM = 0;  // for players whose eCPM is at most this
  double minimalECPM = 0;  // the eCPM must be above this
  int minLevel = 0;

  void Fields(auto& field) {
    field("offerId", offerId);
    field("enabled", enabled);
    field("locale", locale);
    field("product_id", productId);
    field("count", count);
    field("categoryHints", categoryHints);
    field("noAdsDays", noAdsDays);
    field("currency", currency);
    field("renew_item", renewItem);
    field("maximalECPM", maximalECPM);
    field("minimalECPM", minimalECPM);
    field("minLevel", minLevel);
  }
};

struct SpecialOfferData {
  bool enabled = false;
  std::vector<std::string> locale;
  std::vector<OfferData> offersData;
  RECORD_FIELDS(enabled, locale, offersData)
};

}  // namespace Tilvane::Config
