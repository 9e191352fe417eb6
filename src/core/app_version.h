#pragma once

#include "engine/assets/device_info.h"

namespace game {

struct AppVersion {
    // As the build reports it. Players of different versions never meet.
    static const std::string& GetVersion() { return DeviceInfo::Current().version; }
};

}  // namespace game
