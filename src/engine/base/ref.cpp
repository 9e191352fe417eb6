/*
 * Carries a target and its record through their lives. A target under construction takes the
 * record that MakeRef has laid out in front of its room, or else allocates one of its own. The
 * last hold ends a counted target, and the last watch frees the record with the room behind it.
 */
#include "engine/base/ref.h"

#include "engine/base/error.h"
#include "engine/base/type_name.h"

namespace game {

// The record that the next target constructed on this thread takes.
static thread_local RefLife* nextLife = nullptr;

RefLife* RefLife::Allocate(size_t targetSize) {
    return new (::operator new(sizeof(RefLife) + targetSize)) RefLife(true);
}

void RefLife::Release() {
    if (holds.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    if (counted) End();
    // Gives back the one watch that all holds share.
    Unwatch();
}

void RefLife::Free() {
    if (!counted) return;
    // The target gives up its own watch as it ends, which may be the last; this one keeps the
    // record until End is through.
    Watch();
    End();
    Unwatch();
}

void RefLife::End() {
    // References that its own destructor makes must not end it a second time.
    counted = false;
    target->~RefTarget();
}

void RefLife::Unwatch() {
    if (watches.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    this->~RefLife();
    ::operator delete(this);
}

RefBirth::RefBirth(size_t targetSize)
    : life(RefLife::Allocate(targetSize)), outer(std::exchange(nextLife, life)) {
    // With this watch the room is freed by the destructor even if the target's constructor throws.
    life->Watch();
}

RefBirth::~RefBirth() {
    nextLife = outer;
    life->Unwatch();
}

void RefBirth::Complete() {
    life->counted = true;
}

// Taking the record clears nextLife, so a target that is a member of this one gets a record of its
// own.
RefTarget::RefTarget() : life(nextLife ? std::exchange(nextLife, nullptr) : RefLife::Allocate(0)) {
    life->target = this;
    life->Watch();
}

RefTarget::~RefTarget() {
    MarkMissing();
    life->target = nullptr;
    life->Unwatch();
}

std::string RefTarget::Describe() const {
    return ShortTypeName(typeid(*this));
}

void ThrowMissing(const RefLife* life, const std::type_info& type) {
    if (life && life->Target())
        throw NullReferenceException(life->Target()->Describe() + " has been destroyed");
    if (life && life != &noRefLife)
        throw NullReferenceException("A " + ShortTypeName(type) + " has been destroyed");
    throw NullReferenceException("A reference to a " + ShortTypeName(type) + " is not set");
}

}  // namespace game
