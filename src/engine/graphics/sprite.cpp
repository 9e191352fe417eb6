#include "engine/graphics/sprite.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(Sprite);

Ref<Sprite> Sprite::Make(const Ref<Texture>& texture, const Rect& area, Vector2 pivot) {
    Ref<Sprite> sprite = MakeRef<Sprite>();
    sprite->texture = texture;
    sprite->x = area.x;
    sprite->y = area.y;
    sprite->width = area.width;
    sprite->height = area.height;
    sprite->pivot = pivot;
    sprite->OnLoad();
    return sprite;
}

void Sprite::OnLoad() {
    const float wholeWidth = texture ? float(texture->Width()) : 0;
    const float wholeHeight = texture ? float(texture->Height()) : 0;
    if (width <= 0 || height <= 0) {
        x = y = 0;
        width = wholeWidth;
        height = wholeHeight;
    }
    if (wholeWidth == 0 || wholeHeight == 0) return;
    const float left = x / wholeWidth, right = (x + width) / wholeWidth;
    const float low = y / wholeHeight, high = (y + height) / wholeHeight;
    coordinates = {Vector2{left, low}, {left, high}, {right, high}, {right, low}};
}

void Sprite::VisitFields(FieldVisitor& visit) {
    visit(FIELD(texture));
    visit(FIELD(x));
    visit(FIELD(y));
    visit(FIELD(width));
    visit(FIELD(height));
    visit(FIELD(pivot));
    visit(FIELD(border));
}

void Sprite::Border::VisitFields(FieldVisitor& visit) {
    visit(FIELD(left));
    visit(FIELD(bottom));
    visit(FIELD(right));
    visit(FIELD(top));
}

}  // namespace game
