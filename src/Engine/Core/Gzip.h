#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// One gzip member, at the default level.
std::string Gzip(std::string_view text);

// Nothing unless the bytes begin with a complete gzip member whose checksum is right.
std::optional<std::string> Gunzip(std::string_view bytes);

}  // namespace Engine
