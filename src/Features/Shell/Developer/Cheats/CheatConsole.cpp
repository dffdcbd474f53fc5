/*
 * Builds the rows of the cheat console and finds them by label. Every factory ends in Variable;
 * Setting adds a reader, so Value then asks the game instead of the stored number. Input comes in
 * through Use, which limits it and passes it to the listener.
 */
#include "Features/Shell/Developer/Cheats/CheatConsole.h"

namespace Tilvane {

CheatEntry CheatEntry::Action(std::string_view label, std::function<void()> run) {
  return Variable({label, CheatKind::Action}, [run = std::move(run)](double) { run(); });
}

CheatEntry CheatEntry::Readout(std::string_view label, std::function<int()> read) {
  // With an empty listener, Use changes nothing in the game.
  return Setting({label, CheatKind::Readout}, std::move(read), {});
}

CheatEntry CheatEntry::Setting(const CheatVariable& variable, std::function<double()> read,
                               std::function<void(double)> write) {
  CheatEntry entry = Variable(variable, std::move(write));
  entry._read = std::move(read);
  return entry;
}

CheatEntry CheatEntry::Variable(const CheatVariable& variable, std::function<void(double)> listener) {
  CheatEntry entry;
  entry._variable = variable;
  entry._value = variable.defaultValue;
  entry._listener = std::move(listener);
  return entry;
}

void CheatEntry::Use(double value) {
  // The cap lets listeners such as Choice's cast to int without overflowing upwards.
  _value = std::clamp<double>(value, _variable.minimum, std::numeric_limits<int>::max());
  if (Kind() != CheatKind::Number) _value = std::trunc(_value);
  if (_listener) _listener(_value);
}

CheatEntry& CheatConsole::Entry(std::string_view label) {
  for (Section& section : _sections) {
    const auto found = std::ranges::find(section.entries, label, &CheatEntry::Label);
    // The first match wins if labels repeat. Sections lie in a deque, so this reference survives a
    // later Add.
    if (found != section.entries.end()) return *found;
  }
  throw std::invalid_argument("The console has no entry \"" + std::string(label) + "\".");
}

Engine::Task<> CheatGroup::Initialize() {
  _console.Add({_title, Entries()});
  co_return;
}

}  // namespace Tilvane
