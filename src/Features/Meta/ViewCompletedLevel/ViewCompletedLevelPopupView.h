#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

struct ViewCompletedLevelData;

// A solved board to look at. Its template says how high the tiles are: tileHeight="170".
class ViewCompletedLevelPopupView : public PopupView<> {
 public:
  void Setup(const ViewCompletedLevelData& data);

  void ReadTemplate(const Engine::Attributes& attributes);
  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;

  float _tileHeight = 0;
};

}  // namespace Tilvane
