#include "player/weapons/sticker_slot_set.h"

#include "core/world/component_extensions.h"
#include "engine/render/renderer.h"

namespace game {

StickerSlotSet::StickerSlotSet(const Parts& parts) : parts(parts) {
    for (int i = 0; i < PartCount; ++i) {
        if (parts[i]) renderers[i] = GetRequiredComponent<Renderer>(*parts[i]);
    }
    SetVisible(false);
}

void StickerSlotSet::SetVisible(bool visible) const {
    for (const Ref<Object>& part : parts) {
        if (part) part->SetActive(visible);
    }
}

void StickerSlotSet::SetMaterial(const Ref<Material>& material) const {
    for (const Ref<Renderer>& renderer : renderers) {
        if (renderer) renderer->SetSharedMaterial(material);
    }
}

void StickerSlotSet::DestroyParts() const {
    for (const Ref<Object>& part : parts) {
        if (part) Object::Destroy(part);
    }
}

}  // namespace game
