#pragma once

#include <filesystem>
#include <string>

namespace Velmora {
class IStorage;
}

// Put a recording's player record and configuration into a data folder, before the game reads them.
namespace Velmora::EndToEnd {

class IPlayerApplier {
 public:
  virtual ~IPlayerApplier() = default;
  virtual void ApplySnapshot(const std::string& json) = 0;
};

class PlayerDataApplier : public IPlayerApplier {
 public:
  explicit PlayerDataApplier(IStorage& storage) : _storage(storage) {}

  void ApplySnapshot(const std::string& json) override;

 private:
  IStorage& _storage;
};

// Writes the cache of the remote configuration.
struct SegmentationSubstitutor {
  std::filesystem::path dataFolder;

  void Substitute(const std::string& json) const;
  std::string ReadCache() const;  // empty if there is none
  std::filesystem::path GetFileFullName(const std::string& name) const;
};

}  // namespace Velmora::EndToEnd
