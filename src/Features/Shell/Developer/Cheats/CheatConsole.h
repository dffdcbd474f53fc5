#pragma once

#include <deque>
#include <functional>
#include <string>

#include "Engine/Core/EnumName.h"
#include "Features/Shell/Developer/Cheats/CheatVariables.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// One row of the console.
class CheatEntry {
 public:
  static CheatEntry Action(std::string_view label, std::function<void()> run);
  static CheatEntry Readout(std::string_view label, std::function<int()> read);
  static CheatEntry Variable(const CheatVariable& variable, std::function<void(double)> listener = {});
  // A number that the game holds and the tester may change.
  static CheatEntry Setting(const CheatVariable& variable, std::function<double()> read,
                            std::function<void(double)> write);
  // The same for an enumeration.
  template <class Enum>
  static CheatEntry Choice(std::string_view label, Enum& value);

  std::string_view Label() const { return _variable.label; }
  CheatKind Kind() const { return _variable.kind; }
  double Value() const { return _read ? _read() : _value; }
  const std::vector<std::string>& Choices() const { return _choices; }  // their names; the value is an index

  // Runs an action, or sets a variable within its range and calls its listener. The listener is also called
  // for an unchanged value, or else no level could be selected twice.
  void Use(double value = 0);

 private:
  CheatVariable _variable;
  double _value = 0;
  std::function<void(double)> _listener;
  std::function<double()> _read;
  std::vector<std::string> _choices;
};

template <class Enum>
CheatEntry CheatEntry::Choice(std::string_view label, Enum& value) {
  CheatEntry entry = Setting(
      {label, CheatKind::Choice}, [&value] { return std::to_underlying(value); },
      [&value](double index) { value = Enum{static_cast<int>(index)}; });
  for (const Enum each : Engine::ValuesOf<Enum>()) entry._choices.emplace_back(Engine::NameOf(each));
  return entry;
}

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
