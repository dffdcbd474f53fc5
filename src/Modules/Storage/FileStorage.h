/*
 * Saves keyed texts in the background. Changes wait here as callbacks, while their finished texts
 * live in the writer, which this object shares with the worker. Flush and Delete reach the disk on
 * the calling thread instead.
 */
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Assets/Preferences.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Storage/FilePersistenceHandler.h"
#include "Modules/Storage/Storage.h"

namespace Velmora {

class FolderWriter;

// Collects what changes during a frame and has a worker write it to the data folder.
class FileStorage : public IStorage {
 public:
  FileStorage(Engine::Loop& loop, Engine::Preferences& preferences, std::filesystem::path folder,
              std::unique_ptr<Engine::Files> files = std::make_unique<Engine::Files>());
  // Changes of the last frame would be lost otherwise, since no end of frame follows.
  ~FileStorage() override { Flush(); }

  bool Read(const std::string& key, const std::function<bool(const std::string&)>& accept) override;
  void Write(const std::string& key, std::function<void(std::string&)> newValue) override;
  void Delete(const std::string& key) override;
  void Flush() override;

 private:
  void OnEndOfFrame();
  void HandOver();
  Engine::Task<> WriteOnWorker();
  void Report(const std::vector<std::string>& failures);

  Engine::Loop& _loop;
  Engine::Preferences& _preferences;
  std::map<std::string, std::function<void(std::string&)>> _changed;
  std::shared_ptr<FolderWriter> _writer;  // shared with the worker thread
  int _failedAttempts = 0;                // in a row
  // In seconds of the loop's real time; empty while no retry is planned.
  std::optional<double> _retryTime;
  // Declared after the data that its callback uses, so it is destroyed before them.
  Engine::Connection _endOfFrame;
  Engine::TaskScope _work;
};

}  // namespace Velmora
