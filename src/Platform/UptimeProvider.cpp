/*
 * Reads the uptime from the kernel's boot clock as fractional seconds, and the boot id, which
 * stays empty if its file can't be read.
 */
#include "Platform/UptimeProvider.h"

#include <ctime>
#include <fstream>

namespace Velmora {

double AndroidUptimeProvider::GetTime() const {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

std::string AndroidUptimeProvider::GetBootId() const {
  std::string id;
  std::ifstream("/proc/sys/kernel/random/boot_id") >> id;
  return id;
}

}  // namespace Velmora
