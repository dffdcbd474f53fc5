/*
 * Fills the event popups with texts, pictures and hint counts, looking up each widget by its name
 * in the scene. The Init methods only write to widgets and keep nothing, so they can be called
 * again with other values. The tutorial alone has state: its current page, which the dots and the
 * visible child of "pages" both follow.
 */
#include "Features/Modes/Events/EventPopupViews.h"

#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Modes/Events/EventSample.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

using Engine::Image;
using Engine::Label;

namespace {

constexpr const char* EventStartedText = "Event_Started_Text";
constexpr const char* EventEndedText = "Event_Ended_Desc";
constexpr const char* DescLocalizationId = "Event_Win_Desc";

}  // namespace

void EventMenuPopup::InitStarted(const std::string& localizedEventTitle, const std::string& picture) {
  LocalizeText(Object().Get<Label>("descText"), EventStartedText, localizedEventTitle);
  Object().Get<Image>("image").SetAddress(picture);
}

void EventMenuPopup::InitEnded(const std::string& localizedEventTitle) {
  LocalizeText(Object().Get<Label>("descText"), EventEndedText, localizedEventTitle);
}

void EventMenuPopup::ShowSample(Velmora::IFactory& factory) {
  const auto sample = factory.Create<EventSample>();
  // The layout decides which of the two messages the sample shows: the ended one has no "image" to
  // fill.
  Object().FindBelow("image") ? InitStarted(sample->Title(), sample->Picture(0)) : InitEnded(sample->Title());
}

void EventPictureCompletedPopup::Init(const std::string& picture, int hintsCount) {
  Object().Get<Image>("image").SetAddress(picture);
  Object().Get<Label>("hintsCountText").SetText(std::to_string(hintsCount));
}

void EventPictureCompletedPopup::ShowSample(Velmora::IFactory& factory) {
  Init(factory.Create<EventSample>()->Picture(1), 3);
}

void EventFullyCompletedPopup::Init(const std::string& localizedEventTitle,
                                    const std::vector<std::string>& pictures, int hintsCount) {
  LocalizeText(Object().Get<Label>("descText"), DescLocalizationId, localizedEventTitle);
  Object().Get<Label>("hintsCountText").SetText(std::to_string(hintsCount));
  const bool isSingle = pictures.size() == 1;
  Object().Get("sprite1").SetActive(isSingle);
  Object().Get("sprite3").SetActive(!isSingle);
  // Both layouts number their images from 0, so the lookup has to start at the chosen one. Three
  // pictures fill "image0" to "image2" of "sprite3"; each picture needs an image of its number
  // there.
  const Engine::SceneObject& layout = Object().Get(isSingle ? "sprite1" : "sprite3");
  for (std::size_t part = 0; part < pictures.size(); ++part) {
    layout.Get<Image>("image" + std::to_string(part)).SetAddress(pictures[part]);
  }
}

void EventFullyCompletedPopup::ShowSample(Velmora::IFactory& factory) {
  const auto sample = factory.Create<EventSample>();
  Init(sample->Title(), {sample->Picture(0), sample->Picture(1), sample->Picture(2)}, 5);
}

void EventTutorialPopup::PostAwake() {
  // The dots must exist before the first ShowPage, which uses them unchecked.
  _dots.emplace(
      Object().Get("pageDots"), PagesNum(),
      PageDots::Colors{.current = Engine::Color::Hex(0xF79540), .other = Engine::Color::Hex(0xE4CBA6)});
  ShowPage(0);
  // With three pages, a tap on page 0 or 1 turns the page; on page 2, 2 + 1 < 3 fails and the tap
  // answers the popup.
  OnClick("continueButton",
          [this] { _page + 1 < PagesNum() ? ShowPage(_page + 1) : SetAnswer(PlayerClickType::Continue); });
}

// Counted from the scene, so a page added there needs no change here.
int EventTutorialPopup::PagesNum() const { return static_cast<int>(Object().Get("pages").Children().size()); }

void EventTutorialPopup::ShowPage(int page) {
  _page = page;
  _dots->SetPage(page);
  for (int index = 0; const auto& child : Object().Get("pages").Children()) child->SetActive(index++ == page);
}

}  // namespace Tilvane
