/*
 * Creates shell scripts in a temporary folder and puts that folder at the front of PATH for as
 * long as the object lives. The scripts append their arguments to one shared file, which Calls
 * reads.
 */
#pragma once

#include <cstdlib>
#include <fstream>
#include <string>
#include <thread>

#include "Engine/Core/Files.h"
#include "Support/TemporaryFolder.h"

// Puts programs on the PATH that write down their arguments.
class FakePrograms {
 public:
  enum class Others { Hidden, Found };

  explicit FakePrograms(Others others) {
    // With Hidden the folder is the whole PATH, so a program that wasn't installed here isn't
    // found.
    const std::string path = _folder.path.string() + (others == Others::Found ? ":" + _before : "");
    setenv("PATH", path.c_str(), 1);
  }
  FakePrograms(const FakePrograms&) = delete;
  FakePrograms& operator=(const FakePrograms&) = delete;
  ~FakePrograms() { setenv("PATH", _before.c_str(), 1); }

  // `script` is run afterwards.
  void Install(const std::string& program, const std::string& script = "") {
    // The arguments a and "b c" are written as [a][b c], without the program's name or a line
    // break between calls.
    std::ofstream(_folder.path / program) << "#!/bin/sh\nprintf '[%s]' \"$@\" >> " << _calls << "\n"
                                          << script;
    std::filesystem::permissions(_folder.path / program, std::filesystem::perms::owner_all);
  }

  // The arguments of all calls so far.
  std::string Calls() const { return Engine::ReadFile(_calls).value_or(""); }

  std::string WaitForCall() const {
    // Polls for up to 500 times 10 ms, about five seconds, and returns an empty text if no call
    // came.
    for (int i = 0; i < 500 && Calls().empty(); ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return Calls();
  }

  void ForgetCalls() { std::filesystem::remove(_calls); }

 private:
  // Read before the constructor's body changes PATH, and put back by the destructor.
  const std::string _before = std::getenv("PATH");
  TemporaryFolder _folder;
  const std::filesystem::path _calls = _folder.path / "calls";
};
