#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// How many of a level's categories are complete: a pill for each, and "1/4". The pill of a category that
// joins later pops in.
class CategoryPanelView : public Engine::Component {
 public:
  void SetCategoryCount(int completed, int all);

 private:
  int _all = 0;
};

}  // namespace Tilvane
