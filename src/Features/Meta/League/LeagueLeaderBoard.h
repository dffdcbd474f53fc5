#pragma once

#include <vector>

#include "Engine/Core/Signal.h"
#include "Engine/Templates/Templates.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Tilvane {

// A row of a league's table.
class LeaderBoardMember : public Engine::Component {
 public:
  void Initialize(int position, const std::string& name, int stars, bool isBot);
};

// The table of all members. When the player's row is scrolled out of sight, a copy waits at that edge.
class LeagueLeaderBoard : public Engine::Component {
 public:
  explicit LeagueLeaderBoard(Engine::Templates& templates) : _templates(templates) {}

  // Once, with the members in the order of their places.
  void Initialize(LeagueId id, const std::vector<LeagueMember>& members);

 private:
  void Arrange() override { UpdateRepeatRows(); }
  void PlaceZones(LeagueId id, std::size_t memberCount);
  void UpdateRepeatRows();

  Engine::Templates& _templates;
  Engine::SceneObject *_userRow = nullptr, *_upper = nullptr, *_lower = nullptr;
  Engine::Connection _scrolled;
};

}  // namespace Tilvane
