/*
 * Shows the console's entries as rows and turns taps and keys into new values for them. Rows are
 * created on the first showing and hold references to the entries, whose values are read afresh in
 * each update. _edited and _typed form the editing state: a tap on a numeric row begins it, keys
 * fill it, and Confirm parses the text and ends it. New values go through Use, which keeps a
 * failing cheat from breaking the panel.
 */
#include "Features/Shell/Developer/Cheats/DebugConsole.h"

#include "Engine/Core/Console.h"
#include "Engine/Scene/RawInput.h"
#include "Engine/Scene/SystemOverlay.h"

namespace Tilvane {

namespace {
// A sign and a point count as well. The largest int, 2147483647, just fits.
constexpr std::size_t LongestNumber = 10;
}

void DebugConsole::Awake() {
  Object().Add<Engine::SystemOverlay>();
  // The panel starts hidden. Its key is subscribed to on the raw input, so OnKey can open it while
  // the object is inactive.
  Object().SetActive(false);
  _connections.push_back(Object().Get<Engine::Button>("close").Clicked.Subscribe([this] { Show(false); }));
  _connections.push_back(
      Engine::RawInput::Get().KeyPressed.Subscribe(std::bind_front(&DebugConsole::OnKey, this)));
}

void DebugConsole::Update() {
  for (const Row& row : _rows) row.value.SetText(ValueText(row.entry));
}

void DebugConsole::Show(bool isShown) {
  // Once there are rows, they are not built again, so an entry added to the console later gets
  // none.
  if (_rows.empty()) CreateRows();
  _edited = nullptr;
  Object().SetSiblingIndex(Object().Parent()->Children().size());
  Object().SetActive(isShown);
}

void DebugConsole::CreateRows() {
  Engine::SceneObject& list = Object().Get("rows");
  // Rows and button handlers keep references to these entries, so the console must not move or
  // remove them afterwards.
  for (auto& [title, entries] : _console.Sections()) {
    if (!entries.empty())
      _templates.Create("DebugConsoleHeading", list).Find<Engine::Label>()->SetText(title);
    for (CheatEntry& entry : entries) {
      Engine::SceneObject& row = _templates.Create("DebugConsoleRow", list);
      row.Rename(std::string(entry.Label()));
      row.Get<Engine::Label>("label").SetText(row.Name());
      _rows.push_back({entry, row.Get<Engine::Label>("value")});
      _connections.push_back(row.Find<Engine::Button>()->Clicked.Subscribe([this, &entry] { OnTap(entry); }));
    }
  }
}

void DebugConsole::OnTap(CheatEntry& entry) {
  if (_edited == &entry) return Confirm();
  // A tap on another row drops the unfinished number without setting it.
  _edited = nullptr;
  _typed.clear();
  switch (entry.Kind()) {
    case CheatKind::Action: Use(entry, 0); break;
    case CheatKind::Flag: Use(entry, entry.Value() == 0); break;
    case CheatKind::Choice:
      // The choices go round: with three of them, 0 leads to 1, 1 to 2, and 2 back to 0.
      Use(entry, entry.Value() + 1 < std::ssize(entry.Choices()) ? entry.Value() + 1 : 0);
      break;
    case CheatKind::Integer:
    case CheatKind::Number: _edited = &entry; break;
    case CheatKind::Readout: break;
  }
}

void DebugConsole::OnKey(std::string_view key) {
  if (key == Key) return Show(!Object().IsActive());
  if (!_edited) return;
  // "Keypad 5" becomes "5" and "Keypad Enter" becomes "Enter", so both blocks of keys share the
  // branches below.
  if (key.starts_with("Keypad ")) key.remove_prefix(key.find(' ') + 1);
  if (key == "Return" || key == "Enter") {
    Confirm();
  } else if (key == "Escape") {
    _edited = nullptr;
  } else if (key == "Backspace" && !_typed.empty()) {
    _typed.pop_back();
  } else if (key.size() == 1 && key.find_first_of("0123456789.-") == 0 && _typed.size() < LongestNumber) {
    _typed += key;
  }
}

// With nothing typed, the present value is set again. What is no number is dropped.
void DebugConsole::Confirm() {
  // Requires an entry under edit, which both callers check. Editing ends before the value is used,
  // whatever comes of it.
  CheatEntry& entry = *std::exchange(_edited, nullptr);
  double value = entry.Value();
  const char* end = _typed.data() + _typed.size();
  // The whole text has to be consumed: "12-" stops before the minus and is dropped. For an empty
  // text the parser stops at once, which is also the end, and leaves the present value in place.
  if (std::from_chars(_typed.data(), end, value).ptr == end) Use(entry, value);
}

void DebugConsole::Use(CheatEntry& entry, double value) {
  try {
    entry.Use(value);
  } catch (...) {
    Engine::Console::WriteException(Engine::Fill("\"{0}\" has failed", entry.Label()),
                                    std::current_exception());
  }
}

std::string DebugConsole::ValueText(const CheatEntry& entry) const {
  if (_edited == &entry) return _typed + '_';
  switch (entry.Kind()) {
    case CheatKind::Action: return {};
    case CheatKind::Flag: return entry.Value() != 0 ? "on" : "off";
    case CheatKind::Choice: return entry.Choices().at(static_cast<std::size_t>(entry.Value()));
    case CheatKind::Number: return Engine::FormatValue(entry.Value()).ToString();
    default: return std::to_string(static_cast<int>(entry.Value()));
  }
}

Engine::Task<> DebugConsoleInitializer::Initialize() {
  if (_scene.Root().FindBelow(DebugConsole::Address)) co_return;
  const auto loaded = co_await _assets.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(DebugConsole::Address), _memory.MemoryContext());
  if (!loaded) co_return;
  loaded.Asset().Instantiate(_scene.Root()).Add<DebugConsole>(_console, _templates);
}

}  // namespace Tilvane
