#include "Modules/DataOriented/StableArray.h"

#include <string>

#include "Engine/Core/Console.h"
#include "Engine/Core/TypeName.h"

namespace Velmora::Detail {
namespace {

std::string GrowthMessage(const std::string& subject, std::size_t size) {
  return "A size for " + subject + " must be expanded at least to " + std::to_string(size);
}

}  // namespace

void LogTableGrowth(std::type_index table, std::size_t size) {
  Engine::Console::Write(Engine::ConsoleLevel::Error, GrowthMessage(Engine::FullNameOf(table), size));
}

void LogSetGrowth(std::type_index set, std::string_view part, std::size_t size) {
  Engine::Console::Write(Engine::ConsoleLevel::Warning,
                         GrowthMessage(Engine::FullNameOf(set) + " " + std::string(part), size));
}

}  // namespace Velmora::Detail
