#pragma once

// The device's own interface. Only for .cpp files and the private headers of this module.
#include <GLES3/gl3.h>

#include "engine/graphics/device.h"

namespace game {

// Tells whoever holds OpenGL names whether their context is still there: after it they mean nothing, or
// something else.
class DeviceLife {
public:
    bool IsOver() const { return !life || !*life; }

private:
    std::shared_ptr<const bool> life = Device::Life();
};

}  // namespace game
