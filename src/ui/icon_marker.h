#pragma once

#include "engine/widgets/image.h"
#include "ui/view.h"

namespace game {

// One of the small icons on an item, such as its stickers.
class IconMarker : public View {
public:
    void SetIcon(const Ref<Sprite>& icon) { _image->SetSprite(icon); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _image;
};

}  // namespace game
