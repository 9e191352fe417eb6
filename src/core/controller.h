#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

// A part of an object that lives with the Core::Controller beside it.
class IControllerPart {
public:
    virtual ~IControllerPart() = default;
    virtual void OnCreated() = 0;
    virtual void OnStarted() = 0;
    // Not called by Core::Controller.
    virtual void OnUpdate() = 0;
    virtual void OnDestroyed() = 0;
};

}  // namespace game

namespace game::Core {

// Passes its creation, start and destruction on to all parts on the same object, in component order.
class Controller : public Component {
public:
    void OnCreate() override;
    void OnStart() override;
    void OnRemoved() override;

private:
    std::vector<Ref<IControllerPart>> parts;
};

}  // namespace game::Core
