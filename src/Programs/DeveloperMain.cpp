#include "App/Run.h"
#include "Features/Shell/Developer/DeveloperInstaller.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Developer/LocalBackendInstaller.h"

// Takes one option more than the players' program: --backend starts a local backend and plays against it.
int main(int count, char** arguments) {
  std::vector<char*> others(arguments, arguments + count);
  std::optional<Tilvane::LocalBackend> backend;
  if (std::erase(others, std::string_view("--backend")) > 0) backend.emplace();
  return Tilvane::Run(static_cast<int>(others.size()), others.data(), [&](Engine::ContainerBuilder& builder) {
    Tilvane::DeveloperInstaller::Install(builder);
    if (backend) Tilvane::InstallLocalBackend(builder, *backend);
  });
}
