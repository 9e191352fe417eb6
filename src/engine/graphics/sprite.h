#pragma once

#include <array>

#include "engine/graphics/texture.h"
#include "engine/maths/maths.h"

namespace game {

// A part of a texture that widgets show. Several sprites may share one texture; both compare by identity.
class Sprite : public Asset {
public:
    // A rectangle in pixels of the texture, from its lower left corner. All of it when the rectangle is
    // empty.
    static Ref<Sprite> Make(const Ref<Texture>& texture, const Rect& area = {}, Vector2 pivot = {0.5f, 0.5f});

    const Ref<Texture>& GetTexture() const { return texture; }
    Rect Area() const { return {x, y, width, height}; }
    Vector2 Pivot() const { return pivot; }
    // The size in which an image shows the sprite pixel by pixel.
    Vector2 NativeSize() const { return {width, height}; }

    // The border of a nine-slice sprite: widths in pixels of the parts that keep their size when the sprite
    // is stretched. All 0 for a sprite that is stretched whole.
    struct Border {
        float left = 0;
        float bottom = 0;
        float right = 0;
        float top = 0;
        bool IsEmpty() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
        void VisitFields(FieldVisitor& visit);
    };
    const Border& GetBorder() const { return border; }

    // Texture coordinates of the corners: lower left, upper left, upper right, lower right.
    const std::array<Vector2, 4>& Coordinates() const { return coordinates; }

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

private:
    Ref<Texture> texture;
    // The sprite's rectangle in pixels of the texture.
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
    Vector2 pivot{0.5f, 0.5f};
    Border border;
    std::array<Vector2, 4> coordinates;
};

}  // namespace game
