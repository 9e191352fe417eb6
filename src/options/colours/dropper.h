#pragma once

#include "engine/widgets/button.h"
#include "options/colours/color_palette.h"

namespace game::Solvanta {

// The eyedropper: takes a colour from anywhere on the screen. Meanwhile a button covers all of it, and the
// palette shows what is around the pointer.
class Dropper : public Component {
public:
    // Begins to pick. A click ends it with the colour there, the back key without one.
    void PickColors(Action<Colour> onColorPicked, Action<> onCancelled);
    // Ends picking without a call of either.
    void StopPicking();

    // The colour below the pointer, in a picture of the screen. The pointer may stand beside it: then the
    // colour is that of the nearest pixel, and what lies outside is black.
    static Colour SamplePointerColor(const Texture& screen, Vector2 pointer);
    static constexpr int BlockWidth = ColorPalette::BlockSide;
    static constexpr int BlockHeight = ColorPalette::BlockSide;
    // The pixels around the pointer, whose own one is in column 8 and row 8.
    static ColorPalette::PixelBlock ReadBlock(const Texture& screen, Vector2 pointer);

    void OnDisabled() override { StopPicking(); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Routine SampleScreen();
    void OnBlockerClicked();
    void OnBack();

    Ref<ColorPalette> palette;
    // The button over the screen, which is off by itself.
    Ref<Button> blockerPrefab;

    Ref<Button> blocker;
    RoutineHandle pickRoutine;
    Colour pickedColor;
    Action<Colour> onColorPicked;
    Action<> onCancelled;
};

}  // namespace game::Solvanta
