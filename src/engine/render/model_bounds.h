#pragma once

#include "engine/objects/object.h"
#include "engine/render/renderer.h"

namespace game {

// The space that the renderers of a model take in the world, inactive ones included. Empty for a model
// without any.
inline Box BoundsOf(const Object& model) {
    const std::vector<Ref<Renderer>> parts = model.FindAllInChildren<Renderer>(true);
    if (parts.empty()) return {model.Position(), {}};
    Box space = parts[0]->Bounds();
    for (const Ref<Renderer>& part : parts) {
        const Box bounds = part->Bounds();
        space.Include(bounds.Minimum());
        space.Include(bounds.Maximum());
    }
    return space;
}

}  // namespace game
