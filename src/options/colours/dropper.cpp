#include "options/colours/dropper.h"

#include "engine/graphics/screen.h"
#include "engine/widgets/back_handler.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"

namespace game::Solvanta {

REGISTER_CLASS(Dropper);

namespace {

// Takes the back key from the screen that its graphic covers.
class BackArea : public Component, public BackHandler {
public:
    Action<> Handler;
    void OnBack() override { Handler(); }
};

}  // namespace

// A finger counts more than a mouse that may not be there.
static Vector2 PointerPosition() {
    const std::vector<Touch>& touches = Input::Touches();
    return touches.empty() ? Input::MousePosition() : touches.front().position;
}

Colour Dropper::SamplePointerColor(const Texture& screen, Vector2 pointer) {
    return screen.Pixel(int(Clamp(pointer.x, 0, float(screen.Width() - 1))),
                        int(Clamp(pointer.y, 0, float(screen.Height() - 1))));
}

ColorPalette::PixelBlock Dropper::ReadBlock(const Texture& screen, Vector2 pointer) {
    const int left = int(Clamp(pointer.x, 0, float(screen.Width()))) - BlockWidth / 2;
    const int bottom = int(Clamp(pointer.y, 0, float(screen.Height()))) - BlockHeight / 2;
    ColorPalette::PixelBlock block;
    for (int i = 0; i < int(block.size()); ++i) {
        const int x = left + i % BlockWidth, y = bottom + i / BlockWidth;
        const bool isOnScreen = x >= 0 && y >= 0 && x < screen.Width() && y < screen.Height();
        block[size_t(i)] = isOnScreen ? screen.Pixel(x, y) : Colour::Black;
    }
    return block;
}

void Dropper::PickColors(Action<Colour> colorPicked, Action<> cancelled) {
    StopPicking();
    onColorPicked = std::move(colorPicked);
    onCancelled = std::move(cancelled);
    palette->ShowDropperMarker(true);
    const Ref<Object> canvas(&Canvas::Of(GetObject())->GetObject());
    blocker = blockerPrefab->GetObject().Clone(canvas)->Find<Button>();
    blocker->Clicked.Add(this, &Dropper::OnBlockerClicked);
    blocker->GetObject().Add<BackArea>()->Handler = {this, &Dropper::OnBack};
    blocker->GetObject().SetActive(true);
    pickRoutine = StartRoutine(SampleScreen());
}

void Dropper::StopPicking() {
    if (!pickRoutine) return;
    palette->ShowDropperMarker(false);
    StopRoutine(pickRoutine);
    pickRoutine = nullptr;
    // The canvas may be going, too.
    if (blocker) Object::Destroy(Ref<Object>(&blocker->GetObject()));
    blocker = nullptr;
}

Routine Dropper::SampleScreen() {
    while (true) {
        co_yield Wait::EndOfFrame();
        // The picture always has the screen's size of this moment.
        const Ref<Texture> screen = Screen::Capture();
        pickedColor = SamplePointerColor(*screen, PointerPosition());
        palette->ShowEnlargedPixels(ReadBlock(*screen, PointerPosition()));
    }
}

void Dropper::OnBack() {
    StopPicking();
    onCancelled();
}

void Dropper::OnBlockerClicked() {
    StopPicking();
    onColorPicked(pickedColor);
}

void Dropper::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(palette));
    visit(FIELD(blockerPrefab));
}

}  // namespace game::Solvanta
