#pragma once

namespace game {

// The main component of a networked object that a TemplateRegistry builds and hands out.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    // Called once, right after the object was built.
    virtual void PreInitialize() = 0;
    // Called each time the room service gets the object, and each time it gives it back.
    virtual void Initialize() = 0;
    virtual void OnReturnToPool() = 0;
};

}  // namespace game
