/*
 * Lists the kinds of level, with Default as the zero value.
 */
#pragma once

namespace Tilvane {

enum class LevelType { Default, Daily, Events, Trivia, Picture };

}  // namespace Tilvane
