#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <vector>

#include "Modules/Storage/FilePersistenceHandler.h"

namespace Velmora {

// Writes a set of texts to their files so that all of them land or none does:
//   1. each text goes to its temporary file;
//   2. a marker file that lists their keys is put in place, which commits them;
//   3. the temporary files replace the old ones, and the marker is deleted.
// Whoever finds a marker, as the next start does after a crash, repeats step 3. A single text needs no
// marker.
//
// WriteAll may run on any thread; the rest is for the main thread.
class FolderWriter {
 public:
  FolderWriter(std::filesystem::path folder, std::unique_ptr<Engine::Files> files);

  // Throws std::invalid_argument for what is no key.
  void CheckKey(const std::string& key) const { File(key); }

  // Offers the text that is waiting to be written, or else those on the disk. After an I/O error the key is
  // never written.
  FilePersistenceHandler::LoadResult Load(const std::string& key,
                                          const std::function<bool(const std::string&)>& accept);

  void Put(const std::string& key, const std::function<void(std::string&)>& newValue);
  bool IsWritten(const std::string& key);

  // Returns a message for each text that was not written. The next call tries it again.
  std::vector<std::string> WriteAll();

  void Delete(const std::string& key);

 private:
  struct Text {
    std::string value;  // the buffer is reused between saves
    bool isWritten = false;
  };

  FilePersistenceHandler File(const std::string& key) const { return {*_files, _folder, key}; }
  void Commit(const std::vector<std::string>& keys);
  void FinishCommit();

  std::filesystem::path _folder, _markerPath;
  std::unique_ptr<Engine::Files> _files;
  std::mutex _mutex;  // held for as long as a file is being read or written
  std::map<std::string, Text> _texts;
  std::set<std::string> _unreadKeys;
};

}  // namespace Velmora
