#include "Features/Meta/League/ImageByLeague.h"

#include <algorithm>

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Plate.h"

namespace Tilvane {

namespace {

struct LeagueImage {
  LeagueId leagueId;
  const char* picture;
  std::uint32_t top, bottom, rim;
};

constexpr LeagueImage Images[] = {
    {LeagueId::Wooden, "pictures/leaves", 0xF1C7A4, 0xD08E61, 0x9C5F38},
    {LeagueId::Bronze, "pictures/feather", 0xDDE7FA, 0x9DB4E6, 0x5872B4},
    {LeagueId::Silver, "pictures/butterfly", 0xF4F6F8, 0xC2CBD4, 0x85919E},
    {LeagueId::Gold, "pictures/kite", 0xFFE29A, 0xF0AE38, 0xC27A1C},
    {LeagueId::Platinum, "pictures/dove", 0xD6F2EC, 0x8FD0C6, 0x3F8D87},
    {LeagueId::Diamond, "pictures/eagle", 0xD9DCFA, 0xA3A8EC, 0x6268B8},
    {LeagueId::Mythic, "pictures/phoenix", 0xFBD3E0, 0xF08FB2, 0xB94874},
};

// In parts of the plate's side.
constexpr float Radius = 0.32f, RimWidth = 0.05f, PictureSize = 0.68f;

}  // namespace

void ImageByLeague::SetImage(LeagueId id) {
  const auto* image = std::ranges::find(Images, id, &LeagueImage::leagueId);
  if (image == std::end(Images)) return;
  using Engine::Color;
  const Engine::Vec2 size = Object().Size();
  Object().Find<Engine::Plate>()->SetLook({.top = Color::Hex(image->top),
                                           .bottom = Color::Hex(image->bottom),
                                           .radius = size.x * Radius,
                                           .border = Color::Hex(image->rim),
                                           .borderWidth = size.x * RimWidth});
  auto& picture = Object().Get<Engine::Image>("picture");
  picture.SetAddress(image->picture);
  picture.Object().SetSize(size * PictureSize);
}

}  // namespace Tilvane
