#pragma once

namespace Velmora {

// Where the game runs. A service takes "const RuntimePlatform& platform" in its constructor, so that tests
// can run as a phone. The phones' numbers are those of the settings files.
enum class RuntimePlatform { Desktop = 0, IPhone = 8, Android = 11 };

}  // namespace Velmora
