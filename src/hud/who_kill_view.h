#pragma once

#include "engine/maths/colour.h"
#include "ui/view.h"

namespace game {

class Image;
class PlayerView;
class RawImage;
class Text;
struct HitEventArgs;

// The death screen: who has killed the player of this client, with what, and what both had done to each
// other.
class WhoKillView : public View {
public:
    using View::Show;
    // Shows the kill, with the damage that the player took from the killer, and gave them.
    void Show(const HitEventArgs& kill, int takenDamage, int givenDamage);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<RawImage> _weaponPreview;
    Ref<Text> _weaponText;
    // A panel in the colour of the skin, or the default one.
    Ref<Image> _colorPanel;
    // The kills that the skin has counted; only seen when it is the killer's own.
    Ref<Object> _statTrackMarker;
    Ref<Text> _statTrackValue;
    Colour _defaultColor = Colour::White;
    Ref<PlayerView> _playerView;
    Ref<Text> _damageTakenText;
    Ref<Text> _damageGivenText;
};

// Holds the picture of the killer, which PlayerFocusEffect takes.
class ScreenshotView : public View {
public:
    const Ref<RawImage>& GetRawImage() const { return rawImage; }
    // RequiredComponentException without a RawImage on the same object.
    void OnCreate() override;

private:
    Ref<RawImage> rawImage;
};

}  // namespace game
