/*
 * Holds the table of league looks and paints an emblem from it. SetImage finds the league's row,
 * styles the plate with its colours and then sets the picture, scaling both to the object's size.
 * LookOf returns a reference into the constant table, so it stays valid for the whole run.
 */
#include "Features/Meta/League/ImageByLeague.h"

#include <algorithm>

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Plate.h"

namespace Tilvane {

namespace {

// The values follow LeagueLook's field order: top, bottom and rim, then skyTop, skyBottom, hills
// and zone. Rows are found by id, so their order is free except for the first, which is the
// fallback.
constexpr LeagueLook Looks[] = {
    {LeagueId::Wooden, "pictures/leaves", 0xF1C7A4, 0xD08E61, 0x9C5F38, 0xFBF0DA, 0xE8C39C, 0xCB9C70,
     0xFBEDE0},
    {LeagueId::Bronze, "pictures/feather", 0xDDE7FA, 0x9DB4E6, 0x5872B4, 0xEDF2FD, 0xB9CAF0, 0x94AAE0,
     0xEDF2FC},
    {LeagueId::Silver, "pictures/butterfly", 0xF4F6F8, 0xC2CBD4, 0x85919E, 0xF6F5F7, 0xCDD3DD, 0xAEB6C6,
     0xF0F2F5},
    {LeagueId::Gold, "pictures/kite", 0xFFE29A, 0xF0AE38, 0xC27A1C, 0xFFE3C2, 0xFBB48F, 0xEC9C85, 0xFFF3D3},
    {LeagueId::Platinum, "pictures/dove", 0xD6F2EC, 0x8FD0C6, 0x3F8D87, 0xE8F7F1, 0xA8DCD0, 0x7FC2B5,
     0xE6F6F2},
    {LeagueId::Diamond, "pictures/eagle", 0xD9DCFA, 0xA3A8EC, 0x6268B8, 0xECEBFD, 0xB9B8F0, 0x9A96DE,
     0xEEEFFD},
    {LeagueId::Mythic, "pictures/phoenix", 0xFBD3E0, 0xF08FB2, 0xB94874, 0xFFE6EC, 0xF5A9C0, 0xE283A4,
     0xFDEAF0},
};

// In parts of the plate's side.
constexpr float Radius = 0.32f, RimWidth = 0.05f, PictureSize = 0.68f;

}  // namespace

const LeagueLook& LookOf(LeagueId id) {
  const auto* look = std::ranges::find(Looks, id, &LeagueLook::leagueId);
  return look == std::end(Looks) ? Looks[0] : *look;
}

void ImageByLeague::SetImage(LeagueId id) {
  using Engine::Color;
  const LeagueLook& image = LookOf(id);
  // The size is read once, so a later resize needs another call. A square with a side of 100 gets
  // a radius of 32, a rim of 5 and a picture of 68 by 68.
  const Engine::Vec2 size = Object().Size();
  Object().Find<Engine::Plate>()->SetLook({.top = Color::Hex(image.top),
                                           .bottom = Color::Hex(image.bottom),
                                           .radius = size.x * Radius,
                                           .border = Color::Hex(image.rim),
                                           .borderWidth = size.x * RimWidth});
  auto& picture = Object().Get<Engine::Image>("picture");
  picture.SetAddress(image.picture);
  picture.Object().SetSize(size * PictureSize);
}

}  // namespace Tilvane
