#pragma once

#include <map>
#include <string>

#include "Modules/Storage/Storage.h"

// Keeps the texts in memory and takes them as soon as they are saved.
class MemoryStorage : public Velmora::IStorage {
 public:
  bool Read(const std::string& key, const std::function<bool(const std::string&)>& accept) override {
    return texts.contains(key) && accept(texts[key]);
  }
  void Write(const std::string& key, std::function<void(std::string&)> newValue) override {
    texts[key].clear();
    newValue(texts[key]);
  }
  void Delete(const std::string& key) override { texts.erase(key); }
  void Flush() override {}

  std::map<std::string, std::string> texts;
};
