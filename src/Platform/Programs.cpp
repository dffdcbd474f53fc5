/*
 * Starts programs with posix_spawnp, handing over the arguments as they are. StartProgram and
 * RunProgram share Spawn and differ in who waits for the child: a detached thread or the caller.
 * One of them has to, or the ended child would stay behind as a zombie.
 */
#include "Platform/Programs.h"

#include <fcntl.h>
#include <optional>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace Velmora {

namespace {

// Empty when the program is not installed.
std::optional<pid_t> Spawn(std::vector<std::string> arguments, ProgramOutput output) {
  // These point into the strings of arguments, which must stay unchanged until the spawn. The list
  // needs a program name at its front and a null at its end.
  std::vector<char*> pointers;
  for (std::string& argument : arguments) pointers.push_back(argument.data());
  pointers.push_back(nullptr);

  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  if (output == ProgramOutput::Dropped) {
    for (const int file : {STDOUT_FILENO, STDERR_FILENO})
      posix_spawn_file_actions_addopen(&actions, file, "/dev/null", O_WRONLY, 0);
  }
  // A browser that inherited the game's files would keep the data folder locked.
  posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
  pid_t child = 0;
  const int error = posix_spawnp(&child, pointers.front(), &actions, nullptr, pointers.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  return error == 0 ? std::optional(child) : std::nullopt;
}

}  // namespace

bool StartProgram(std::vector<std::string> arguments, ProgramOutput output) {
  const auto child = Spawn(std::move(arguments), output);
  if (child) std::thread([child] { waitpid(*child, nullptr, 0); }).detach();
  return child.has_value();
}

bool RunProgram(std::vector<std::string> arguments) {
  const auto child = Spawn(std::move(arguments), ProgramOutput::Dropped);
  int status = 0;
  // A program that didn't start, was killed by a signal or returned another code than 0 has
  // failed.
  return child && waitpid(*child, &status, 0) == *child && WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

}  // namespace Velmora
