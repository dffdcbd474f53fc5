#pragma once

#include "Modules/Di/Disposable.h"
#include "Modules/Tools/BlockSystem.h"

namespace Velmora {

// Blocks the gate until the result is destroyed. The gate must outlive the result.
[[nodiscard]] inline Disposable ScopedBlock(BlockSystem& gate, const void* source) {
  gate.Block(source);
  return Disposable([&gate, source] { gate.Unblock(source); });
}

}  // namespace Velmora
