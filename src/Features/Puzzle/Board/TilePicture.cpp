#include "Features/Puzzle/Board/TilePicture.h"

#include <set>

#include "Engine/Text/Letters.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

std::string GetPictureLevelSprite(const Engine::Pictures& pictures, const std::string& name) {
  std::string address = "pictures/" + Engine::ToLower(name);
  if (pictures.Has(address)) return address;
  static std::set<std::string> reported;  // or else a picture would be reported again at every look at it
  if (reported.insert(name).second) {
    Logger().Error("CategorySettingsHolder GetPictureLevelIcon couldn't load icon for {0}", name);
  }
  return {};
}

}  // namespace Tilvane
