#pragma once

#include "engine/widgets/image.h"
#include "ui/lists/view_pool.h"

namespace game {

// Something on the radar.
class BallonView : public View {
public:
    const Ref<game::Image>& Image() const { return _image; }
    const Ref<Sprite>& GetSprite() const { return _image->GetSprite(); }
    void SetSprite(const Ref<Sprite>& value) { _image->SetSprite(value); }
    const Colour& GetColor() const { return _image->GetColour(); }
    void SetColor(const Colour& value) { _image->SetColour(value); }
    game::RectPlacement& RectPlacement() const { return _image->Placement(); }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<game::Image> _image;
};

// A pool of balloons that are drawn anew in every frame: only their images are switched, their objects stay
// active.
class BallonViewPool : public ViewPool<BallonView> {
public:
    BallonViewPool(const Ref<BallonView>& prefab, int count);
};

}  // namespace game
