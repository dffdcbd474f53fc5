#pragma once

#include <algorithm>
#include <initializer_list>
#include <string>
#include <vector>

#include "Engine/Core/TypeName.h"
#include "Features/Common/Level/LevelType.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

// A row of the tables that say what a win changes and what follows it. The step of a row is a plain struct of
// services, which the container fills, with a function "Result Run(Win&)".
template <class Win, class Result>
class WinStep {
 public:
  // Without level types the row holds for all of them.
  template <class Step>
  static WinStep Of(std::initializer_list<LevelType> levelTypes = {}) {
    return {Engine::NameOf<Step>(), levelTypes, [](Velmora::IFactory& factory, Win& win) -> Result {
              if constexpr (std::is_void_v<Result>) {
                factory.Create<Step>()->Run(win);
              } else {
                return Await(factory.Create<Step>(), win);
              }
            }};
  }

  bool AppliesTo(LevelType type) const {
    return levelTypes.empty() || std::ranges::count(levelTypes, type) > 0;
  }

  std::string name;
  std::vector<LevelType> levelTypes;
  Result (*run)(Velmora::IFactory& factory, Win& win);

 private:
  // Keeps the step alive while it runs.
  template <class Step>
  static Result Await(std::unique_ptr<Step> step, Win& win) {
    co_await step->Run(win);
  }
};

}  // namespace Tilvane
