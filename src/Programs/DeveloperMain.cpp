#include "App/Run.h"
#include "Features/Shell/Developer/DeveloperInstaller.h"

int main(int count, char** arguments) {
  return Tilvane::Run(count, arguments, Tilvane::DeveloperInstaller::Install);
}
