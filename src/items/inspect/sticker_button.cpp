/*
 * Hands icon and colour straight to the image and remembers neither, so callers give both each
 * time, such as no icon with NoneColor for an empty place.
 */
#include "items/inspect/sticker_button.h"

namespace game {

REGISTER_CLASS(StickerButton);

void StickerButton::ShowSticker(const Ref<Sprite>& icon, const Colour& colour) {
    _image->SetSprite(icon);
    _image->SetColour(colour);
}

void StickerButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_button));
    visit(FIELD(_image));
    visit(FIELD(_stickerIndex));
}

}  // namespace game
