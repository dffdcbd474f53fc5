/*
 * Fills the league's table once, then keeps the player's row in view. Places come purely from the
 * order of the members given. The player's row is built three times, in the list and at both
 * edges, and the zone lines are moved in between the finished rows. After that, scrolling and
 * Arrange compare the real row's height with the copies to choose which one shows.
 */
#include "Features/Meta/League/LeagueLeaderBoard.h"

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Plate.h"
#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

using Engine::Label;
using Engine::SceneObject;

namespace {
constexpr const char* Medals[] = {"pictures/medal-gold", "pictures/medal-silver", "pictures/medal-bronze"};
constexpr std::uint32_t WinnerBackColor = 0xFFEFC9;
constexpr int UserNameWeight = 900;
}  // namespace

void LeaderBoardMember::Initialize(int position, const std::string& name, int stars, bool isBot) {
  auto& nameText = Object().Get<Label>("name");
  nameText.SetText(name);
  Object().Get<Label>("stars").SetText(std::to_string(stars));

  // The lower bound matters as much as the upper: place 0 would read Medals[-1]. Place 3 takes the
  // last medal, place 4 shows its number.
  const bool isWinner = position >= 1 && position <= std::ssize(Medals);
  auto& medal = Object().Get<Engine::Image>("medal");
  auto& number = Object().Get<Label>("position");
  medal.Object().SetActive(isWinner);
  number.Object().SetActive(!isWinner);
  number.SetText(std::to_string(position));
  if (isWinner) {
    medal.SetAddress(Medals[position - 1]);
    Object().Find<Engine::Plate>()->SetColor(Engine::Color::Hex(WinnerBackColor));
  }

  if (isBot) return;
  Object().Rename("player");
  Object().Get("own").SetActive(true);
  Engine::TextStyle style = nameText.Style();
  style.weight = UserNameWeight;
  nameText.SetStyle(style);
}

void LeagueLeaderBoard::Initialize(LeagueId id, const std::vector<LeagueMember>& members) {
  _upper = &Object().Get("upper");
  _lower = &Object().Get("lower");
  SceneObject& rows = Object().Get("rows");
  int position = 0;
  for (const LeagueMember& member : members) {
    ++position;
    const auto addRow = [&](SceneObject& parent) -> SceneObject& {
      SceneObject& row = _templates.Create("LeaderBoardMember", parent);
      row.Find<LeaderBoardMember>()->Initialize(position, member.name, member.starsCount, member.isBot);
      return row;
    };
    SceneObject& row = addRow(rows);
    if (member.isBot) continue;
    // Set after _upper and _lower, so the null check in UpdateRepeatRows covers all three.
    _userRow = &row;
    addRow(*_upper);
    addRow(*_lower);
  }
  PlaceZones(id, members.size());
  _scrolled = Object().Get<Engine::Scroll>("scroll").Moved.Subscribe([this](float) { UpdateRepeatRows(); });
}

// The lines below the places that move up and above those that move down.
void LeagueLeaderBoard::PlaceZones(LeagueId id, std::size_t memberCount) {
  SceneObject &up = Object().Get("zone-up"), &down = Object().Get("zone-down");
  // Both start before the first row, so the lower one moves first.
  down.SetSiblingIndex(MinimalStayedPlace + 1);
  // With 50 members the order becomes rows 1 to 10, this line, rows 11 to 40, the lower line, rows
  // 41 to 50.
  up.SetSiblingIndex(MinimalPromotedPlace);
  down.SetActive(id != LeagueId::Wooden && memberCount > MinimalStayedPlace);
  LocalizeText(up.Get<Label>("text"), id == LeagueId::Mythic ? "League_zone_prize" : "League_zone_up",
               MinimalPromotedPlace);
  // 50 members give 10. With 40 or fewer the number is zero or negative, but the line is then
  // inactive.
  LocalizeText(down.Get<Label>("text"), "League_zone_down",
               static_cast<int>(memberCount) - MinimalStayedPlace);
}

void LeagueLeaderBoard::UpdateRepeatRows() {
  if (!_userRow) return;
  const auto heightOf = [](const SceneObject* row) { return row->CanvasRect().Center().y; };
  // The margin keeps rounding from doubling the first or the last row.
  constexpr float Margin = 2;
  // Heights grow downwards: with the upper copy at 100, a row at 97 brings it up and one at 98
  // doesn't.
  _upper->SetActive(heightOf(_userRow) < heightOf(_upper) - Margin);
  _lower->SetActive(heightOf(_userRow) > heightOf(_lower) + Margin);
}

}  // namespace Tilvane
