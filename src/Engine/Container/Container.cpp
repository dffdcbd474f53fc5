/*
 * Hands out services by type and key, making a shared one at its first request and keeping it.
 * Build indexes the registrations by rank, so that lookups meet only those that count, then runs
 * the callbacks and the entry points. A lookup passes through Find and InstanceOf, whose factories
 * may call back into the container for what they need, and turns to the parent if nothing is
 * registered here.
 */
#include "Engine/Container/Container.h"

#include <algorithm>
#include <set>

namespace Engine {

using Detail::Rank;

// Goes from the newest to the oldest: an object enters _owned after the services made for its
// constructor, so it is destroyed before them.
Container::~Container() {
  while (!_owned.empty()) _owned.pop_back();
}

Detail::Service* Container::Find(std::type_index type, const std::string& key) {
  const auto found = _byType.find({type, key});
  if (found == _byType.end()) return nullptr;
  const std::vector<Detail::Service*>& services = found->second;
  if (services.size() > 1) {
    throw std::logic_error(FullNameOf(type) + " is registered twice: by " + FullNameOf(services[0]->type) +
                           " and by " + FullNameOf(services[1]->type) + ".");
  }
  return services.front();
}

// Called in the order of rank.
void Container::Index(Detail::Service& service) {
  for (const auto& [type, cast] : service.casts) {
    std::vector<Detail::Service*>& rivals = _byType[{type, service.key}];
    if (service.rank == Rank::Replacement) {
      if (rivals.empty()) throw std::logic_error(FullNameOf(type) + " is replaced, but not registered.");
      // A fake is made per use if the replaced class was. An existing object has no create
      // function, so it stays shared.
      service.isPerUse = rivals.front()->isPerUse && service.create;
      rivals.clear();
    }
    // Rivals of equal rank stay side by side. Of a fallback and two regular classes, the two
    // remain, and Find throws once somebody asks for a single one.
    std::erase_if(rivals, [&](const Detail::Service* rival) { return rival->rank < service.rank; });
    rivals.push_back(&service);
  }
}

void* Container::FindInstance(std::type_index type, const std::string& key) {
  if (type == typeid(Container)) return this;
  if (Detail::Service* service = Find(type, key)) return InstanceOf(*service, type);
  return _parent ? _parent->FindInstance(type, key) : nullptr;
}

void* Container::InstanceOf(Detail::Service& service, std::type_index type) {
  if (!service.instance) {
    if (service.isPerUse) {
      throw std::logic_error(FullNameOf(service.type) + " is made per use: take a std::unique_ptr of it.");
    }
    if (service.isBeingCreated) {
      throw std::logic_error(FullNameOf(service.type) + " needs itself: " + FullNameOf(_wanting.back()) +
                             " asks for it while it is being made.");
    }
    service.isBeingCreated = true;
    // Clears the flag also when create throws, so that a later request tries again instead of
    // reporting a cycle.
    struct Done {
      ~Done() { flag = false; }
      bool& flag;
    } done{service.isBeingCreated};
    void* made = service.create(*this);
    _owned.push_back(service.own(made));
    service.instance = made;
  }
  // With several bases, an interface may lie at another address than the object, so the pointer is
  // adjusted for the requested type.
  return service.casts.at(type)(service.instance);
}

// The caller owns the result. On null, Create constructs the class itself unless it is abstract.
void* Container::CreateRegistered(std::type_index type) {
  if (Detail::Service* service = Find(type, {}); service && service->isPerUse) {
    return service->casts.at(type)(service->create(*this));
  }
  return _parent ? _parent->CreateRegistered(type) : nullptr;
}

std::vector<void*> Container::FindAll(std::type_index type) {
  std::vector<void*> all;
  for (const auto& service : _services) {
    if (service->isPerUse || !service->casts.contains(type)) continue;
    if (std::ranges::count(_byType.at({type, service->key}), service.get()) == 0) continue;  // outranked
    all.push_back(InstanceOf(*service, type));
  }
  return all;
}

void* Container::FindBundle(std::type_index type) {
  const auto found = _bundles.find(type);
  return found == _bundles.end() ? nullptr : found->second;
}

void* Container::KeepBundle(std::type_index type, std::shared_ptr<void> bundle) {
  _owned.push_back(bundle);
  return _bundles[type] = bundle.get();
}

void Container::ThrowMissing(std::type_index type, const std::string& key) const {
  std::string message = "Nobody has registered " + FullNameOf(type);
  if (!key.empty()) message += " under the key \"" + key + "\"";
  if (!_wanting.empty()) message += ", which " + FullNameOf(_wanting.back()) + " wants";
  throw std::logic_error(message + ".");
}

void ContainerBuilder::Reverse() {
  std::ranges::reverse(_services);
  std::ranges::reverse(_onBuilt);
}

// Compares classes, not interfaces: two classes may share an interface and are then found through
// All.
void ContainerBuilder::RefuseDuplicates() const {
  std::set<Detail::ServiceKey> classes;
  for (const auto& service : _services) {
    if (service->rank == Rank::Regular && !classes.insert({service->type, service->key}).second) {
      throw std::logic_error(FullNameOf(service->type) + " is registered twice.");
    }
  }
}

std::unique_ptr<Container> ContainerBuilder::Build(Container* parent) {
  RefuseDuplicates();
  std::unique_ptr<Container> container(new Container(parent));
  container->_services = std::move(_services);
  for (const Rank rank : {Rank::Fallback, Rank::Regular, Rank::Replacement}) {
    for (const auto& service : container->_services) {
      if (service->rank == rank) container->Index(*service);
    }
  }
  for (const auto& callback : _onBuilt) callback(*container);
  // The whole list is made before the first Initialize runs; startables that nobody needed earlier
  // are made after the last.
  for (IInitializable* entry : container->Get<All<IInitializable>>()) entry->Initialize();
  for (IStartable* entry : container->Get<All<IStartable>>()) entry->Start();
  return container;
}

}  // namespace Engine
