#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/slider.h"
#include "settings/color_value.h"

namespace game::Solvanta {

// A colour in both forms (RGB and HSV), which always mean the same, and how it is shown: opaque, with its
// alpha as a bar.
class SelectedColorController : public Component {
public:
    const Colour& RGBA() const { return rgba; }
    // The colour in that form. Keeps the hue that it was given, also of a grey.
    const HsvColor& HSV() const { return hsv; }
    void Select(const Colour& colour);
    void Select(const HsvColor& colour);

    void VisitFields(FieldVisitor& visit) override;

private:
    void UpdateView(const Colour& colour);

    Ref<Image> colorImage;
    Colour rgba;
    HsvColor hsv;
    Ref<Slider> slider;
};

}  // namespace game::Solvanta
