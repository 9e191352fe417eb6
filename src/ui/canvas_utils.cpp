/*
 * Looks up the main canvas by object name on each call, caching nothing.
 */
#include "ui/canvas_utils.h"

#include "core/world/component_extensions.h"

namespace game {

Ref<Canvas> CanvasUtils::GetMainCanvas() {
    return GetRequiredComponent<Canvas>(*Object::FindByName("Canvas"));
}

}  // namespace game
