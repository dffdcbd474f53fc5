#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "Modules/Records/Codec.h"

// What players earn and collect.
namespace Tilvane::Config {

enum class RewardType { ColorHint = 1, CategoryHint, Anagram, Blanks, GameCurrency };

struct RewardData {
  RewardType rewardType{};
  int rewardAmount = 0;
  RECORD_FIELDS(rewardType, rewardAmount)
};

struct StreakMilestoneData {
  int day = 0;
  int reward = 0;  // coins
  RECORD_FIELDS(day, reward)
};

struct StreakConfigData {
  bool enabled = false;
  std::vector<std::string> locale;
  std::vector<StreakMilestoneData> milestones;  // the earliest first
  RECORD_FIELDS(enabled, locale, milestones)
};

struct BooksData {
  bool enabled = false;
  int price = 0;  // levels to win for one of the first books; later ones cost more
  std::vector<std::string> locale;
  RECORD_FIELDS(enabled, price, locale)
};

enum class GalleryRewardType { Daily = 1, Event };

struct GalleryRewardDataItem {
  std::string id;  // "dc_03_26" for a month, "event_26_kite-festival_0" for a part of an event
  std::string icon;
  GalleryRewardType rewardType{};
  RECORD_FIELDS(id, icon, rewardType)
};

struct GalleryRewardData {
  bool enabled = false;
  std::vector<GalleryRewardDataItem> rewards;
  RECORD_FIELDS(enabled, rewards)

  const GalleryRewardDataItem* GetData(std::string_view id) const {
    const auto found = std::ranges::find(rewards, id, &GalleryRewardDataItem::id);
    return found == rewards.end() ? nullptr : &*found;
  }
};

}  // namespace Tilvane::Config
