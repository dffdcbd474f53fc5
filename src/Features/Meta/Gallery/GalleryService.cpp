/*
 * Keeps the won pictures in the player's saved record and turns them into items for display. The
 * record holds two id lists, one of everything won and one of what is still new: Unlock adds to
 * both, and ClearNewRewards empties only the second. Whatever changes the record saves it at once.
 * GetAcquiredRewards joins the won list with the catalogue, and the helpers parse an id's pieces
 * into a localized title.
 */
#include "Features/Meta/Gallery/GalleryService.h"

#include <algorithm>
#include <charconv>
#include <ranges>
#include <stdexcept>

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"

namespace Tilvane {

namespace {

Record::RewardsGalleryData& CollectionOf(UserDataProvider& user) {
  return user.UserData().rewardsGalleryData;
}

// Counts index down over the pieces between underscores, starting from 0: in "a_7_26", index 1
// gives "7", and index 3 throws. The result is a view into id, so id's text must outlive it.
std::string_view PieceOf(std::string_view id, int index) {
  for (const auto piece : id | std::views::split('_')) {
    if (index-- == 0) return std::string_view(piece);
  }
  throw std::runtime_error("The id has too few pieces.");
}

// The whole piece has to be a number: "7" gives 7, while an empty piece, "7x" or a value too large
// for int throws.
int ToNumber(std::string_view piece) {
  int number = 0;
  const auto [end, error] = std::from_chars(piece.begin(), piece.end(), number);
  if (error != std::errc() || end != piece.end())
    throw std::runtime_error("A piece of the id is not a number.");
  return number;
}

// Throws for a malformed id.
std::string GetLocalizedRewardName(const GalleryRewardDataItem& data) {
  if (data.rewardType == GalleryRewardType::Event) {
    // The third piece completes the localization key, so an event id of "a_b_12" asks for
    // "Event_Name_12".
    return GetLocalizedString("Event_Name_" + std::string(PieceOf(data.id, 2)));
  }
  if (data.rewardType == GalleryRewardType::Daily) {
    const int month = ToNumber(PieceOf(data.id, 1));
    // The third piece counts years from 2000, so "26" becomes 2026. The sum is a long long, so a
    // huge piece can't overflow it.
    const long long year = 2000LL + ToNumber(PieceOf(data.id, 2));
    return GetLocalizedString("DC_MonthTitle", GalleryExtensions::GetMonthFullName(month),
                              std::to_string(year));
  }
  throw std::runtime_error("RewardsGalleryService couldn't get localized reward name");
}

// A malformed id costs only its own title: the error is logged and the title stays empty, so the
// other rewards still load.
std::string TitleOf(const GalleryRewardDataItem& data) {
  try {
    return GetLocalizedRewardName(data);
  } catch (const std::exception& error) {
    Logger().Error(
        "RewardsGalleryService caught exception while trying to get reward name rewardId:{0}, e:{1}", data.id,
        error.what());
    return {};
  }
}

}  // namespace

bool GalleryService::IsIntroShown() const { return CollectionOf(_user).isIntroShown; }

void GalleryService::MarkIntroductionAsShown(bool value) {
  CollectionOf(_user).isIntroShown = value;
  _user.Save();
}

void GalleryService::Unlock(const std::string& id) {
  // A repeated unlock changes neither list, so a reward that has already been seen doesn't become
  // new again.
  if (IsUnlocked(id)) return;
  CollectionOf(_user).rewardIds.push_back(id);
  CollectionOf(_user).newRewardIds.push_back(id);
  _user.Save();
}

bool GalleryService::IsUnlocked(const std::string& id) const {
  return std::ranges::count(CollectionOf(_user).rewardIds, id) > 0;
}

bool GalleryService::HasAnyRewards() const { return !CollectionOf(_user).rewardIds.empty(); }

bool GalleryService::HasNewRewards() const { return !CollectionOf(_user).newRewardIds.empty(); }

void GalleryService::ClearNewRewards() {
  CollectionOf(_user).newRewardIds.clear();
  _user.Save();
}

std::vector<GalleryItemInfo> GalleryService::GetAcquiredRewards() {
  const std::vector<std::string>& owned = CollectionOf(_user).rewardIds;
  const std::vector<GalleryRewardDataItem>& catalogue = _configs.Rewards();
  std::vector<GalleryItemInfo> items;
  items.reserve(owned.size());
  for (auto data = catalogue.begin(); data != catalogue.end(); ++data) {
    const auto won = std::ranges::find(owned, data->id);
    if (won == owned.end()) continue;
    // The sorting index has two scales: an event takes its position in the won list, a month its
    // position in the catalogue. With a won list of e2, m1, e1, the events get 0 and 2 wherever
    // the catalogue puts them. The scales overlap, so the order has meaning only within one reward
    // type; GalleryScreen puts the types on separate pages.
    const bool isEvent = data->rewardType == GalleryRewardType::Event;
    items.push_back(
        {.id = data->id,
         .title = TitleOf(*data),
         .icon = _icons.LoadIcon(*data),
         .rewardType = data->rewardType,
         .sortingIndex = static_cast<int>(isEvent ? won - owned.begin() : data - catalogue.begin())});
  }
  std::ranges::sort(items, {}, &GalleryItemInfo::sortingIndex);
  return items;
}

}  // namespace Tilvane
