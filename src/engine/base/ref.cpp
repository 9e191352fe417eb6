#include "engine/base/ref.h"

#include "engine/base/error.h"
#include "engine/base/type_name.h"

namespace game {

void RefLife::Release() {
    if (holds.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    if (counted) {
        // References that its own destructor makes must not free it a second time.
        counted = false;
        delete target;
    }
    Unwatch();
}

void RefLife::Free() {
    if (!counted) return;
    counted = false;
    Watch();
    delete target;
    Unwatch();
}

void RefLife::Unwatch() {
    if (watches.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
}

RefTarget::RefTarget() : life(new RefLife) { life->target = this; }

RefTarget::~RefTarget() {
    MarkMissing();
    life->target = nullptr;
    life->Unwatch();
}

std::string RefTarget::Describe() const { return ShortTypeName(typeid(*this)); }

void ThrowMissing(const RefLife* life, const std::type_info& type) {
    if (life && life->Target()) throw NullReferenceException(life->Target()->Describe() + " has been destroyed");
    if (life) throw NullReferenceException("A " + ShortTypeName(type) + " has been destroyed");
    throw NullReferenceException("A reference to a " + ShortTypeName(type) + " is not set");
}

}  // namespace game
