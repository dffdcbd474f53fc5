/*
 * Keeps track of which live element answers to which id. A holder starts in its first update,
 * finds the recorded element on its object, forwards that element's interactions together with its
 * id, and enters itself in the registry of the running recorder. The registry keeps a list of
 * holders for each id and signals whenever the id passes to another holder or becomes free.
 * Without a running recorder, holders still start but are not registered.
 */
#include "Features/Shell/Developer/EndToEnd/ComponentsContainer.h"

#include <algorithm>

#include "Engine/Templates/TemplateRoot.h"
#include "Features/Common/Screens/MainCanvas.h"
#include "Features/Shell/Developer/EndToEnd/RecorderContainer.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora::EndToEnd {

namespace {

// Null while no recorder exists. Callers check for this, since a holder can be destroyed when the
// recorder is already gone.
ComponentsContainer* RunningRegistry() {
  return RecorderContainer::Instance() ? &RecorderContainer::Instance()->ComponentsContainer() : nullptr;
}

// The outermost template that the element is part of.
const Engine::TemplateRoot* ScreenOf(const Engine::SceneObject& element) {
  // Overwritten at each template root on the way up, so the last one below the main canvas
  // remains. It stays null for an element outside templates.
  const Engine::TemplateRoot* screen = nullptr;
  for (const auto* object = &element; object && !object->Find<Tilvane::MainCanvas>();
       object = object->Parent()) {
    if (const auto* root = object->Find<Engine::TemplateRoot>()) screen = root;
  }
  return screen;
}

}  // namespace

MonoUniqueContainer::~MonoUniqueContainer() {
  if (auto* registry = RunningRegistry()) registry->RemoveContainer(*this);
}

void MonoUniqueContainer::Update() {
  // The flag is set before Start runs, so a start that ends early with an error is not tried again
  // in the next frame.
  if (!std::exchange(_hasStarted, true)) Start();
}

void MonoUniqueContainer::Start() {
  // With two holders on one object, the one found first is unregistered and disconnected, and this
  // one returns before it subscribes.
  if (auto* first = Object().Find<MonoUniqueContainer>(); first != this) {
    if (auto* registry = RunningRegistry()) registry->RemoveContainer(*first);
    first->_interactions.Disconnect();
    return LogManager::GetLogger().Error(
        "[EndToEnd] {0} has more than 1 MonoUniqueContainer with UniqueId for EndToEnd. It will cause "
        "unexpected behaviour. Remove the unnecessary ones from the object.",
        Object().Name());
  }
  _element = Object().Find<IRecordedElement>();
  if (!_element) {
    return LogManager::GetLogger().Error(
        "[EndToEnd] {0} object doesn't have any component that will be recorded. This object will be ignored",
        Object().Name());
  }
  _interactions = _element->UserInteracted.Subscribe(
      [this](const InteractionData& data) { Interacted({_uniqueId, data}); });
  // A holder with an id on demand is left out here, because SetId registers it once the id is
  // known.
  if (auto* registry = RunningRegistry(); registry && !_isOnDemandId) registry->AddContainer(*this);
}

void MonoUniqueContainer::SetId(std::string elementId) {
  if (!_isOnDemandId) {
    throw std::logic_error("[EndToEnd] Unable to set " + elementId + " as unique id to object " +
                           Object().Name() + " because isOnDemandId disabled");
  }
  ComponentsContainer* registry = RunningRegistry();
  // Must come before the id changes, since the registry looks the holder up by its current id.
  // Otherwise a pointer to it would stay listed under the old one. On the first call nothing is
  // found and nothing happens.
  if (registry) registry->RemoveContainer(*this);
  _uniqueId = std::move(elementId);
  if (registry) registry->AddContainer(*this);
}

bool MonoUniqueContainer::TryMakeUserInteraction(const InteractionData& data) {
  return _element && _element->TrySimulateUserInput(data);
}

void ComponentsContainer::AddContainer(MonoUniqueContainer& container) {
  auto& holders = _holders[container.UniqueId()];
  const auto* screen = ScreenOf(container.Object());
  // The duplicate is only logged and still joins the list. Two elements without a screen compare
  // as equal, so they count as being on the same one.
  if (std::ranges::any_of(holders, [&](auto* other) { return ScreenOf(other->Object()) == screen; })) {
    LogManager::GetLogger().Error("MonoUniqueContainer with the same unique id already exists! {0}, id: {1}",
                                  container.Object().Name(), container.UniqueId());
  }
  holders.push_back(&container);
  if (holders.size() == 1) ComponentAdded(container);
}

void ComponentsContainer::RemoveContainer(MonoUniqueContainer& container) {
  const auto found = _holders.find(container.UniqueId());
  if (found == _holders.end()) return;
  // Read before the erase, which may put another holder in front. The front exists because a list
  // is dropped as soon as it is empty.
  const bool hadId = found->second.front() == &container;
  std::erase(found->second, &container);
  if (found->second.empty()) _holders.erase(found);
  if (!hadId) return;
  ComponentRemoved(container);
  // With the list [A, B], removing A signals A as removed and B as added. Removing B first signals
  // nothing, because B never had the id.
  if (MonoUniqueContainer* next = TryGetContainer(container.UniqueId())) ComponentAdded(*next);
}

MonoUniqueContainer* ComponentsContainer::TryGetContainer(const std::string& uniqueId) const {
  const auto found = _holders.find(uniqueId);
  return found == _holders.end() ? nullptr : found->second.front();
}

std::vector<MonoUniqueContainer*> ComponentsContainer::Containers() const {
  std::vector<MonoUniqueContainer*> containers;
  // The map is sorted, so the holders come out in the order of their ids.
  for (const auto& [id, holders] : _holders) containers.push_back(holders.front());
  return containers;
}

}  // namespace Velmora::EndToEnd
