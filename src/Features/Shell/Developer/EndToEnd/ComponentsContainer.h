#pragma once

#include <map>

#include "Features/Shell/Developer/EndToEnd/RecordedElements.h"

namespace Velmora::EndToEnd {

struct InteractionPayload {
  std::string ContainerId;
  InteractionData ExtraInfo;
};

// Gives the recorded element of its object an id. It starts in the object's first active frame, and is
// registered with the running harness until it is destroyed.
class MonoUniqueContainer : public Engine::Component {
 public:
  MonoUniqueContainer() = default;  // gets its id on demand
  explicit MonoUniqueContainer(std::string uniqueId) : _uniqueId(std::move(uniqueId)), _isOnDemandId(false) {}
  ~MonoUniqueContainer() override;

  Engine::Signal<const InteractionPayload&> Interacted;

  const std::string& UniqueId() const { return _uniqueId; }
  // Replaces an earlier id. Throws std::logic_error when the id was given to the constructor.
  void SetId(std::string elementId);

  bool TryMakeUserInteraction(const InteractionData& data);

 private:
  void Update() override;
  void Start();

  std::string _uniqueId;
  const bool _isOnDemandId = true;
  bool _hasStarted = false;
  IRecordedElement* _element = nullptr;
  Engine::Connection _interactions;
};

// The id holders by their ids. A second holder of an id gets it when the first one leaves: while two screens
// overlap, the new one's elements wait for the old one's. Within one screen that is an error.
class ComponentsContainer {
 public:
  Engine::Signal<MonoUniqueContainer&> ComponentAdded, ComponentRemoved;

  void AddContainer(MonoUniqueContainer& container);
  void RemoveContainer(MonoUniqueContainer& container);
  MonoUniqueContainer* TryGetContainer(const std::string& uniqueId) const;

  std::vector<MonoUniqueContainer*> Containers() const;

 private:
  std::map<std::string, std::vector<MonoUniqueContainer*>> _holders;  // the first of each list has the id
};

}  // namespace Velmora::EndToEnd
