#pragma once

#include <string>

namespace game {

// A held thing that takes its time, such as planting a bomb: the HUD shows how far it is.
class IProgressSource {
public:
    virtual ~IProgressSource() = default;
    virtual bool HasProgress() const = 0;
    // How far it is, 0 to 1.
    virtual float GetProgress() const = 0;
    // Seconds that are left.
    virtual float GetProgressTime() const = 0;
    virtual std::string GetProgressDisplayName() const = 0;
};

}  // namespace game
