/*
 * Keeps events as lines of JSON in a row of files, the oldest at the front of _files. Writing
 * appends to the newest file and starts another when that is full. Loading reads from the oldest
 * and notes in fileEnds how far it got. MarkForRemoval turns these positions into marks, and
 * RemoveBatchFromFile then cuts off the marked bytes or deletes the file. The entry points take
 * _mutex, because a removal may run on another thread, and the private methods rely on it being
 * held.
 */
#include "Modules/InHouseAnalytics/InHouseFileProvider.h"

#include <algorithm>
#include <fcntl.h>
#include <fstream>
#include <sys/stat.h>
#include <unistd.h>

#include "Engine/Core/Files.h"

namespace Velmora {

namespace fs = std::filesystem;

namespace {

// "eventbatch_2025_03_14_T_09_26_53_123_0.evb"
constexpr std::string_view FilePrefix = "eventbatch_", FileExtension = ".evb", TempSuffix = "_temp.tmp";
// The parts have a fixed width and run from year to millisecond, so names sort by time as plain
// text. The pattern is also as long as its result, which TimeInName relies on.
constexpr std::string_view FileTimeFormat = "yyyy_MM_dd_T_HH_mm_ss_fff";

bool IsBatchName(const fs::path& path) {
  const std::string name = path.filename();
  return name.starts_with(FilePrefix) && name.ends_with(FileExtension);
}

fs::path TempPathOf(const fs::path& path) { return std::string(path).append(TempSuffix); }

std::string TimeInName(const fs::path& path) {
  return path.filename().string().substr(FilePrefix.size(), FileTimeFormat.size());
}

// By time, then by index. The file system's date won't do: it changes whenever a file is rewritten.
auto AgeOrder(const fs::path& path) { return std::tuple(TimeInName(path), path.native().size(), path); }

// The list is complete before it is returned, so callers may rename and delete files while going
// through it.
std::vector<fs::path> FilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.is_regular_file()) files.push_back(entry);
  }
  return files;
}

std::uintmax_t SizeOf(const fs::path& path) { return fs::exists(path) ? fs::file_size(path) : 0; }

// False for a missing or empty file, where the seek fails.
bool EndsWithinALine(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  char last = 0;
  return file.seekg(-1, std::ios::end).get(last) && last != '\n';
}

[[noreturn]] void Throw(const char* what, const fs::path& path, int error) {
  throw fs::filesystem_error(what, path, std::error_code(error, std::generic_category()));
}

}  // namespace

