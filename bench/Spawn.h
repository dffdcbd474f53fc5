#pragma once

#include <filesystem>
#include <spawn.h>
#include <string>
#include <unistd.h>
#include <vector>

// Starts a program, given by its path from the folder of this one. 0 when it does not start.
inline pid_t Spawn(const char* program, std::vector<std::string> arguments) {
  std::string path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / program;
  std::vector<char*> pointers{path.data()};
  for (std::string& argument : arguments) pointers.push_back(argument.data());
  pointers.push_back(nullptr);
  pid_t process = 0;
  return posix_spawn(&process, path.c_str(), nullptr, nullptr, pointers.data(), environ) == 0 ? process : 0;
}
