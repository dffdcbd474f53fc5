#pragma once

#include "Engine/Templates/Templates.h"
#include "Features/Common/Popups/PopupView.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Tilvane {

// A finished week: where the player goes, the prize of a promotion, and the best four with the player.
class LeagueResultView : public PopupView<> {
 public:
  explicit LeagueResultView(Engine::Templates& templates) : _templates(templates) {}

  void Initialize(const LeagueResult& result, int hintsCount, int currencyCount);  // once
  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override { AnswerOnClick("continue", PlayerClickType::Continue); }
  void SetTextInfo(const LeagueResult& result, LeagueId next);
  void ShowReward(std::string_view name, int count);
  void InitializeLeaderBoard(const LeagueResult& result);

  Engine::Templates& _templates;
};

}  // namespace Tilvane
