#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "Engine/Assets/Preferences.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Storage/FilePersistenceHandler.h"
#include "Modules/Storage/Storage.h"

namespace Velmora {

class FileStorage : public IStorage {
 public:
  FileStorage(Engine::Loop& loop, Engine::Preferences& preferences, std::filesystem::path folder,
              std::unique_ptr<Files> files = std::make_unique<Files>());
  ~FileStorage() override { Flush(); }

  bool Read(const std::string& key, const std::function<bool(const std::string&)>& accept) override;
  void Write(const std::string& key, std::function<void(std::string&)> newValue) override;
  void Delete(const std::string& key) override;
  void Flush() override;

 private:
  class Writer;

  void HandOver();
  Engine::Task<> WriteOnWorker();

  Engine::Loop& _loop;
  Engine::Preferences& _preferences;
  std::map<std::string, std::function<void(std::string&)>> _changed;
  std::shared_ptr<Writer> _writer;  // a worker may hold on to it for longer
  Engine::Connection _endOfFrame;
  Engine::TaskScope _work;
};

}  // namespace Velmora
