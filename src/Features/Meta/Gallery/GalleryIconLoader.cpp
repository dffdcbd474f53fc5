/*
 * Turns a reward into the address of its picture. The reward's type and icon give a path, the
 * catalog tells whether that path exists, and paths that do are remembered in _cachedIcons. Files
 * are read only when a picture is really asked for, to check that they are intact. Preload fills
 * the list early, which gives HasIconForEvent its answers and LoadIcon its substitutes.
 */
#include "Features/Meta/Gallery/GalleryIconLoader.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "Engine/Draw/PngCheck.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/Gallery/GalleryHelper.h"

namespace Tilvane {

namespace {

constexpr const char* EventPath = "EventPicture_{0}";

std::string AddressOf(const std::string& path) { return "gallery/" + path; }

// A month without a year is one of 2025, the calendar's first.
std::string DailyPathOf(std::string icon) {
  // "march" becomes "MARCH2025", while a name with "20" anywhere in it counts as having its year
  // and stays as it is.
  if (icon.contains("20")) return icon;
  for (char& letter : icon) {
    if (letter >= 'a' && letter <= 'z') letter = static_cast<char>(letter - 'a' + 'A');
  }
  return icon + "2025";
}

// Empty for any other reward type. LoadIcon reports that as an error, and HasIconForEvent takes it
// as no picture.
std::optional<std::string> PathOf(const GalleryRewardDataItem& data) {
  if (data.rewardType == GalleryRewardType::Daily) return DailyPathOf(data.icon);
  if (data.rewardType == GalleryRewardType::Event) return Engine::Fill(EventPath, data.icon);
  return {};
}

}  // namespace

void GalleryIconLoader::Preload() {
  // The flag is cleared before the work, so a later call does nothing, even after a new
  // configuration has arrived.
  if (!std::exchange(_isPreloadRequired, false)) return;
  for (const GalleryRewardDataItem& data : _configs.Rewards()) LoadIcon(data, true);
}

std::string GalleryIconLoader::LoadIconForDaily(const Velmora::DateTime& dailyDate) {
  const std::string id = GalleryHelper::GetRewardIdForMonth(dailyDate);
  if (const GalleryRewardDataItem* data = _configs.GetData(id)) return LoadIcon(*data);
  Logger().Error("GalleryIconLoader Can't load icon daily for {0}, {1}", id, ToText(dailyDate, "yyyy-MM-dd"));
  return {};
}

std::string GalleryIconLoader::LoadIconForEvent(std::string_view eventId, int stage) {
  const std::string id = GalleryHelper::GetRewardIdForEvent(eventId, stage);
  if (const GalleryRewardDataItem* data = _configs.GetData(id)) return LoadIcon(*data);
  Logger().Error("GalleryIconLoader Can't load icon for event {0}, {1}", id, stage);
  return {};
}

std::string GalleryIconLoader::LoadIcon(const GalleryRewardDataItem& data, bool isPreload) {
  const std::optional<std::string> path = PathOf(data);
  if (!path) {
    Logger().Error("Wrong reward type, {0}", static_cast<int>(data.rewardType));
    return {};
  }
  // A path is added once at most, and only if the catalog has it. A missing one is looked up and
  // logged again at each call.
  if (!IsCached(*path) && !LoadSpriteFromPath(*path).empty()) _cachedIcons.push_back(*path);
  // The preload reads no file, to keep the start fast.
  if (isPreload) return IsCached(*path) ? AddressOf(*path) : std::string();
  // The order matters: only a path known to exist is read from the catalog.
  if (IsCached(*path) && IsIntact(*path)) return AddressOf(*path);

  Logger().Error("Couldn't load gallery reward icon by path: {0}", *path);
  // Searches in the order in which the pictures were found, so the substitute may belong to
  // another month or event. Files not yet checked are read on the way, up to the first intact one.
  const auto substitute =
      std::ranges::find_if(_cachedIcons, [this](const auto& key) { return IsIntact(key); });
  return substitute == _cachedIcons.end() ? std::string() : AddressOf(*substitute);
}

bool GalleryIconLoader::IsIntact(const std::string& path) {
  // A path seen for the first time gets an entry and is checked; later calls return the stored
  // result without reading the file.
  const auto [entry, isNew] = _isIntact.try_emplace(path);
  if (isNew) entry->second = Engine::IsIntactPng(_catalog.ReadBytes(AddressOf(path)));
  return entry->second;
}

// Looks only at what was found before and loads nothing, so it is false until Preload or LoadIcon
// has come across the picture. A damaged file still counts as found.
bool GalleryIconLoader::HasIconForEvent(std::string_view eventId) const {
  const GalleryRewardDataItem* data = _configs.GetData(GalleryHelper::GetRewardIdForEvent(eventId, 0));
  const std::optional<std::string> path = data ? PathOf(*data) : std::nullopt;
  return path && IsCached(*path);
}

std::string GalleryIconLoader::LoadSpriteFromPath(const std::string& path) const {
  if (std::string address = AddressOf(path); _catalog.Has(address)) return address;
  // The path is missing either way; its age only decides between a warning and an error.
  if (IsOldIconPath(path)) {
    Logger().Warning(
        "GalleryIconLoader couldn't load icon with key {0} because key doesn't exist, key is considered old",
        path);
  } else {
    Logger().Error("GalleryIconLoader couldn't load icon with key {0} because key doesn't exist", path);
  }
  return {};
}

bool GalleryIconLoader::IsOldIconPath(std::string_view path) {
  constexpr std::string_view months[] = {"january",   "february", "march",    "april",
                                         "may",       "june",     "july",     "august",
                                         "september", "october",  "november", "december"};
  // "dc_03_25" is old because of its "_0". A month counts only as the whole path in lower case, so
  // "march" is old and "MARCH2025" is not.
  return path.contains("_0") || path.contains("_1") || path.contains("_2") ||
         std::ranges::count(months, path) > 0;
}

bool GalleryIconLoader::IsCached(const std::string& path) const {
  return std::ranges::find(_cachedIcons, path) != _cachedIcons.end();
}

}  // namespace Tilvane
