/*
 * Shows how a closed week ended for the player. The league that follows from the result is worked
 * out once in Initialize and decides the icon, the texts and whether the player counts as moving.
 * A promotion switches on the ribbon and the rewards, while any other result gets the plain title.
 * The rows reuse the board's LeaderBoardMember, but the player's place comes from the result and
 * not from the row's position.
 */
#include "Features/Meta/League/LeagueResultView.h"

#include "Engine/Widgets/Plate.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/League/ImageByLeague.h"
#include "Features/Meta/League/LeagueLeaderBoard.h"

namespace Tilvane {

using Engine::Color;
using Engine::Label;

namespace {

struct Texts {
  const char *upper, *lower;
};

// A promotion and a move are separate questions, as a promoted player can stay in the same league.
// Mythic is tested first, because its winners have nowhere higher to go.
Texts TextsOf(const LeagueResult& result, bool isMoving) {
  if (result.resultState == LeagueResultState::Promoted) {
    if (result.resultLeagueId == LeagueId::Mythic) {
      return {"League_result_description_victory", "League_result_description_mastered"};
    }
    return {"League_result_description_congratulation",
            isMoving ? "League_result_description_moved" : "League_result_description_staying"};
  }
  // Without a promotion, a move can only be downwards. A player who ends low in Wooden gets the
  // staying texts, since the ladder has no league below it.
  return isMoving ? Texts{"League_result_description_dropped", "League_result_description_goodluck"}
                  : Texts{"League_result_description_staying", "League_result_description_keep"};
}

constexpr Engine::Vec2 RowSize{860, 122};

// Paler than on the board, since the button below is honey too.
const Engine::Plate::Look OwnRow{.top = Color::Hex(0xFFE9C4),
                                 .bottom = Color::Hex(0xFFD596),
                                 .radius = 36,
                                 .border = Color::Hex(0xF79540),
                                 .borderWidth = 6};

}  // namespace

void LeagueResultView::Initialize(const LeagueResult& result, int hintsCount, int currencyCount) {
  const LeagueId next = NextLeagueIdByResult(result);
  const bool isPromoted = result.resultState == LeagueResultState::Promoted;
  Object().Get<ImageByLeague>("leagueIcon").SetImage(next);
  for (const char* name : {"ribbon", "sparkles", "rewards"}) Object().Get(name).SetActive(isPromoted);
  Object().Get("title").SetActive(!isPromoted);
  SetTextInfo(result, next);
  ShowReward("hints", hintsCount);
  ShowReward("currency", currencyCount);
  InitializeLeaderBoard(result);
}

void LeagueResultView::SetTextInfo(const LeagueResult& result, LeagueId next) {
  const auto [upper, lower] = TextsOf(result, next != result.resultLeagueId);
  const std::string league = GetLocalizedString("League_resultScreen_" + LeagueNameOf(next));
  const bool isPromoted = result.resultState == LeagueResultState::Promoted;
  // Both parents hold a label of this name, so the text must go to the one that Initialize made
  // active.
  LocalizeText(Object().Get(isPromoted ? "ribbon" : "title").Get<Label>("upperInfoText"), upper, league);
  LocalizeText(Object().Get<Label>("lowerInfoText"), lower, league);
}

void LeagueResultView::ShowReward(std::string_view name, int count) {
  Engine::SceneObject& reward = Object().Get(name);
  // Zero coins are normal, for example while the currency is disabled, and hide this reward.
  reward.SetActive(count > 0);
  reward.Get<Label>("count").SetText(Engine::Fill("x {0}", count));
}

void LeagueResultView::InitializeLeaderBoard(const LeagueResult& result) {
  int position = 0;
  for (const LeagueMember& member : result.resultMembers) {
    ++position;
    Engine::SceneObject& row = _templates.Create("LeaderBoardMember", Object().Get("rows"));
    row.SetSize(RowSize);
    // Set on all rows, but LeaderBoardMember activates this plate just for the player.
    row.Get<Engine::Plate>("own").SetLook(OwnRow);
    // The stored name of the player is in the language of the day on which the week was closed.
    row.Find<LeaderBoardMember>()->Initialize(
        member.isBot ? position : result.userPlace,
        member.isBot ? member.name : GetLocalizedString("League_userName"), member.starsCount, member.isBot);
  }
}

void LeagueResultView::ShowSample(Velmora::IFactory&) {
  const auto bot = [](const char* name, int stars) {
    return LeagueMember{.name = name, .starsCount = stars, .isBot = true};
  };
  // The player needs no name here, because the row fetches the localized one. As the fifth row it
  // shows place 7, which lies within the ten promoted places.
  Initialize({{bot("Marigold", 410),
               bot("Captain Pip", 380),
               bot("Teacup", 340),
               bot("Juniper", 310),
               {.starsCount = 290}},
              7,
              LeagueResultState::Promoted,
              LeagueId::Gold},
             3, 100);
}

}  // namespace Tilvane
