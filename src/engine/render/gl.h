#pragma once

// The device's own interface. Only for .cpp files and the private headers of this module.
#include <GLES3/gl3.h>

#include "engine/graphics/device.h"

namespace game {

// For what holds names of the device: they mean nothing once their context is over, or mean something else.
class DeviceLife {
public:
    bool IsOver() const { return !life || !*life; }

private:
    std::shared_ptr<const bool> life = Device::Life();
};

}  // namespace game
