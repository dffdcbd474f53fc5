/*
 * Registers CipherWordsProvider with the container builder through its Single call.
 */
#include "Features/Puzzle/CipherWords/CipherWordsInstaller.h"

#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

namespace Tilvane {

void CipherWordsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<CipherWordsProvider>();
}

}  // namespace Tilvane
