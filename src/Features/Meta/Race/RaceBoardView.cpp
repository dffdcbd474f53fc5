/*
 * Draws a race as lanes and flies each member's plane along its track. The first member goes to
 * the first child of the board and so on, so the order of the members decides who gets which lane.
 * Setup fills in texts, pictures and colors and puts the planes at the start, and the animation
 * then runs the flights together. Plane movements go through SetPlaneX, which keeps the trail and
 * the way ahead in step with the plane.
 */
#include "Features/Meta/Race/RaceBoardView.h"

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using Engine::Color;
using Engine::Image;
using Engine::SceneObject;
using Engine::Task;

namespace {

constexpr float FlyDuration = 1, FlyOutDuration = 0.6f;
// Added to the finish position, so a winner's plane ends this far beyond it.
constexpr float FinishPlanePosOffset = 90;
constexpr float LaneGap = 14;

std::string MedalOf(int position) {
  switch (position) {
    case 1: return "pictures/medal-gold";
    case 2: return "pictures/medal-silver";
    case 3: return "pictures/medal-bronze";
    default: return "";
  }
}

}  // namespace

RaceViewSettings RacePlayerSettingsView::GetPlayerViewSettings(int position) {
  return {"art/plane-player", MedalOf(position), Color::Hex(0x8C221D)};
}

RaceViewSettings RacePlayerSettingsView::GetRivalViewSettings(int position) {
  return {"art/plane-rival", MedalOf(position), Color::Hex(0x0F6668)};
}

void RacePlayerView::SetupPlayerView(const RaceMemberContainer& member) {
  using namespace RacePlayerSettingsView;
  const RaceViewSettings settings = member.isPlayer ? GetPlayerViewSettings(member.positionNumber)
                                                    : GetRivalViewSettings(member.positionNumber);
  const auto write = [&](const char* name, std::string text) {
    auto& label = Object().Get<Engine::Label>(name);
    label.SetText(std::move(text));
    label.SetColor(settings.color);
  };
  write("nickname", member.nickName);
  write("score", std::to_string(member.levelProgress));
  Object().Get("ownLane").SetActive(member.isPlayer);
  Object().Get<Image>("planeIcon").SetAddress(settings.planeSprite);
  Object().Get<Image>("wayAhead").SetTint(settings.color);

  auto& medal = Object().Get<Image>("medal");
  medal.Object().SetActive(settings.HasPositionIcon());
  if (settings.HasPositionIcon()) medal.SetAddress(settings.positionSprite);
  SetPlaneX(PlaneXAt(0));
}

// Positions are those of the plane's center, so half a plane stays free at each end. A track of
// 500 and a plane of 100 give 50 at the start, 250 halfway and 450 at the finish. A plane wider
// than its track stays at half its own width for any fraction.
float RacePlayerView::PlaneXAt(float fraction) const {
  const float track = Object().Get("track").Size().x, plane = Object().Get("plane").Size().x;
  return plane / 2 + std::max(0.0f, track - plane) * fraction;
}

void RacePlayerView::SetPlaneX(float x) {
  SceneObject& plane = Object().Get("plane");
  plane.SetPosition({x, plane.Place().position.y});
  const float track = Object().Get("track").Size().x, halfPlane = plane.Size().x / 2;
  // The trail fills the track behind the plane and wayAhead the part in front of it. With a track
  // of 500, a plane of 100 and x at 250, both are 0.4. The clamps matter when a winner flies past
  // the end, where the way ahead would turn negative.
  Object().Get<Image>("trail").SetFill(std::clamp((x - halfPlane) / track, 0.0f, 1.0f));
  Object().Get<Image>("wayAhead").SetFill(std::clamp(1 - (x + halfPlane) / track, 0.0f, 1.0f));
}

Task<> RacePlayerView::FlyTo(float x, float seconds, float (*ease)(float)) {
  // Each flight starts from where the plane is at the call, so a second one continues from the end
  // of the first.
  const float from = Object().Get("plane").Place().position.x;
  // The lambda copies x and from because it still runs after this method has returned.
  return Engine::Animate(Object(), seconds, ease,
                         [=, this](float part) { SetPlaneX(Engine::Mix(from, x, part)); });
}

// The member is taken by value: the coroutine still reads it after its first wait, when a
// referenced argument could be gone.
Task<> RacePlayerView::PlayMovePlaneAnimationAsync(RaceState raceState, RaceMemberContainer member,
                                                   int raceGoal) {
  // A goal below 1 counts as no progress, which also avoids a division by zero. Otherwise 6 levels
  // of 10 give 0.6.
  const float share =
      raceGoal < 1 ? 0 : static_cast<float>(member.levelProgress) / static_cast<float>(raceGoal);
  SetPlaneX(PlaneXAt(0));
  // Progress beyond the goal stops at the finish line: 12 levels of 10 give 1.2, which is cut to
  // 1.
  co_await FlyTo(PlaneXAt(std::clamp(share, 0.0f, 1.0f)), FlyDuration, Engine::Eases::OutQuad);
  if (raceState != RaceState::Finished || !member.isWinner) co_return;

  // A winning rival flies past the line too, but only the player's plane brings haptics, sound and
  // confetti.
  if (member.isPlayer) {
    _haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
    _sounds.Play(SfxPresetId::ValidationPicture);
  }
  co_await FlyTo(PlaneXAt(1) + FinishPlanePosOffset, FlyOutDuration, Engine::Eases::InQuad);
  if (member.isPlayer) Object().Get<Engine::Particles>("confetti").Play();
}

RacePlayerView& RaceBoardView::Lane(std::size_t index) const {
  // Relies on the callers to compare the counts first, and on each child to hold a RacePlayerView.
  return *Object().Children()[index]->Find<RacePlayerView>();
}

void RaceBoardView::SetupRaceBoard(std::span<const RaceMemberContainer> members) {
  if (members.size() != Object().Children().size()) {
    return Logger().Error("RaceBoardView: Number of players views does not match number of race members.");
  }
  for (std::size_t i = 0; i < members.size(); ++i) Lane(i).SetupPlayerView(members[i]);
}

Task<> RaceBoardView::PlayRaceFieldAnimationAsync(const RaceDataContainerRemake& race) {
  std::vector<Task<>> flights;
  if (race.raceMembers.size() == Object().Children().size()) {
    for (const RaceMemberContainer& member : race.raceMembers) {
      // One flight is added for each member, so the number of flights so far is the index of the
      // next lane.
      flights.push_back(
          Lane(flights.size()).PlayMovePlaneAnimationAsync(race.raceState, member, race.raceGoal));
    }
  }
  return Engine::AllOf(std::move(flights));
}

void RaceBoardView::Arrange() {
  const auto& lanes = Object().Children();
  // The last lane needs no gap below it, so one gap is added to the height before dividing. With 5
  // lanes and a height of 486 the step is 100, each lane is 86 high and the last one ends at 486.
  const float step = (Object().Size().y + LaneGap) / static_cast<float>(lanes.size());
  for (float y = 0; const auto& lane : lanes) {
    lane->SetPosition({0, y});
    lane->SetSize({lane->Place().size.x, step - LaneGap});
    y += step;
  }
}

}  // namespace Tilvane