void BatchDisk::Append(const fs::path& file, std::string_view text) {
  const int descriptor = ::open(file.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
  if (descriptor < 0) Throw("cannot open", file, errno);
  const ssize_t written = ::write(descriptor, text.data(), text.size());
  // A short write is treated as a full disk. If 40 of 100 bytes were written, those 40 are cut off
  // again, because the event stays in memory and will be written anew.
  const int error = written < 0 ? errno : written < std::ssize(text) ? ENOSPC : 0;
  if (error != 0 && written > 0)
    std::ignore = ::ftruncate(descriptor, ::lseek(descriptor, -written, SEEK_END));
  ::close(descriptor);
  if (error != 0) Throw("cannot write", file, error);
}

InHouseFileProvider::InHouseFileProvider(const fs::path& dataFolder, InHouseAnalyticsSettings settings,
                                         std::unique_ptr<BatchDisk> disk, ModuleLogger logger)
    : _settings(std::move(settings)),
      _basePath(dataFolder / _settings.relativeBatchPath),
      _disk(std::move(disk)),
      _logger(std::move(logger)) {}

// --- Opening and closing ---

void InHouseFileProvider::Initialize() {
  const std::scoped_lock lock(_mutex);
  Open();
}

void InHouseFileProvider::Open() {
  if (_state != State::New) return;
  fs::create_directories(_basePath);
  for (const fs::path& file : FilesIn(_basePath)) {
    if (file.native().ends_with(TempSuffix)) RecoverOrphanTempFile(file);
  }
  // Listed again, because the recovery may have given a temporary file its batch name back.
  std::vector<fs::path> paths = FilesIn(_basePath);
  std::erase_if(paths, std::not_fn(IsBatchName));
  // The length is compared before the text, so index 9 comes before index 10.
  std::ranges::sort(paths, {}, AgeOrder);
  for (fs::path& path : paths) _files.push_back({std::move(path)});
  // Set last, so that after an exception above the next call starts over.
  _state = State::Open;
  _logger.Information("{0} Found {1} files", LogTag, _files.size());
}

// A temporary file holds what a removal leaves of a batch. While the original exists, it has those
// lines too and the copy can go; without it, a copy with content takes its place. An error is only
// logged, so that one bad file doesn't keep the others from being opened.
void InHouseFileProvider::RecoverOrphanTempFile(const fs::path& temp) {
  const std::string& name = temp.native();
  const fs::path original = name.substr(0, name.size() - TempSuffix.size());
  if (!IsBatchName(original)) return _logger.Warning("{0} Skipping foreign temp file: {1}", LogTag, name);
  try {
    if (fs::exists(original)) {
      _logger.Warning("{0} Orphan temp file with original present, deleting: {1}", LogTag, name);
      _disk->Delete(temp);
    } else if (fs::file_size(temp) > 0) {
      _logger.Warning("{0} Orphan temp file recovered as: {1}", LogTag, original.native());
      _disk->Move(temp, original);
    } else {
      _logger.Warning("{0} Orphan empty temp file (full removal interrupted), deleting: {1}", LogTag, name);
      _disk->Delete(temp);
    }
  } catch (const std::exception& error) {
    _logger.Error("{0} Recovery failed for {1}: {2}", LogTag, name, error.what());
  }
}

bool InHouseFileProvider::IsEmpty() const {
  const std::scoped_lock lock(_mutex);
  return _files.empty();
}

// Closed before the deletion, so nothing is written again even if that throws. A removal that gets
// the lock later finds no files and ends.
void InHouseFileProvider::Clear() {
  const std::scoped_lock lock(_mutex);
  _state = State::Closed;
  _files.clear();
  fs::remove_all(_basePath);
}

// --- Writing ---

void InHouseFileProvider::CacheBatches(std::deque<EventInfo>& events) {
  const std::scoped_lock lock(_mutex);
  if (events.empty() || _state == State::Closed) return;
  _logger.Information("{0} Start cache {1} batches to file", LogTag, events.size());
  Open();
  fs::create_directories(_basePath);  // a cleaner may have deleted it
  if (!_files.empty()) WriteBatchToFile(_files.back().path, events);

  const std::string time = ToText(TimeForNewFiles(), FileTimeFormat);
  for (int index = 0; !events.empty(); ++index) {
    DeleteOldestFileIfNeeded();
    // Listed before the first write. If that fails, the entry stays and the next call writes to
    // the same path.
    _files.push_back({_basePath / Engine::Fill("{0}{1}_{2}{3}", FilePrefix, time, index, FileExtension)});
    _logger.Information("{0} Create new file to write with path {1}", LogTag, _files.back().path.native());
    WriteBatchToFile(_files.back().path, events);
  }
}

// Later than the newest file even if the clock was set back, or else the names would sort wrongly.
DateTime InHouseFileProvider::TimeForNewFiles() const {
  const DateTime now = UtcDate(std::chrono::system_clock::now());
  const auto newest =
      _files.empty() ? std::nullopt : ParseDateTime(TimeInName(_files.back().path), FileTimeFormat);
  // If the newest file is from 12:00:00.500 and the clock says 11:00, the new name gets
  // 12:00:00.501.
  return newest ? std::max(now, *newest + std::chrono::milliseconds(1)) : now;
}

void InHouseFileProvider::DeleteOldestFileIfNeeded() {
  // With a limit of 5, the oldest of five files goes, with its events, just before another is
  // created. The test for an empty list covers a limit of 0.
  if (_files.empty() || _files.size() < _settings.maxBatchCount) return;
  _logger.Information("{0} File for remove {1}", LogTag, _files.front().path.native());
  DeleteOldestFile();
}

void InHouseFileProvider::DeleteOldestFile() {
  const fs::path& path = _files.front().path;
  // A temporary file left by a failed removal would take its place at the next start.
  if (fs::exists(TempPathOf(path))) _disk->Delete(TempPathOf(path));
  // Deleted before it leaves the list, so a file that can't be deleted is tried again. The path is
  // a reference into the front entry and ends with the pop.
  _disk->Delete(path);
  _files.pop_front();
}

// Writes as many of the events as fit.
void InHouseFileProvider::WriteBatchToFile(const fs::path& path, std::deque<EventInfo>& events) {
  std::uintmax_t size = SizeOf(path);
  // A kill may have cut the last line short. The next event must not become a part of it.
  std::string line = EndsWithinALine(path) ? "\n" : "";
  // An event is popped only after its append, so an exception leaves it at the front. Clearing the
  // line also drops the leading line break, which only the first event may need.
  for (; !events.empty(); events.pop_front(), line.clear()) {
    AppendJson(line, events.front());
    line += '\n';
    if (size + line.size() > _settings.maxBatchSizeBytes) {
      // A file with content is left as it is, and the caller opens another. An empty one has to
      // take even an oversized event, or else the caller would create files without end.
      if (size > 0) return;
      _logger.Warning(
          "{0} Event size {1} exceeds MaxBatchSizeBytes {2}. Writing to a dedicated file to avoid loss.",
          LogTag, line.size(), _settings.maxBatchSizeBytes);
    }
    _disk->Append(path, line);
    size += line.size();
  }
}

// --- Loading ---

SendingBatchesInfo InHouseFileProvider::LoadEventsFromFileToList(std::size_t count) {
  const std::scoped_lock lock(_mutex);
  SendingBatchesInfo batch;
  for (const BatchFile& file : _files) {
    if (batch.batches.size() < count) LoadFromFile(file, count, batch);
  }
  if (!batch.batches.empty()) batch.source = BatchesSource::File;
  return batch;
}

void InHouseFileProvider::LoadFromFile(const BatchFile& file, std::size_t count, SendingBatchesInfo& batch) {
  const std::uintmax_t size = SizeOf(file.path);
  if (size == 0) {
    if (!file.markedBytes) batch.corruptedBatches.emplace_back("Empty");
    // An end of 0 is still a mark, so the removal deletes the file.
    batch.fileEnds[file.path] = 0;
    return;
  }
  // Starts behind the lines that were handled before but are not yet cut off.
  std::uintmax_t position = file.markedBytes.value_or(0);
  std::ifstream lines(file.path, std::ios::binary);
  lines.seekg(static_cast<std::streamoff>(position));
  for (std::string line; position < size && batch.batches.size() < count;) {
    if (!std::getline(lines, line)) Throw("cannot read", file.path, EIO);
    // The last line may lack its line break. In a file of 120 bytes, 20 bytes read from position
    // 100 would give 121, so the size is the limit.
    position = std::min<std::uintmax_t>(position + line.size() + 1, size);
    // Moved on for unreadable lines too, so that they are removed with the batch.
    batch.fileEnds[file.path] = position;

    EventInfo event;
    const bool isParsed = FromJson(line, event);
    if (isParsed && !event.eventName.empty() && !event.uuid.empty()) {
      batch.batches.push_back(std::move(event));
    } else {
      _logger.Warning(isParsed ? "{0} Skip event with empty required fields"
                               : "{0} Can't convert caching analytics file to the EventInfo {1}",
                      LogTag, line);
      batch.corruptedBatches.push_back(line.empty() ? "Empty" : line);
    }
  }
}

// --- Removing ---

void InHouseFileProvider::MarkForRemoval(const SendingBatchesInfo& batch) {
  const std::scoped_lock lock(_mutex);
  for (BatchFile& file : _files) {
    // A file deleted since the load to make room is no longer listed and gets no mark. Lines
    // appended since then lie behind the mark and are kept.
    if (batch.fileEnds.contains(file.path)) file.markedBytes = batch.fileEnds.at(file.path);
  }
}

bool InHouseFileProvider::HasMarkedLines() const {
  const std::scoped_lock lock(_mutex);
  // The front is enough, because loading starts with the oldest file and marks therefore begin
  // there.
  return !_files.empty() && _files.front().markedBytes;
}

void InHouseFileProvider::RemoveBatchFromFile() {
  const std::scoped_lock lock(_mutex);
  while (!_files.empty() && _files.front().markedBytes) {
    auto& [path, markedBytes] = _files.front();
    // Compared with the present size, since the file may have grown. With a mark of 300 and 450
    // bytes, the last 150 are kept; with 300 bytes, the whole file goes.
    if (*markedBytes < SizeOf(path)) {
      const std::string text = Engine::ReadFile(path).value_or("");
      _disk->Replace(path, std::string_view(text).substr(*markedBytes), TempPathOf(path));
      // The kept lines now begin at 0, and an old mark would skip them. It is reset after the
      // replacement, so that it still holds if that throws.
      markedBytes.reset();
    } else {
      DeleteOldestFile();
    }
  }
}

}  // namespace Velmora
