#pragma once

#include <string>
#include <vector>

#include "Features/Meta/Gallery/GalleryConfigs.h"
#include "Modules/Di/Switchable.h"

namespace Tilvane {

class GalleryIconLoader;
class UserDataProvider;

struct GalleryItemInfo {
  std::string id;
  std::string title;
  std::string icon;  // the picture's address; may be empty
  GalleryRewardType rewardType = GalleryRewardType::Daily;
  int sortingIndex = 0;
};

// The pictures that the player has won. GalleryHelper makes their ids.
class IGalleryService {
 public:
  virtual ~IGalleryService() = default;

  virtual bool IsEnabled() const = 0;
  virtual bool IsIntroShown() const = 0;
  virtual void MarkIntroductionAsShown(bool value) = 0;

  // An id that the catalogue lacks is kept, but not shown.
  virtual void Unlock(const std::string& id) = 0;
  virtual bool IsUnlocked(const std::string& id) const = 0;
  bool HasReward(const std::string& id) const { return IsUnlocked(id); }
  virtual bool HasAnyRewards() const = 0;

  // A reward is new until the gallery is opened.
  virtual bool HasNewRewards() const = 0;
  virtual void ClearNewRewards() = 0;

  // Months in the order of the catalogue, events in the order in which they were won.
  virtual std::vector<GalleryItemInfo> GetAcquiredRewards() = 0;
};

// What callers take: the service, or its twin while the gallery is switched off.
using GalleryServiceProxy = Velmora::Switchable<IGalleryService>;

class GalleryService : public IGalleryService {
 public:
  GalleryService(UserDataProvider& user, const GalleryConfigs& configs, GalleryIconLoader& icons)
      : _user(user), _configs(configs), _icons(icons) {}

  bool IsEnabled() const override { return _configs.IsEnabled(); }
  bool IsIntroShown() const override;
  void MarkIntroductionAsShown(bool value) override;
  void Unlock(const std::string& id) override;
  bool IsUnlocked(const std::string& id) const override;
  bool HasAnyRewards() const override;
  bool HasNewRewards() const override;
  void ClearNewRewards() override;
  std::vector<GalleryItemInfo> GetAcquiredRewards() override;

 private:
  UserDataProvider& _user;
  const GalleryConfigs& _configs;
  GalleryIconLoader& _icons;
};

class GalleryServiceNull : public IGalleryService {
 public:
  bool IsEnabled() const override { return false; }
  bool IsIntroShown() const override { return false; }
  void MarkIntroductionAsShown(bool) override {}
  void Unlock(const std::string&) override {}
  bool IsUnlocked(const std::string&) const override { return false; }
  bool HasAnyRewards() const override { return false; }
  bool HasNewRewards() const override { return false; }
  void ClearNewRewards() override {}
  std::vector<GalleryItemInfo> GetAcquiredRewards() override { return {}; }
};

}  // namespace Tilvane
