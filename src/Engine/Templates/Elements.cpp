#include "Engine/Templates/Elements.h"

#include <stdexcept>
#include <tuple>

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Layout.h"

namespace Engine {

namespace {

// "top-left" and the like: where the object hangs in its parent, and by which point of its own.
Vec2 AnchorFrom(std::string_view text) {
  Vec2 anchor{0.5f, 0.5f};
  if (text.contains("left")) anchor.x = 0;
  if (text.contains("right")) anchor.x = 1;
  if (text.contains("top")) anchor.y = 0;
  if (text.contains("bottom")) anchor.y = 1;
  return anchor;
}

Padding PaddingFrom(const Attributes& attributes, std::string_view name) {
  const std::vector<float> numbers = attributes.Numbers(name);
  switch (numbers.size()) {
    case 0: return {};
    case 1: return {numbers[0], numbers[0], numbers[0], numbers[0]};
    case 2: return {numbers[0], numbers[1], numbers[0], numbers[1]};
    case 4: return {numbers[0], numbers[1], numbers[2], numbers[3]};
    default: throw std::runtime_error(std::string(name) + " takes one, two or four numbers.");
  }
}

void AddImage(SceneObject& object, const Attributes& attributes) {
  auto& image = object.Add<Image>();
  image.SetAddress(std::string(attributes.Text("picture")));
  image.SetTint(attributes.OneColor("tint").value_or(Color{}));
  image.SetStretched(attributes.Flag("stretched"));
}

void AddLabel(SceneObject& object, const Attributes& attributes) {
  auto& label = object.Add<Label>();
  TextStyle style;
  style.size = attributes.Number("font", style.size);
  style.weight = static_cast<int>(attributes.Number("weight", static_cast<float>(style.weight)));
  style.lineHeight = attributes.Number("lineHeight", style.lineHeight);
  label.SetStyle(style);
  label.SetText(std::string(attributes.Text("text")));
  label.SetColor(attributes.OneColor("color").value_or(Color{0, 0, 0, 1}));
  label.SetMinSize(attributes.Number("minFont"));
  label.SetWrapped(attributes.Flag("wrap"));
  label.SetAlign(AnchorFrom(attributes.Text("align")));
}

void AddPlate(SceneObject& object, const Attributes& attributes) { object.Add<Plate>().SetLook(LookFrom(attributes)); }

void AddStack(SceneObject& object, const Attributes& attributes, Stack::Direction direction) {
  auto& stack = object.Add<Stack>();
  stack.direction = direction;
  stack.spacing = attributes.Number("spacing");
  stack.padding = PaddingFrom(attributes, "padding");
  stack.align = AnchorFrom(attributes.Text("align"));
}

}  // namespace

Plate::Look LookFrom(const Attributes& attributes, Plate::Look look) {
  if (const auto face = attributes.Gradient("face")) std::tie(look.top, look.bottom) = *face;
  look.radius = attributes.Number("radius", look.radius);
  look.lip = attributes.OneColor("lip").value_or(look.lip);
  look.lipHeight = attributes.Number("lipHeight", look.lipHeight);
  look.border = attributes.OneColor("border").value_or(look.border);
  look.borderWidth = attributes.Number("borderWidth", look.borderWidth);
  look.shadow = attributes.OneColor("shadow").value_or(look.shadow);
  if (const auto fall = attributes.Pair("shadowFall")) std::tie(look.shadowDrop, look.shadowBlur) = std::pair{fall->x, fall->y};
  if (const auto notches = attributes.Pair("notches")) std::tie(look.leftNotch, look.rightNotch) = std::pair{notches->x, notches->y};
  return look;
}

void ApplyCommonAttributes(SceneObject& object, const Attributes& attributes) {
  Placement place = object.Place();
  if (attributes.Has("anchor")) place.anchorMin = place.anchorMax = place.pivot = AnchorFrom(attributes.Text("anchor"));
  place.pivot = attributes.Pair("pivot").value_or(place.pivot);
  place.position = attributes.Pair("at").value_or(place.position);
  place.size = attributes.Pair("size").value_or(place.size);
  if (attributes.Has("fill")) {
    const std::string_view fill = attributes.Text("fill");
    const Padding margin = PaddingFrom(attributes, "margin");
    if (fill != "height") {
      place.anchorMin.x = 0, place.anchorMax.x = 1;
      place.size.x = -margin.left - margin.right;
      place.position.x = margin.left + place.size.x * place.pivot.x;
    }
    if (fill != "width") {
      place.anchorMin.y = 0, place.anchorMax.y = 1;
      place.size.y = -margin.top - margin.bottom;
      place.position.y = margin.top + place.size.y * place.pivot.y;
    }
  }
  const float scale = attributes.Number("scale", 1);
  if (attributes.Has("scale")) place.scale = {scale, scale};
  place.turn = attributes.Number("turn", place.turn);
  object.SetPlace(place);

  object.SetAlpha(attributes.Number("alpha", object.GetGroup().alpha));
  if (attributes.Has("clips")) object.SetClips(attributes.Flag("clips"));
  if (attributes.Has("active")) object.SetActive(attributes.Flag("active"));
  if (attributes.Flag("touch") && !object.Find<TouchArea>()) object.Add<TouchArea>();
  if (attributes.Has("reach")) {
    TouchArea* area = object.Find<TouchArea>();
    (area ? *area : object.Add<TouchArea>()).reach = attributes.Number("reach");
  }
  if (attributes.Flag("safe")) object.Add<SafeArea>();
  if (attributes.Has("fit")) {
    using FitMode = MaxSizeContentFitter::FitMode;
    const std::string_view fit = attributes.Text("fit");
    auto& fitter = object.Add<MaxSizeContentFitter>();
    fitter.HorizontalFit = fit == "height" ? FitMode::Unconstrained : FitMode::PreferredSize;
    fitter.VerticalFit = fit == "width" ? FitMode::Unconstrained : FitMode::PreferredSize;
    fitter.MaxWidth = attributes.Number("maxWidth");
    fitter.MaxHeight = attributes.Number("maxHeight");
  }
}

void AddBuiltInElements(Templates& templates) {
  templates.AddElement("Object", [](SceneObject&, const Attributes&) {});
  templates.AddElement("Plate", AddPlate);
  templates.AddElement("Image", AddImage);
  templates.AddElement("Text", AddLabel);
  templates.AddElement("Button", [&templates](SceneObject& object, const Attributes& attributes) {
    AddPlate(object, attributes);
    auto& button = object.Add<Button>();
    if (attributes.Has("disabled")) {
      button.SetDisabledLook(LookFrom(templates.Style(attributes.Text("disabled")), object.Find<Plate>()->GetLook()));
    }
  });
  templates.AddElement("Row", [](SceneObject& object, const Attributes& attributes) {
    AddStack(object, attributes, Stack::Direction::Row);
  });
  templates.AddElement("Column", [](SceneObject& object, const Attributes& attributes) {
    AddStack(object, attributes, Stack::Direction::Column);
  });
  templates.AddElement("Grid", [](SceneObject& object, const Attributes& attributes) {
    auto& grid = object.Add<Grid>();
    grid.columns = static_cast<int>(attributes.Number("columns", 1));
    grid.cell = attributes.Pair("cell").value_or(grid.cell);
    grid.spacing = attributes.Pair("spacing").value_or(grid.spacing);
    grid.padding = PaddingFrom(attributes, "padding");
  });
}

}  // namespace Engine
