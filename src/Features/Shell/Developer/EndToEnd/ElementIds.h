#pragma once

namespace Engine {
class Templates;
}

namespace Velmora::EndToEnd {

// From now on every button, toggle and touch area that a template makes can be recorded. Its id is the
// address of its screen, the names of the templates' instances in between, and its own name:
// "MainMenuScreen/MenuControls/settingsButton". Namesakes are counted: "Page[2]".
void AddElementIds(Engine::Templates& templates);

}  // namespace Velmora::EndToEnd
