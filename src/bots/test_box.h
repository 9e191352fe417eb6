#pragma once

#include "engine/objects/object.h"
#include "engine/physics/box_collider.h"

namespace game {

// Floors, walls and crates for tests of how bots find their way. The size is in metres.
inline void AddBox(Vector3 place, Vector3 size, int layer = Layers::Default) {
    const Ref<Object> box = Object::Make("box");
    box->SetPosition(place);
    box->SetLocalScale(size);
    box->SetLayer(layer);
    box->Add<BoxCollider>();
}

}  // namespace game
