#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "ui/view.h"

namespace game {

// One of a weapon's places for stickers, on the inspect screen.
class StickerButton : public View {
public:
    // The colours of the place that was chosen for a new sticker, of one that has a sticker, and of an empty
    // one.
    static constexpr Colour SelectedColor{1, 1, 1, 1};
    static constexpr Colour DefaultColor{1, 1, 1, 0.5f};
    static constexpr Colour NoneColor{0, 0, 0, 0};

    const Ref<Button>& GetButton() const { return _button; }
    // The number of the place, 1 to 4.
    int StickerIndex() const { return _stickerIndex; }
    // Shows a sticker; none for an empty place.
    void ShowSticker(const Ref<Sprite>& icon, const Colour& colour);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _button;
    Ref<Image> _image;
    int _stickerIndex = 0;
};

}  // namespace game
