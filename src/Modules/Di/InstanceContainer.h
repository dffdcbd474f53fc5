#pragma once

#include "Modules/Di/Disposable.h"

namespace Velmora {

// Publishes one scene object (the main canvas, the camera) to the services that need it.
template <class TObj>
class IInstanceContainer {
 public:
  virtual ~IInstanceContainer() = default;

  virtual TObj* Instance() const = 0;

  // Destroying the handle empties the slot, unless another object has taken it since.
  virtual Disposable Attach(TObj& obj) = 0;
};

template <class TObj>
class InstanceContainer : public IInstanceContainer<TObj> {
 public:
  TObj* Instance() const override { return _instance; }

  Disposable Attach(TObj& obj) override {
    _instance = &obj;
    return Disposable([this, mine = &obj] {
      if (_instance == mine) _instance = nullptr;
    });
  }

 private:
  TObj* _instance = nullptr;
};

}  // namespace Velmora
