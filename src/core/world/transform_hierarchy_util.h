#pragma once

#include "engine/objects/object.h"

namespace game {

struct TransformHierarchyUtil {
    // The object and everything below it, inactive objects too.
    static void SetLayerRecursively(Object& object, int layer) {
        object.SetLayer(layer);
        for (const Ref<Object>& child : object.Children()) SetLayerRecursively(*child, layer);
    }
};

}  // namespace game
