#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

struct BookInfo;

enum class BookAnswer { Collect, Back };

// A popup that tells of one book. Long texts scroll above its button.
class OpenedBook : public PopupView<BookAnswer> {
 public:
  void Init(const BookInfo& book, bool isClaiming = false);

 protected:
  void InitSample(Velmora::IFactory& factory, bool isClaiming);

 private:
  void PostAwake() override;
  void FitToTexts();
};

class LibrarySingleBookViewScreen : public OpenedBook {
 public:
  // Lets the cover fly from its shelf into the panel, and takes no tap meanwhile. Call it after Init.
  Engine::Task<> ZoomFrom(Engine::SceneObject& shelvedCover);

  void ShowSample(Velmora::IFactory& factory) override { InitSample(factory, false); }
};

class BookCollectView : public OpenedBook {
 public:
  void Show() override {}  // its presenter reveals it
  void ShowSample(Velmora::IFactory& factory) override { InitSample(factory, true); }
};

}  // namespace Tilvane
