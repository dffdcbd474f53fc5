#pragma once

#include <string>

#include "Engine/Motion/Motion.h"
#include "Features/Puzzle/Board/CategoryColors.h"

namespace Tilvane {

// Shows the name or picture of the category that a hint revealed, until that category is complete.
class CategoryNameView : public Engine::Component {
 public:
  void SetHintedCategory(const std::string& name, const ColorCategoryData& colors,
                         const std::string& picture);
  void OnCompleteCategory() { _isActive = false; }
  bool IsActive() const { return _isActive; }  // also true while an ad hides it

 private:
  bool _isActive = false;
  Engine::Movement _appearing;
};

}  // namespace Tilvane
