#pragma once

#include <string>

namespace Tilvane {

// A book and how full it is. The id is empty when there is no book to show.
struct BookCoverViewArgs {
  std::string id;
  int progress = 0;
  int price = 0;
};

struct BookViewArgs {
  std::string id;
  bool isClaiming = false;  // the button reads "Collect" instead of "Back"
};

}  // namespace Tilvane
