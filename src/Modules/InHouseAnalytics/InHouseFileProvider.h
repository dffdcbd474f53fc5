#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>

#include "Engine/Core/Files.h"
#include "Modules/InHouseAnalytics/EventInfo.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsSettings.h"
#include "Modules/Logging/ModuleLogger.h"

namespace Velmora {

// The steps that change the batch files, for a test to fail each of them.
class BatchDisk : public Engine::Files {
 public:
  // Creates a missing file. After a failure nothing of the text is left. Doesn't wait for the disk: the text
  // survives a kill, but perhaps not a power loss.
  virtual void Append(const std::filesystem::path& file, std::string_view text);
};

// Keeps events in a few files, one JSON line each, oldest first. When all files are full the oldest is
// dropped. Failures throw std::filesystem::filesystem_error.
//
// RemoveBatchFromFile may run on any thread; the rest is for the main thread.
class InHouseFileProvider {
 public:
  InHouseFileProvider(const std::filesystem::path& dataFolder, InHouseAnalyticsSettings settings,
                      std::unique_ptr<BatchDisk> disk, ModuleLogger logger);

  // Creates the folder, settles interrupted removals and lists the files.
  void Initialize();

  bool IsEmpty() const;

  // Appends the events. Each leaves the list once its line is written.
  void CacheBatches(std::deque<EventInfo>& events);

  // Up to `count` of the oldest events that are not marked, and the unreadable lines among them.
  SendingBatchesInfo LoadEventsFromFileToList(std::size_t count);

  // The batch's lines are not loaded again in this run, even if they can't be removed.
  void MarkForRemoval(const SendingBatchesInfo& batch);
  bool HasMarkedLines() const;

  // Removes all marked lines. It waits for the disk.
  void RemoveBatchFromFile();

  // Deletes the folder. Nothing is written afterwards.
  void Clear();

 private:
  static constexpr const char* LogTag = "InHouseFileProvider";

  struct BatchFile {
    std::filesystem::path path;
    std::optional<std::uintmax_t> markedBytes = {};  // at its front
  };
  enum class State { New, Open, Closed };

  void Open();
  void RecoverOrphanTempFile(const std::filesystem::path& temp);
  DateTime TimeForNewFiles() const;
  void DeleteOldestFileIfNeeded();
  void DeleteOldestFile();
  void WriteBatchToFile(const std::filesystem::path& path, std::deque<EventInfo>& events);
  void LoadFromFile(const BatchFile& file, std::size_t count, SendingBatchesInfo& batch);

  const InHouseAnalyticsSettings _settings;
  const std::filesystem::path _basePath;
  std::unique_ptr<BatchDisk> _disk;
  ModuleLogger _logger;
  mutable std::mutex _mutex;  // held throughout every public call
  State _state = State::New;
  std::deque<BatchFile> _files;  // the oldest first
};

}  // namespace Velmora
