#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Modules/Logging/ModuleLogger.h"

namespace Engine {
class Files;
class Loop;
}  // namespace Engine

namespace Velmora {

// Keeps the configuration document between runs.
class ISegmentationStorageService {
 public:
  virtual ~ISegmentationStorageService() = default;

  virtual bool IsDataExist(const std::string& name) const = 0;
  virtual Engine::Task<> Save(std::string name, std::string data) = 0;      // a failure keeps the old text
  virtual std::optional<std::string> TryLoad(const std::string& name) = 0;  // unreadable counts as missing
  virtual void DeleteData(const std::string& name) = 0;
};

class NullStorageService : public ISegmentationStorageService {
 public:
  bool IsDataExist(const std::string&) const override { return false; }
  Engine::Task<> Save(std::string, std::string) override { co_return; }
  std::optional<std::string> TryLoad(const std::string&) override { return std::nullopt; }
  void DeleteData(const std::string&) override {}
};

// "<name>.config" in the folder holds the text as one gzip member. A worker writes it beside the old file and
// then renames it, so a kill leaves the old text or the new one, whole.
class LocalFileStorageService : public ISegmentationStorageService {
 public:
  LocalFileStorageService(std::filesystem::path folder, std::unique_ptr<Engine::Files> files,
                          Engine::Loop& loop, ModuleLogger logger);

  bool IsDataExist(const std::string& name) const override;
  Engine::Task<> Save(std::string name, std::string data) override;
  std::optional<std::string> TryLoad(const std::string& name) override;
  void DeleteData(const std::string& name) override;

 private:
  class Writer;

  std::filesystem::path GetFileFullName(const std::string& name) const;

  std::filesystem::path _folder;
  std::shared_ptr<Writer> _writer;  // shared with the workers
  Engine::Loop& _loop;
  ModuleLogger _logger;
};

}  // namespace Velmora
