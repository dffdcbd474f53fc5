#pragma once

namespace Velmora {

enum class ConfigUpdateResult { Success, Error };

}  // namespace Velmora
