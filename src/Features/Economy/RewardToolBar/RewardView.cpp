/*
 * Finds the icon for a reward's type in a small table and fills the picture and the label with it
 * and the amount.
 */
#include "Features/Economy/RewardToolBar/RewardView.h"

#include "Engine/Core/Format.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

namespace {

using Config::RewardType;

struct RewardSettingView {
  RewardType rewardType;
  const char* rewardIcon;
};

// A type without an entry here is refused by TrySetupReward, and the bar then leaves that reward
// out. Two types may share a picture, as Anagram and Blanks do.
constexpr RewardSettingView RewardSettings[] = {
    {RewardType::ColorHint, "pictures/light-bulb"}, {RewardType::CategoryHint, "pictures/magnifying-glass"},
    {RewardType::Anagram, "pictures/puzzle-piece"}, {RewardType::Blanks, "pictures/puzzle-piece"},
    {RewardType::GameCurrency, "pictures/coin"},
};

// An amount of 3 reads "x3".
constexpr const char* RewardLabelFormat = "x{0}";

}  // namespace

bool RewardView::TrySetupReward(const Config::RewardData& reward, bool useLabel) {
  const auto* setting = std::ranges::find(RewardSettings, reward.rewardType, &RewardSettingView::rewardType);
  if (setting == std::end(RewardSettings)) return false;
  Object().Get<Engine::Image>("rewardIcon").SetAddress(setting->rewardIcon);
  auto& label = Object().Get<Engine::Label>("rewardLabel");
  label.SetText(Engine::Fill(RewardLabelFormat, reward.rewardAmount));
  // Switches off only the label's object, so the icon stays when no amount is wanted.
  label.Object().SetActive(useLabel);
  return true;
}

}  // namespace Tilvane
