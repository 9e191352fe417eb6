#pragma once

#include <string>

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"
#include "engine/objects/component.h"
#include "engine/sound/sound_event.h"

namespace game {

class Camera;
class RawImage;
class RenderTarget;

// The settings of PlayerFocusEffect: metres, degrees and seconds; curves run over the effect from 0 to 1
// unless stated.
class PlayerFocusEffectParameters : public Asset {
public:
    // Where the flight ends: that far before the character, at that height.
    float CharacterForwardOffset = 1.9f;
    float CharacterHeightOffset = 1.45f;
    // How much of the way is done.
    Curve DistancingCurve = Curve::Linear({{0, 0}, {0.2f, 0.08f}, {0.8f, 0.92f}, {1, 1}});
    // How much the camera has turned to the character.
    Curve CameraLocalAnglesCorrectingCurve = Curve::Linear({{0, 0}, {0.35f, 1}});
    // Seconds of the flight, by the metres of the way.
    Curve DurationCurve = Curve::Linear({{0, 0.35f}, {20, 0.7f}, {60, 1}});
    std::string SoundEvent;

    void VisitFields(FieldVisitor& visit) override;
};

// Flies the camera to a player and keeps the last picture as a frozen frame.
class PlayerFocusEffect : public Component {
public:
    // A routine for the caller to run. At the end the image is shown, with the picture on it.
    // ArgumentNullException when either is missing.
    Routine PlayEffect(Ref<Object> characterTransform, Ref<RawImage> screenshotBackground);
    // Hides the image again.
    void FinishFocusing();

    void OnCreate() override;
    void OnRemoved() override;

private:
    void TakePicture();

    Ref<PlayerFocusEffectParameters> parameters;
    // Holds the camera during the flight.
    Ref<Object> pivot;
    Ref<Camera> camera;
    Ref<RenderTarget> picture;
    Ref<RawImage> image;
    SoundEvent sound;
};

}  // namespace game
