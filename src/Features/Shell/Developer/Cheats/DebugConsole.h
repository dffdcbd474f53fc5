#pragma once

#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Label.h"
#include "Features/Shell/Developer/Cheats/CheatConsole.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/StartUp/StartUpPhases.h"

namespace Tilvane {

// The panel of the cheats, above everything else. A key opens and closes it. A tap runs an action,
// flips a flag or takes the next choice; a number is tapped, typed and confirmed with Return or a second tap.
class DebugConsole : public Engine::Component {
 public:
  static constexpr const char* Address = "DebugConsole";
  static constexpr std::string_view Key = "F1";

  DebugConsole(CheatConsole& console, Engine::Templates& templates)
      : _console(console), _templates(templates) {}

 private:
  struct Row {
    CheatEntry& entry;
    Engine::Label& value;
  };

  void Awake() override;
  void Update() override;
  void Show(bool isShown);
  void CreateRows();
  void OnTap(CheatEntry& entry);
  void OnKey(std::string_view key);
  void Confirm();
  void Use(CheatEntry& entry, double value);
  std::string ValueText(const CheatEntry& entry) const;

  CheatConsole& _console;
  Engine::Templates& _templates;
  std::vector<Row> _rows;
  CheatEntry* _edited = nullptr;
  std::string _typed;
  std::vector<Engine::Connection> _connections;
};

// Puts the console into the scene for the whole run. Without its template the game goes on without it.
class DebugConsoleInitializer : public Velmora::IPreparationStep {
 public:
  DebugConsoleInitializer(Velmora::IAssetsLoaderService& assets, Velmora::IMemoryContextRoot& memory,
                          Engine::Scene& scene, CheatConsole& console, Engine::Templates& templates)
      : _assets(assets), _memory(memory), _scene(scene), _console(console), _templates(templates) {}

  Engine::Task<> Initialize() override;

 private:
  Velmora::IAssetsLoaderService& _assets;
  Velmora::IMemoryContextRoot& _memory;
  Engine::Scene& _scene;
  CheatConsole& _console;
  Engine::Templates& _templates;
};

}  // namespace Tilvane
