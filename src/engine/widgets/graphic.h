#pragma once

#include <memory>

#include "engine/maths/colour.h"
#include "engine/objects/component.h"
#include "engine/widgets/rect_placement.h"

namespace game {

class Painter;
struct QuadList;

// Anything that is seen on a canvas. Later siblings are drawn above earlier ones, children above their
// parent.
class Graphic : public Component {
public:
    Graphic();
    ~Graphic() override;

    const Colour& GetColour() const { return colour; }
    virtual void SetColour(const Colour& value);
    // Whether the pointer hits it, or goes through to what lies below. Fully transparent ones are hit too.
    bool IsPointerTarget() const { return pointerTarget; }
    void SetPointerTarget(bool value) { pointerTarget = value; }

    // Fades a tint over its own colour, which stays as it is. Channels above 1 are allowed; 0 seconds sets it
    // at once.
    virtual void CrossFadeColour(const Colour& target, float seconds, bool ignoreTimeScale, bool useAlpha);
    // The tint of this moment; white to begin with.
    const Colour& Tint() const { return tint; }

    RectPlacement& Placement() const { return RectPlacement::Of(*this); }

    // Draws the graphic, in local space. Called again only after a change.
    virtual void Paint(Painter& painter) {}

    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnValidate() override;

protected:
    // To be called when the picture is no longer right.
    void MarkChanged();

private:
    friend class CanvasList;
    struct Fade {
        Colour from;
        Colour to;
        float seconds;
        float elapsed;
        bool ignoreTimeScale;
    };
    // False once the fade has ended.
    bool AdvanceFade();

    Colour colour = Colour::White;
    bool pointerTarget = true;
    Colour tint = Colour::White;
    std::unique_ptr<Fade> fade;
    // Whether the canvases advance the fade in each frame.
    bool isFading = false;
    std::unique_ptr<QuadList> quads;
    bool changed = true;
};

// Sets the alpha of all active graphics on an object and below it; their other channels stay.
void SetGraphicsAlpha(const Object& object, float alpha);

}  // namespace game
