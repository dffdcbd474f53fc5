#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Popups/PopupView.h"
#include "Features/Common/Widgets/PageDots.h"

namespace Tilvane {

// A popup of the events that its "continueButton" closes.
class EventPopup : public PopupView<> {
 protected:
  void PostAwake() override { AnswerOnClick("continueButton", PlayerClickType::Continue); }
};

// Says that an event has started, with a glimpse of its first picture, or that it has ended.
class EventMenuPopup : public EventPopup {
 public:
  void InitStarted(const std::string& localizedEventTitle, const std::string& picture);
  void InitEnded(const std::string& localizedEventTitle);
  void ShowSample(Velmora::IFactory& factory) override;
};

class EventPictureCompletedPopup : public EventPopup {
 public:
  void Init(const std::string& picture, int hintsCount);
  void ShowSample(Velmora::IFactory& factory) override;
};

class EventFullyCompletedPopup : public EventPopup {
 public:
  // One picture or three.
  void Init(const std::string& localizedEventTitle, const std::vector<std::string>& pictures, int hintsCount);
  void ShowSample(Velmora::IFactory& factory) override;
};

// Shows the children of "pages" one after another, and closes after the last.
class EventTutorialPopup : public PopupView<> {
 private:
  void PostAwake() override;
  int PagesNum() const;
  void ShowPage(int page);

  int _page = 0;
  std::optional<PageDots> _dots;
};

}  // namespace Tilvane
