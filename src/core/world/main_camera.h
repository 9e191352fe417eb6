#pragma once

#include "engine/base/client.h"
#include "engine/objects/component.h"

namespace game {

// Stands on the object of the scene's main camera and makes it known to everybody: sounds, effects and drops
// measure their distance from it.
class MainCamera : public Component {
public:
    // The one made last. When that is gone, another one on an active object; an exception when there is none.
    static const Ref<MainCamera>& Instance();

    Object& Transform() const { return GetObject(); }

    void OnCreate() override;
    void OnRemoved() override;

private:
    static inline ClientLocal<Ref<MainCamera>> instance;
};

}  // namespace game
