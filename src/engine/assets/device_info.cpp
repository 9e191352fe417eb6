#include "engine/assets/device_info.h"

#include <unistd.h>

#include <cstdlib>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/text/culture.h"
#include "engine/text/identifier.h"

namespace game {

namespace {

struct ThisDevice : DeviceInfo {
    ThisDevice() { identifier = MakeIdentifier(); }
};
constinit ClientLocal<ThisDevice> current;

}  // namespace

DeviceInfo& DeviceInfo::Current() {
    return *current;
}

void DeviceInfo::Detect(const std::string& folder, std::string culture) {
    DeviceInfo& device = Current();
#ifdef __ANDROID__
    device.platform = Platform::Android;
#elif defined(__APPLE__)
    device.platform = Platform::Ios;
#endif
    device.isMobile = device.platform != Platform::Unknown;
    device.memoryMegabytes = int(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
    for (const char* name : {"LC_ALL", "LC_NUMERIC", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        culture = value;
        break;
    }
    if (!culture.empty()) Culture::SetCurrent(Culture::Find(culture));
    Files::CreateFolder(folder);
    const std::string kept = Files::ReadOrMake(Files::Join(folder, "device"), device.identifier);
    if (!kept.empty()) device.identifier = kept;
}

}  // namespace game
