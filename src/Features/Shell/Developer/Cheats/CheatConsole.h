#pragma once

#include <deque>
#include <functional>
#include <string>

#include "Features/Shell/Developer/Cheats/CheatVariables.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// One row of the console.
class CheatEntry {
 public:
  static CheatEntry Action(std::string_view label, std::function<void()> run);
  static CheatEntry Readout(std::string_view label, std::function<int()> read);
  static CheatEntry Variable(const CheatVariable& variable, std::function<void(double)> listener = {});

  std::string_view Label() const { return _variable.label; }
  CheatKind Kind() const { return _variable.kind; }
  double Value() const { return _read ? _read() : _value; }

  // Runs an action, or sets a variable within its range and calls its listener. The listener is also called
  // for an unchanged value, or else no level could be selected twice.
  void Use(double value = 0);

 private:
  CheatVariable _variable;
  double _value = 0;
  std::function<void(double)> _listener;
  std::function<int()> _read;
};

// The entries of the console, which DebugConsole shows.
class CheatConsole {
 public:
  struct Section {
    std::string title;
    std::vector<CheatEntry> entries;
  };

  void Add(Section section) { _sections.push_back(std::move(section)); }
  std::deque<Section>& Sections() { return _sections; }
  CheatEntry& Entry(std::string_view label);  // throws if there is none

 private:
  std::deque<Section> _sections;
};

// The base of a class that brings a section of the console.
class CheatGroup : public Velmora::IBootstrapInitialize {
 public:
  Engine::Task<> Initialize() final;

 protected:
  CheatGroup(CheatConsole& console, std::string title) : _console(console), _title(std::move(title)) {}

  virtual std::vector<CheatEntry> Entries() = 0;

  CheatConsole& _console;

 private:
  const std::string _title;
};

}  // namespace Tilvane
