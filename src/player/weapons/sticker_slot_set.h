#pragma once

#include <array>

#include "engine/objects/object.h"

namespace game {

class Material;
class Renderer;

// One sticker on one weapon: a small surface on each part of the model that it lies on. Any of them may be
// missing.
class StickerSlotSet {
public:
    enum Part { Body, Gunlock, Magazine, SecondMagazine, PartCount };
    using Parts = std::array<Ref<Object>, PartCount>;

    StickerSlotSet() = default;
    // Makes the set from its parts, and hides them. RequiredComponentException for a part without a renderer.
    explicit StickerSlotSet(const Parts& parts);

    const Ref<Object>& GetPart(Part part) const { return parts[part]; }
    void SetVisible(bool visible) const;
    void SetMaterial(const Ref<Material>& material) const;
    void DestroyParts() const;

private:
    Parts parts;
    std::array<Ref<Renderer>, PartCount> renderers;
};

}  // namespace game
