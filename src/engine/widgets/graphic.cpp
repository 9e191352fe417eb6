/*
 * Keeps a graphic's colour and tint, and tells the canvas list when its picture is out of date.
 * Changes of look go through MarkChanged; enabling, disabling and moving ask for a new structure
 * instead, as they can alter what is seen and in which order. A fade begun in CrossFadeColour is
 * handed to the list, and AdvanceFade carries it on until it returns false.
 */
#include "engine/widgets/graphic.h"

#include "engine/graphics/quads.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas_list.h"

namespace game {

REGISTER_CLASS(Graphic);

Graphic::Graphic() = default;
Graphic::~Graphic() = default;

void Graphic::SetColour(const Colour& value) {
    if (colour == value) return;
    colour = value;
    MarkChanged();
}

void Graphic::CrossFadeColour(const Colour& target, float seconds, bool ignoreTimeScale, bool useAlpha) {
    // Without useAlpha the tint keeps the alpha it has at this moment, even in the middle of a
    // fade.
    const Colour to = useAlpha ? target : target.WithAlpha(tint.a);
    if (seconds <= 0 || !IsRunning()) {
        fade = nullptr;
        if (tint == to) return;
        tint = to;
        MarkChanged();
        return;
    }
    // Starts from the present tint, so a fade that replaces another goes on without a jump.
    fade = std::make_unique<Fade>(Fade{tint, to, seconds, 0, ignoreTimeScale});
    CanvasList::Get().StartFade(*this);
}

bool Graphic::AdvanceFade() {
    if (!fade) return false;
    fade->elapsed += fade->ignoreTimeScale ? Time::UnscaledDelta() : Time::Delta();
    // A hidden one has arrived when it is seen again.
    const float share = IsRunning() ? fade->elapsed / fade->seconds : 1;
    tint = Colour::Lerp(fade->from, fade->to, share);
    if (share >= 1) fade = nullptr;
    MarkChanged();
    return fade != nullptr;
}

void Graphic::VisitFields(FieldVisitor& visit) {
    visit(FIELD(colour));
    visit(FIELD(pointerTarget));
}

void Graphic::OnEnabled() {
    changed = true;
    CanvasList::Get().ChangeStructure();
}

void Graphic::OnDisabled() {
    CanvasList::Get().ChangeStructure();
}

void Graphic::OnMoved() {
    changed = true;
    // The graphic's place among the others may be what has changed.
    if (IsRunning()) CanvasList::Get().ChangeStructure();
}

void Graphic::OnValidate() {
    MarkChanged();
}

void Graphic::MarkChanged() {
    // Further changes before the next painting need no second notice. A hidden graphic just keeps
    // the flag, and OnEnabled reports it.
    if (changed) return;
    changed = true;
    if (IsRunning()) CanvasList::Get().ChangePicture();
}

void SetGraphicsAlpha(const Object& object, float alpha) {
    for (const Ref<Graphic>& graphic : object.FindAllInChildren<Graphic>()) {
        graphic->SetColour(graphic->GetColour().WithAlpha(alpha));
    }
}

}  // namespace game
