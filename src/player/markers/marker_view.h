#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/component.h"

namespace game {

// A marker on the screen, lent to one trigger after another. One stands in the marker area as a template, and
// is copied GetPoolSize times.
class MarkerView : public Component {
public:
    // The view's class, which decides which presenter fills it.
    const ClassInfo& GetViewType() const { return Class(); }
    virtual int GetPoolSize() const = 0;
    // Shows or hides the view as it is lent or taken back. Either way it forgets whose it was.
    virtual void SetActive(bool active) = 0;
    // Moves the marker: in marker units from the lower left corner of the area; z is the distance along the
    // view.
    virtual void SetScreenPosition(Vector3 point) = 0;
    // Tells the metres from the camera to what is marked. Overrides call this first, then use the two values.
    virtual void SetObjectDistance(float distance);

    void VisitFields(FieldVisitor& visit) override;

protected:
    float DistanceAlpha = 0;
    float DistanceSize = 0;

private:
    // The opacity, over hundreds of metres.
    Curve AlphaDistancingCurve;
    Curve SizeDistancingCutve;
};

}  // namespace game
