/*
 * Fills the plate for a hinted category and lets it grow into view. Either the picture plate or
 * the name plate is shown, depending on whether a picture address was given. The name plate takes
 * its width from its text, and the whole view then takes the width of the chosen plate.
 */
#include "Features/Puzzle/GameScreen/CategoryNameView.h"

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Common/Localization/LocalCase.h"

namespace Tilvane {

namespace {

constexpr std::string_view TextLevelPictureCategoryEnding = "-TL";
constexpr float PennantEnds = 72;  // around its text
constexpr float AppearTime = 0.35f;

}  // namespace

void CategoryNameView::SetHintedCategory(const std::string& name, const ColorCategoryData& colors,
                                         const std::string& picture) {
  const bool hasPicture = !picture.empty();
  auto& plate = Object().Get<Engine::Plate>(hasPicture ? "picture-plate" : "name-plate");
  Object().Get("picture-plate").SetActive(hasPicture);
  Object().Get("name-plate").SetActive(!hasPicture);
  hasPicture ? SetColors(plate, colors) : SetPennantColors(plate, colors);

  Engine::Vec2 size = plate.Object().Size();
  if (hasPicture) {
    Object().Get<Engine::Image>("picture").SetAddress(picture);
  } else {
    // Only this view is shortened, not the name itself: "Birds-TL" is shown as "BIRDS".
    std::string_view shown = name;
    if (shown.ends_with(TextLevelPictureCategoryEnding))
      shown.remove_suffix(TextLevelPictureCategoryEnding.size());
    auto& label = Object().Get<Engine::Label>("name");
    label.SetText(ToLocalUpper(shown));
    // The text must be set before its layout is measured, or the width would fit the previous
    // name.
    size.x = label.Layout().size.x + PennantEnds;
    plate.Object().SetSize(size);
  }
  Object().SetSize({size.x, Object().Size().y});
  Object().SetActive(_isActive = true);
  // OutBack overshoots, so the scale briefly passes 1 before it settles.
  _appearing.Start(Engine::Animate(Object(), AppearTime, Engine::Eases::OutBack,
                                   [this](float part) { Object().SetScale(part); }));
}

}  // namespace Tilvane
