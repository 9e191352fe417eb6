#pragma once

namespace game {

// The main component of a networked object that a TemplateRegistry builds and hands out.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    // Once, right after the object was built.
    virtual void PreInitialize() = 0;
    // Each time the room service gets it, and each time it gives it back.
    virtual void Initialize() = 0;
    virtual void OnReturnToPool() = 0;
};

}  // namespace game
