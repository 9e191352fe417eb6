#pragma once

#include "engine/render/renderer.h"

namespace game {

// The look of a lens flare.
class Flare : public Asset {
public:
    // The material whose texture is the picture of the flare.
    Ref<Material> material;
    Colour colour = Colour::White;
    // The flare's height at brightness 1, in parts of the screen's.
    float size = 0.1f;

    void VisitFields(FieldVisitor& visit) override;
};

// A lens flare: a glow around a bright point, always turned to the camera and of the same size on the screen.
class LensFlare : public Renderer {
public:
    const Ref<Flare>& GetFlare() const { return _flare; }
    void SetFlare(const Ref<Flare>& value);
    float Brightness() const { return _brightness; }
    void SetBrightness(float value) { _brightness = value; }

    void OnEnabled() override;
    Box Bounds() const override;
    void AddPictures(const Camera& camera, FlatPictures& pictures) const override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Flare> _flare;
    float _brightness = 1;
};

}  // namespace game
