#include "Engine/Container/Container.h"

namespace Engine {

Container::~Container() {
  while (!_owned.empty()) _owned.pop_back();
}

Detail::Service* Container::Find(std::type_index type, const std::string& key) {
  const auto found = _byType.find({type, key});
  return found == _byType.end() ? nullptr : found->second.back();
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
    struct Done {
      ~Done() { flag = false; }
      bool& flag;
    } done{service.isBeingCreated};
    void* made = service.create(*this);
    _owned.push_back(service.own(made));
    service.instance = made;
  }
  return service.casts.at(type)(service.instance);
}

void* Container::CreateRegistered(std::type_index type) {
  if (Detail::Service* service = Find(type, {}); service && service->isPerUse) {
    return service->casts.at(type)(service->create(*this));
  }
  return _parent ? _parent->CreateRegistered(type) : nullptr;
}

std::vector<void*> Container::FindAll(std::type_index type) {
  std::vector<void*> all;
  for (const auto& service : _services) {
    if (!service->isPerUse && service->casts.contains(type)) all.push_back(InstanceOf(*service, type));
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

std::unique_ptr<Container> ContainerBuilder::Build(Container* parent) {
  std::unique_ptr<Container> container(new Container(parent));
  container->_services = std::move(_services);
  for (const auto& service : container->_services) {
    for (const auto& [type, cast] : service->casts)
      container->_byType[{type, service->key}].push_back(service.get());
  }
  for (const auto& callback : _onBuilt) callback(*container);
  for (IInitializable* entry : container->Get<All<IInitializable>>()) entry->Initialize();
  for (IStartable* entry : container->Get<All<IStartable>>()) entry->Start();
  return container;
}

}  // namespace Engine
