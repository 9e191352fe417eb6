#pragma once

namespace game {

// What a held thing keeps its player from doing while it is at work. The controls ask the thing in hand and
// the kit, in every frame; only the bomb and the defuse kit have it.
class IInputLocker {
public:
    virtual ~IInputLocker() = default;
    virtual bool IsMovementLocked() const = 0;
    virtual bool IsFiringLocked() const = 0;
    virtual bool IsDropLocked() const = 0;
};

}  // namespace game
