/*
 * Turns the attributes of a template element into components on a scene object. AddBuiltInElements
 * registers a builder for each element name, and a builder adds its components and reads the
 * attributes it knows. ApplyCommonAttributes is a separate pass for placement, alpha, touches and
 * layout helpers; where an attribute is missing, it keeps the placement and alpha that the object
 * already has. Reading an attribute also marks it as known, so one that no function here reads for
 * an element can be reported as having no effect.
 */
#include "Engine/Templates/Elements.h"

#include <stdexcept>
#include <tuple>

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/CircleMask.h"
#include "Engine/Widgets/CountLabel.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Layout.h"
#include "Engine/Widgets/Particles.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Engine/Widgets/Ring.h"
#include "Engine/Widgets/Scroll.h"
#include "Engine/Widgets/Toggle.h"

namespace Engine {

namespace {

// Parses "top-left" and the like, which sets both the anchor and the pivot.
Vec2 AnchorFrom(const Attributes& attributes, std::string_view name) {
  const std::string_view text = attributes.Choice(name, {"top-left", "top", "top-right", "left", "center",
                                                         "right", "bottom-left", "bottom", "bottom-right"});
  // Each word moves one axis away from the center, and y grows downwards: "top" gives 0.5, 0 and
  // "bottom-right" gives 1, 1. A missing attribute leaves the center.
  Vec2 anchor{0.5f, 0.5f};
  if (text.contains("left")) anchor.x = 0;
  if (text.contains("right")) anchor.x = 1;
  if (text.contains("top")) anchor.y = 0;
  if (text.contains("bottom")) anchor.y = 1;
  return anchor;
}

// Two numbers are repeated, so "8 4" is the same as "8 4 8 4", in the order of Padding's fields. A
// missing attribute means no padding, and three numbers are an error.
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

// Shared by Text and Count. Size, weight and line height keep the defaults of TextStyle when they
// are missing, while the colour falls back to opaque black.
void SetLabel(Label& label, const Attributes& attributes) {
  TextStyle style;
  style.size = attributes.Number("font", style.size);
  style.weight = static_cast<int>(attributes.Number("weight", static_cast<float>(style.weight)));
  style.lineHeight = attributes.Number("lineHeight", style.lineHeight);
  label.SetStyle(style);
  label.SetText(std::string(attributes.Text("text")));
  label.SetColor(attributes.OneColor("color").value_or(Color{0, 0, 0, 1}));
  label.SetMinSize(attributes.Number("minFont"));
  label.SetWrapped(attributes.Flag("wrap"));
  label.SetAlign(AnchorFrom(attributes, "align"));
}

void AddPlate(SceneObject& object, const Attributes& attributes) {
  object.Add<Plate>().SetLook(LookFrom(attributes));
}

// Without a face the button is only a touch area.
template <class Kind>
Kind& AddButton(const Templates& templates, SceneObject& object, const Attributes& attributes) {
  // The plate is added before the button itself, and only for a face, so a border or radius alone
  // doesn't create one.
  if (attributes.Has("face")) AddPlate(object, attributes);
  auto& button = object.Add<Kind>();
  if (attributes.Has("disabled")) {
    // The disabled style is laid over the normal look, so it needs to name only what differs: a
    // style with just a face keeps the button's radius and border. An unknown style name throws.
    button.SetDisabledLook(LookFrom(templates.Style(attributes.Text("disabled")), LookFrom(attributes)));
  }
  return button;
}

void AddSwitch(SceneObject& object, const Attributes& attributes) {
  auto& toggle = object.Add<Switch>();
  toggle.SetLook({.on = attributes.Gradient("face").value_or(std::pair<Color, Color>()),
                  .off = attributes.OneColor("off").value_or(Color{}),
                  .knob = attributes.OneColor("knob").value_or(Color{})});
  // The starting state comes from the template and not from the player, so it is set without a
  // notification.
  toggle.SetOnWithoutNotify(attributes.Flag("on"));
}

// Works for the progress bar and for the slider, which is passed here as a ProgressBar. A missing
// value starts at 0.
void SetProgress(ProgressBar& bar, const Attributes& attributes) {
  bar.SetLook({.track = attributes.OneColor("track").value_or(Color{}),
               .fill = attributes.Gradient("face").value_or(std::pair<Color, Color>()),
               .knob = attributes.OneColor("knob").value_or(Color{})});
  bar.SetValue(attributes.Number("value"));
}

void AddRing(SceneObject& object, const Attributes& attributes) {
  auto& ring = object.Add<Ring>();
  // The ring's colour and width use the same attribute names as a plate's border. Without a width
  // it is 8 wide, and without a value it is full.
  ring.SetLook({.color = attributes.OneColor("border").value_or(Color{}),
                .width = attributes.Number("borderWidth", 8),
                .radius = attributes.Number("radius")});
  ring.SetFill(attributes.Number("value", 1));
}

void AddParticles(SceneObject& object, const Attributes& attributes) {
  // Starts from the default look, and each getter gets the current field as its fallback, so a
  // template lists only what it changes.
  Particles::Look look;
  look.count = static_cast<int>(attributes.Number("count", static_cast<float>(look.count)));
  look.seconds = attributes.Number("seconds", look.seconds);
  look.life = attributes.Number("life", look.life);
  look.speed = attributes.Number("speed", look.speed);
  look.direction = attributes.Number("direction", look.direction);
  look.spread = attributes.Number("spread", look.spread);
  look.gravity = attributes.Number("gravity", look.gravity);
  // The name "size" is already taken by the object's own size in ApplyCommonAttributes.
  look.size = attributes.Number("pieceSize", look.size);
  look.spin = attributes.Number("spin", look.spin);
  look.picture = attributes.Text("picture");
  // Colors returns an empty list for a missing attribute, which would replace the default colours.
  if (attributes.Has("colors")) look.colors = attributes.Colors("colors");
  object.Add<Particles>().SetLook(std::move(look));
}

void AddStack(SceneObject& object, const Attributes& attributes, Stack::Direction direction) {
  auto& stack = object.Add<Stack>();
  stack.direction = direction;
  stack.spacing = attributes.Number("spacing");
  stack.padding = PaddingFrom(attributes, "padding");
  stack.align = AnchorFrom(attributes, "align");
}

// Two numbers give a position and leave the size unset, and four give both: "10 20 300 80" is the
// position 10, 20 and the size 300, 80.
void AddCompactPlacement(SceneObject& object, const std::vector<float>& numbers) {
  if (numbers.size() != 2 && numbers.size() != 4)
    throw std::runtime_error("compact takes two or four numbers.");
  const auto size = numbers.size() == 4 ? std::optional(Vec2{numbers[2], numbers[3]}) : std::nullopt;
  object.Add<CompactPlacement>(Vec2{numbers[0], numbers[1]}, size);
}

}  // namespace

// Every field falls back to the look passed in, so looks can be layered, as AddButton does for the
// disabled state.
Plate::Look LookFrom(const Attributes& attributes, Plate::Look look) {
  if (const auto face = attributes.Gradient("face")) std::tie(look.top, look.bottom) = *face;
  look.radius = attributes.Number("radius", look.radius);
  look.lip = attributes.OneColor("lip").value_or(look.lip);
  look.lipHeight = attributes.Number("lipHeight", look.lipHeight);
  look.border = attributes.OneColor("border").value_or(look.border);
  look.borderWidth = attributes.Number("borderWidth", look.borderWidth);
  look.shadow = attributes.OneColor("shadow").value_or(look.shadow);
  // The pair is the drop and then the blur: "4 12" drops the shadow by 4 and blurs it by 12.
  if (const auto fall = attributes.Pair("shadowFall"))
    std::tie(look.shadowDrop, look.shadowBlur) = std::pair{fall->x, fall->y};
  if (const auto notches = attributes.Pair("notches"))
    std::tie(look.leftNotch, look.rightNotch) = std::pair{notches->x, notches->y};
  return look;
}

void ApplyCommonAttributes(SceneObject& object, const Attributes& attributes) {
  // Starts from the object's present placement. For a Use element that is what the template's root
  // has set, so only the attributes given here override it.
  Placement place = object.Place();
  if (attributes.Has("anchor"))
    place.anchorMin = place.anchorMax = place.pivot = AnchorFrom(attributes, "anchor");
  // Comes after the anchor, which also sets the pivot, so that an explicit pivot wins.
  place.pivot = attributes.Pair("pivot").value_or(place.pivot);
  place.position = attributes.Pair("at").value_or(place.position);
  place.size = attributes.Pair("size").value_or(place.size);
  if (attributes.Has("fill")) {
    const std::string_view fill = attributes.Choice("fill", {"width", "height", "both"});
    // The margin is read only when there is a fill, so a margin alone counts as unread.
    const Padding margin = PaddingFrom(attributes, "margin");
    // A filled axis replaces the size and position set above, while the other axis keeps them.
    if (fill != "height") {
      place.anchorMin.x = 0, place.anchorMax.x = 1;
      // With the anchors at both edges, the size is the difference from the parent's width.
      // Margins of 20 on the left and 60 on the right give -80, and with the pivot at 0.5 the
      // position is 20 - 40 = -20. This needs the final pivot, so it can't move above the pivot's
      // line.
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
  // One number scales both axes. Without the attribute the present scale stays.
  if (attributes.Has("scale")) place.scale = {scale, scale};
  place.turn = attributes.Number("turn", place.turn);
  object.SetPlace(place);

  object.SetAlpha(attributes.Number("alpha", object.GetGroup().alpha));
  // Flag returns false for a missing attribute, so without the Has checks here and below, every
  // object that doesn't mention them would be switched off.
  if (attributes.Has("clips")) object.SetClips(attributes.Flag("clips"));
  if (attributes.Has("active")) object.SetActive(attributes.Flag("active"));
  // FindOrAdd lets "touch" and "reach" work on one touch area, whichever of them is given.
  if (attributes.Flag("touch")) object.FindOrAdd<TouchArea>();
  if (attributes.Has("reach")) object.FindOrAdd<TouchArea>().reach = attributes.Number("reach");
  if (attributes.Has("safe")) {
    const std::string_view edges = attributes.Choice("safe", {"yes", "top", "bottom", "no"});
    // The two arguments are the top and the bottom edge: "top" gives true and false, "yes" gives
    // true for both.
    object.Add<SafeArea>(edges == "yes" || edges == "top", edges == "yes" || edges == "bottom");
  }
  // The position passed on is the final one, after any fill, so this has to follow the placement
  // code.
  if (const auto atShort = attributes.Pair("atShort"))
    object.Add<ScreenHeightFollower>(place.position, *atShort);
  if (attributes.Has("compact")) AddCompactPlacement(object, attributes.Numbers("compact"));
  if (attributes.Has("toggles"))
    object.Add<ToggleGroup>().allowsNone =
        attributes.Choice("toggles", {"one", "one-or-none"}) == "one-or-none";
  if (attributes.Has("fit")) {
    using FitMode = MaxSizeContentFitter::FitMode;
    const std::string_view fit = attributes.Choice("fit", {"width", "height", "both"});
    auto& fitter = object.Add<MaxSizeContentFitter>();
    // The fit names the axis that follows the content, so "width" leaves the height unconstrained
    // and the other way round. "both" matches neither test and fits the two axes.
    fitter.HorizontalFit = fit == "height" ? FitMode::Unconstrained : FitMode::PreferredSize;
    fitter.VerticalFit = fit == "width" ? FitMode::Unconstrained : FitMode::PreferredSize;
    fitter.MaxWidth = attributes.Number("maxWidth");
    fitter.MaxHeight = attributes.Number("maxHeight");
  }
}

// Some builders keep a reference to the templates to look up styles later, so the object must stay
// at its address for as long as they can be called.
void AddBuiltInElements(Templates& templates) {
  // Adds nothing of its own: such an element has only the common attributes and its children.
  templates.AddElement("Object", [](SceneObject&, const Attributes&) {});
  templates.AddElement("Plate", AddPlate);
  templates.AddElement("Image", AddImage);
  templates.AddElement("Text", [](SceneObject& object, const Attributes& attributes) {
    SetLabel(object.Add<Label>(), attributes);
  });
  templates.AddElement("Count", [](SceneObject& object, const Attributes& attributes) {
    auto& count = object.Add<CountLabel>();
    SetLabel(count, attributes);
    // The cast cuts off a fraction, so 12.7 starts at 12.
    count.SetValue(static_cast<int>(attributes.Number("value")));
  });
  templates.AddElement("Button", [&templates](SceneObject& object, const Attributes& attributes) {
    AddButton<Button>(templates, object, attributes);
  });
  templates.AddElement("Toggle", [&templates](SceneObject& object, const Attributes& attributes) {
    // A toggle is built like a button, with the same face and disabled look, and then gets its
    // state without a notification.
    AddButton<Toggle>(templates, object, attributes).SetOnWithoutNotify(attributes.Flag("on"));
  });
  templates.AddElement("Switch", AddSwitch);
  templates.AddElement("ProgressBar", [](SceneObject& object, const Attributes& attributes) {
    SetProgress(object.Add<ProgressBar>(), attributes);
  });
  templates.AddElement("Slider", [](SceneObject& object, const Attributes& attributes) {
    SetProgress(object.Add<Slider>(), attributes);
  });
  templates.AddElement("Ring", AddRing);
  templates.AddElement("CircleMask", [](SceneObject& object, const Attributes& attributes) {
    object.Add<CircleMask>().SetRing(attributes.OneColor("border").value_or(Color{}),
                                     attributes.Number("borderWidth"));
  });
  templates.AddElement("Particles", AddParticles);
  templates.AddElement("Scroll", [](SceneObject& object, const Attributes& attributes) {
    using Drags = TouchArea::Drags;
    // A missing direction is an empty word, which isn't "horizontal", so the list scrolls
    // vertically by default.
    const bool isHorizontal = attributes.Choice("direction", {"horizontal", "vertical"}) == "horizontal";
    object.Add<Scroll>(isHorizontal ? Drags::Horizontal : Drags::Vertical);
  });
  templates.AddElement("Row", [](SceneObject& object, const Attributes& attributes) {
    AddStack(object, attributes, Stack::Direction::Row);
  });
  templates.AddElement("Column", [](SceneObject& object, const Attributes& attributes) {
    // A column can have a background of its own. The Row builder doesn't read a face.
    if (attributes.Has("face")) AddPlate(object, attributes);
    AddStack(object, attributes, Stack::Direction::Column);
  });
  templates.AddElement("Grid", [](SceneObject& object, const Attributes& attributes) {
    auto& grid = object.Add<Grid>();
    // One column is the default; the cell and the spacing keep the grid's own defaults when
    // missing.
    grid.columns = static_cast<int>(attributes.Number("columns", 1));
    grid.cell = attributes.Pair("cell").value_or(grid.cell);
    grid.spacing = attributes.Pair("spacing").value_or(grid.spacing);
    grid.padding = PaddingFrom(attributes, "padding");
  });
}

}  // namespace Engine
