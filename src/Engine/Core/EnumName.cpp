/*
 * Puts the report for values without a looked-up name outside the NameOf template, so that the
 * header doesn't need the console.
 */
#include "Engine/Core/EnumName.h"

#include "Engine/Core/Console.h"
#include "Engine/Core/TypeName.h"

namespace Engine {

void Detail::ReportValueOutOfRange(const std::type_info& type, const std::string& value) {
  Console::Write(ConsoleLevel::Error, "NameOf can't name the value " + value + " of " + FullNameOf(type) +
                                          ": it is outside the range from 0 to Engine::lastNamedValue.");
}

}  // namespace Engine
