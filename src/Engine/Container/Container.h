#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "Engine/Core/TypeName.h"

namespace Engine {

class Container;
class ContainerBuilder;

// Entry points, called when the container is built: first every IInitializable, then every IStartable, each
// in the order of registration.
class IInitializable {
 public:
  virtual ~IInitializable() = default;
  virtual void Initialize() = 0;
};
class IStartable {
 public:
  virtual ~IStartable() = default;
  virtual void Start() = 0;
};

// Everything registered under an interface, in the order of registration. Take it as "const All<IThing>&".
template <class Interface>
class All {
 public:
  explicit All(std::vector<Interface*> items) : _items(std::move(items)) {}
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }
  std::size_t size() const { return _items.size(); }

 private:
  std::vector<Interface*> _items;
};

namespace Detail {

struct ServiceKey {
  std::type_index type;
  std::string key;
  auto operator<=>(const ServiceKey&) const = default;
};

// Of the registrations of one type, only those of the highest rank count.
enum class Rank { Fallback, Regular, Replacement };

struct Service {
  std::type_index type;
  std::function<void*(Container&)> create;  // a new object, owned by the caller
  std::shared_ptr<void> (*own)(void*);
  std::map<std::type_index, void* (*)(void*)> casts;
  std::string key;
  Rank rank = Rank::Regular;
  bool isPerUse = false;
  bool isBeingCreated = false;
  void* instance = nullptr;
};

template <class T>
inline constexpr bool isUnique = false;
template <class T>
inline constexpr bool isUnique<std::unique_ptr<T>> = true;
template <class T>
inline constexpr bool isAll = false;
template <class T>
inline constexpr bool isAll<All<T>> = true;

template <class Owner>
struct Argument;

template <class T, std::size_t>
using ArgumentAt = Argument<T>;

template <class T, std::size_t... I>
constexpr bool TakesArguments(std::index_sequence<I...>) {
  return std::is_constructible_v<T, ArgumentAt<T, I>...>;
}

template <class T, std::size_t Most = 16>
constexpr std::size_t CountArguments() {
  if constexpr (TakesArguments<T>(std::make_index_sequence<Most>())) {
    return Most;
  } else {
    static_assert(Most > 0, "A class that the container makes takes references or unique_ptrs.");
    return CountArguments<T, Most - 1>();
  }
}

}  // namespace Detail

// Makes objects and gives each the services that its constructor asks for, by type:
//   T&                  the one T of this container
//   const All<T>&       every T, in the order of registration
//   std::unique_ptr<T>  a T of its own; a class that is not abstract needs no registration for this
//   a plain struct      filled member by member in the same way
class Container {
 public:
  ~Container();
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;

  // Throws std::logic_error naming what is missing and who wanted it, or what is registered more than once.
  template <class T>
  T& Get(const std::string& key = {}) {
    if constexpr (Detail::isAll<T>) {
      return GetAll<T>();
    } else {
      if (void* found = FindInstance(typeid(T), key)) return *static_cast<T*>(found);
      if constexpr (std::is_aggregate_v<T>) {
        if (void* bundle = FindBundle(typeid(T))) return *static_cast<T*>(bundle);
        return *static_cast<T*>(KeepBundle(typeid(T), std::shared_ptr<T>(Construct<T>())));
      }
      ThrowMissing(typeid(T), key);
    }
  }

  template <class T>
  T* TryGet(const std::string& key = {}) {
    return static_cast<T*>(FindInstance(typeid(T), key));
  }

  template <class T>
  std::unique_ptr<T> Create() {
    if (void* made = CreateRegistered(typeid(T))) return std::unique_ptr<T>(static_cast<T*>(made));
    if constexpr (!std::is_abstract_v<T>) {
      return std::unique_ptr<T>(Construct<T>());
    } else {
      ThrowMissing(typeid(T), {});
    }
  }

 private:
  friend class ContainerBuilder;
  template <class>
  friend class Registration;

  explicit Container(Container* parent) : _parent(parent) {}

  template <class T>
  T* Construct() {
    const Wanting wanting(*this, typeid(T));
    return [this]<std::size_t... I>(std::index_sequence<I...>) {
      return new T(Detail::ArgumentAt<T, I>{*this}...);
    }(std::make_index_sequence<Detail::CountArguments<T>()>());
  }

  template <class AllOfThem>
  AllOfThem& GetAll() {
    if (void* bundle = FindBundle(typeid(AllOfThem))) return *static_cast<AllOfThem*>(bundle);
    return *static_cast<AllOfThem*>(MakeAll(static_cast<AllOfThem*>(nullptr)));
  }
  template <class Interface>
  void* MakeAll(All<Interface>*) {
    std::vector<Interface*> items;
    for (void* item : FindAll(typeid(Interface))) items.push_back(static_cast<Interface*>(item));
    return KeepBundle(typeid(All<Interface>), std::make_shared<All<Interface>>(std::move(items)));
  }

  // Records which class is being constructed, for the error message when a dependency is missing.
  struct Wanting {
    Wanting(Container& owner, std::type_index type) : container(owner) { container._wanting.push_back(type); }
    ~Wanting() { container._wanting.pop_back(); }
    Container& container;
  };

  void Index(Detail::Service& service);
  void* FindInstance(std::type_index type, const std::string& key);
  void* InstanceOf(Detail::Service& service, std::type_index type);
  void* CreateRegistered(std::type_index type);
  std::vector<void*> FindAll(std::type_index type);
  void* FindBundle(std::type_index type);
  void* KeepBundle(std::type_index type, std::shared_ptr<void> bundle);
  Detail::Service* Find(std::type_index type, const std::string& key);
  [[noreturn]] void ThrowMissing(std::type_index type, const std::string& key) const;

