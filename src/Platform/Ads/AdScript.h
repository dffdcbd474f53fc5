#pragma once

#include <deque>
#include <string>

#include "Engine/Core/Format.h"
#include "Engine/Core/Signal.h"
#include "Platform/Ads/AdElementType.h"

namespace Velmora {

// What the simulated SDKs do. The game leaves it as it is; tests change it at any time.
class AdScript {
 public:
  enum class Load { Fill, NoFill, Error, Silent };
  enum class Show {
    OnScreen,  // the player decides
    Watched,
    ClosedEarly,
    DisplayFailure
  };
  enum class Partner { Answers, Fails, Throws, Silent };

  struct Format {
    std::deque<Load> nextLoads;  // used up before `load` counts
    Load load = Load::Fill;
    Show show = Show::OnScreen;
    std::string network = "Placeholder";
    double revenue = 0;  // a placeholder earns nothing
  };

  AdScript() = default;

  void Note(std::string_view call, const auto&... values) const { Called(Engine::Fill(call, values...)); }

  PerFormat<Format> formats;
  Partner amazon = Partner::Answers, mintegral = Partner::Answers, pangle = Partner::Answers;
  bool needsNetwork = true;

  // Describes every call that an SDK receives: "load REWARDED test-unit".
  Engine::Signal<const std::string&> Called;
};

}  // namespace Velmora
