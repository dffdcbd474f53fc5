#pragma once

#include <cstddef>
#include <span>

namespace Engine {

// Whether the file is a whole PNG whose checksums are right. Much faster than decoding it.
bool IsIntactPng(std::span<const std::byte> file);

}  // namespace Engine
