#pragma once

#include "engine/graphics/sprite.h"
#include "engine/widgets/graphic.h"

namespace game {

// How a part of an image is shown.
enum class FillMode { Whole, LeftToRight, RightToLeft, BottomToTop, TopToBottom, Clockwise };
ENUM_NAMES(FillMode, {"Whole", FillMode::Whole}, {"LeftToRight", FillMode::LeftToRight},
           {"RightToLeft", FillMode::RightToLeft}, {"BottomToTop", FillMode::BottomToTop},
           {"TopToBottom", FillMode::TopToBottom}, {"Clockwise", FillMode::Clockwise});

// An image: a sprite, or without one a plain panel: rounded, outlined, shaded, with a soft shadow.
class Image : public Graphic {
public:
    const Ref<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(const Ref<Sprite>& value);
    // Whether the sprite keeps its own proportions inside the rectangle.
    void SetPreservesAspect(bool value);
    // Makes the rectangle as large as the sprite, with anchors that coincide.
    void SetNativeSize();

    // 0 to 1; clamped.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value);
    void SetFillMode(FillMode value);

    // The look of a panel; lengths in canvas units.
    struct Panel {
        float cornerRadius = 0;
        // The opacity of the panel's fill, beside the image's alpha. Below 1 the outline fades with that
        // alpha, too.
        float opacity = 1;
        // The colour at the lower edge is the image's own, multiplied by this.
        Colour shade = Colour::White;
        float outline = 0;
        Colour outlineColour = Colour::White;
        float shadow = 0;
        Vector2 shadowOffset;
        Colour shadowColour{0, 0, 0, 0.5f};
        void VisitFields(FieldVisitor& visit);
    };
    const Panel& GetPanel() const { return panel; }
    void SetPanel(const Panel& value);

    void Paint(Painter& painter) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void PaintSprite(Painter& painter, Rect area) const;

    Ref<Sprite> sprite;
    bool preserveAspect = false;
    FillMode fillMode = FillMode::Whole;
    float fillAmount = 1;
    Panel panel;
};

// A whole texture, which fills the rectangle. Without one it is a plain area of its colour.
class RawImage : public Graphic {
public:
    const Ref<Texture>& GetTexture() const { return texture; }
    void SetTexture(const Ref<Texture>& value);
    // The texture keeps its own proportions inside the rectangle.
    void SetPreservesAspect(bool value);

    void Paint(Painter& painter) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Texture> texture;
    bool preserveAspect = false;
    float cornerRadius = 0;
};

}  // namespace game