  Container* _parent;
  std::vector<std::unique_ptr<Detail::Service>> _services;
  std::map<Detail::ServiceKey, std::vector<Detail::Service*>> _byType;
  std::map<std::type_index, void*> _bundles;
  std::vector<std::type_index> _wanting;
  std::vector<std::shared_ptr<void>> _owned;  // in order of creation
};

// Sets the interfaces under which a class is registered. Without As it is found under its own type.
template <class T>
class Registration {
 public:
  explicit Registration(Detail::Service& service) : _service(&service) {}

  template <class... Interfaces>
  Registration& As() {
    if (_isDefault) _service->casts.clear();
    _isDefault = false;
    (Add<Interfaces>(), ...);
    return *this;
  }
  Registration& Keyed(std::string key) {
    _service->key = std::move(key);
    return *this;
  }

 private:
  friend class ContainerBuilder;
  template <class Interface>
  void Add() {
    static_assert(std::is_same_v<Interface, T> || std::has_virtual_destructor_v<Interface>);
    _service->casts[typeid(Interface)] = [](void* object) -> void* {
      return static_cast<Interface*>(static_cast<T*>(object));
    };
  }
  Detail::Service* _service;
  bool _isDefault = true;
};

class ContainerBuilder {
 public:
  // One object for the life of the container, made when it is first asked for.
  template <class T>
  Registration<T> Single() {
    return Add<T>([](Container& container) -> void* { return container.Construct<T>(); });
  }
  template <class T>
  Registration<T> Single(std::function<std::unique_ptr<T>(Container&)> make) {
    return Add<T>(
        [make = std::move(make)](Container& container) -> void* { return make(container).release(); });
  }

  // A new object for every request.
  template <class T>
  Registration<T> PerUse() {
    Registration<T> registration = Single<T>();
    _services.back()->isPerUse = true;
    return registration;
  }

  // An existing object, which must outlive the container.
  template <class T>
  Registration<T> Instance(T& instance) {
    Registration<T> registration = Add<T>(nullptr);
    _services.back()->instance = &instance;
    return registration;
  }

  // A do-nothing stand-in, used only if no other class is registered as the interface.
  template <class Interface, class StandIn>
  void Fallback() {
    Single<StandIn>().template As<Interface>();
    _services.back()->rank = Detail::Rank::Fallback;
  }

  // For tests: whoever asks for the interface gets this object, or a Fake that the container makes. The
  // replaced class keeps its other interfaces. Build throws if nothing is registered as the interface.
  template <class Interface>
  void Replace(std::type_identity_t<Interface>& instance) {
    Instance(instance);
    _services.back()->rank = Detail::Rank::Replacement;
  }
  template <class Interface, class Fake>
  void Replace() {
    Single<Fake>().template As<Interface>();
    _services.back()->rank = Detail::Rank::Replacement;
  }

  // For tests: reverses the order of what is registered so far, to show that nothing depends on it.
  void Reverse();

  // A child container. It sees all services of this one, and this one sees only the exposed ones.
  template <class... Exposed>
  void Scope(std::function<void(ContainerBuilder&)> install) {
    auto scope = std::make_shared<std::unique_ptr<Container>>();
    auto inner = [scope, install = std::move(install)](Container& outer) -> Container& {
      if (!*scope) {
        ContainerBuilder builder;
        install(builder);
        *scope = builder.Build(&outer);
        outer._owned.push_back(scope);
      }
      return **scope;
    };
    (Expose<Exposed>(inner), ...);
  }

  // Called when the container is complete, before its entry points.
  void OnBuilt(std::function<void(Container&)> callback) { _onBuilt.push_back(std::move(callback)); }

  // Throws std::logic_error for a class that is registered twice under one key.
  std::unique_ptr<Container> Build(Container* parent = nullptr);

 private:
  void RefuseDuplicates() const;

  template <class T>
  Registration<T> Add(std::function<void*(Container&)> create) {
    _services.push_back(std::make_unique<Detail::Service>(Detail::Service{
        .type = typeid(T),
        .create = std::move(create),
        .own =
            [](void* object) { return std::shared_ptr<void>(std::shared_ptr<T>(static_cast<T*>(object))); },
        .casts = {},
        .key = {}}));
    Registration<T> registration(*_services.back());
    registration.template Add<T>();
    return registration;
  }

  template <class T>
  void Expose(std::function<Container&(Container&)> inner) {
    Add<T>([inner](Container& outer) -> void* { return &inner(outer).Get<T>(); });
    _services.back()->own = [](void* object) { return std::shared_ptr<void>(object, [](void*) {}); };
  }

  std::vector<std::unique_ptr<Detail::Service>> _services;
  std::vector<std::function<void(Container&)>> _onBuilt;
};

namespace Detail {

// A constructor argument that converts to whichever service the parameter needs.
template <class Owner>
struct Argument {
  template <class T>
    requires(!std::same_as<std::remove_cv_t<T>, Owner> && !isUnique<std::remove_cv_t<T>>)
  operator T&() const {
    return container.Get<std::remove_cv_t<T>>();
  }
  template <class T>
  operator std::unique_ptr<T>() const {
    return container.Create<T>();
  }
  Container& container;
};

}  // namespace Detail

}  // namespace Engine
