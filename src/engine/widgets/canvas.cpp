#include "engine/widgets/canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/screen.h"
#include "engine/widgets/canvas_list.h"
#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(Canvas);
REGISTER_CLASS(CanvasGroup);
REGISTER_CLASS(Mask);

namespace {

constexpr float referenceWidth = 1920;
constexpr float referenceHeight = 1080;

}  // namespace

Ref<Canvas> Canvas::Of(const Object& object) {
    return object.FindInParents<Canvas>();
}

void Canvas::SetOrder(int value) {
    if (order == value) return;
    order = value;
    if (!IsRunning()) return;
    CanvasList::Get().Remove(*this);
    CanvasList::Get().Add(*this);
}

void Canvas::SetMatchHeight(float value) {
    matchHeight = value;
    FitScreen();
}

float Canvas::UnitsToPixels() const {
    const float byWidth = std::log2(float(Screen::Width()) / referenceWidth);
    const float byHeight = std::log2(float(Screen::Height()) / referenceHeight);
    return std::exp2(Lerp(byWidth, std::min(byWidth, byHeight), matchHeight));
}

Ref<Graphic> Canvas::HitTest(Vector2 pixels) {
    CanvasList& list = CanvasList::Get();
    const std::vector<CanvasList::Entry>& entries = list.Entries();
    for (size_t i = entries.size(); i-- > 0;) {
        const CanvasList::Entry& entry = entries[i];
        if (!entry.takesPointer || !entry.graphic->IsPointerTarget()) continue;
        if (!entry.graphic->Placement().ContainsScreenPoint(pixels) ||
            !list.IsInsideMasks(entry.mask, pixels))
            continue;
        return Ref<Graphic>(entry.graphic);
    }
    return nullptr;
}

bool Canvas::IsRoot() const {
    const Ref<Object> parent = GetObject().Parent();
    return !parent || !parent->FindInParents<Canvas>();
}

void Canvas::FitScreen() {
    if (IsRoot()) {
        Placement().PlaceOnScreen(Screen::Size(), UnitsToPixels());
    } else {
        Placement().PlaceInParent();
    }
}

void Canvas::VisitFields(FieldVisitor& visit) {
    visit(FIELD(order));
    visit(FIELD(matchHeight));
}

void Canvas::OnAdded() {
    FitScreen();
}
void Canvas::OnParentChanged() {
    FitScreen();
    CanvasList::Get().ChangeCanvases();
}
void Canvas::OnEnabled() {
    FitScreen();
    CanvasList::Get().Add(*this);
}
void Canvas::OnDisabled() {
    CanvasList::Get().Remove(*this);
}
void Canvas::OnValidate() {
    FitScreen();
    CanvasList::Get().ChangeCanvases();
}

void CanvasGroup::SetAlpha(float value) {
    if (alpha == value) return;
    alpha = value;
    OnValidate();
}

bool CanvasGroup::IsVisible() const {
    return !Approximately(alpha, 0);
}

void CanvasGroup::SetBlocksPointer(bool value) {
    if (blocksPointer == value) return;
    blocksPointer = value;
    OnValidate();
}

void CanvasGroup::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    OnValidate();
    Control::UpdateBelow(GetObject());
}

void CanvasGroup::SetIgnoresParentGroups(bool value) {
    if (ignoreParentGroups == value) return;
    ignoreParentGroups = value;
    OnValidate();
    Control::UpdateBelow(GetObject());
}

void CanvasGroup::VisitFields(FieldVisitor& visit) {
    visit(FIELD(alpha));
    visit(FIELD(blocksPointer));
    visit(FIELD(interactable));
    visit(FIELD(ignoreParentGroups));
}

void CanvasGroup::OnEnabled() {
    OnValidate();
}
void CanvasGroup::OnDisabled() {
    OnValidate();
}
void CanvasGroup::OnValidate() {
    CanvasList::Get().ChangeStructure();
}

void Mask::SetCornerRadius(float value) {
    cornerRadius = value;
    OnValidate();
}

void Mask::VisitFields(FieldVisitor& visit) {
    visit(FIELD(cornerRadius));
}
void Mask::OnEnabled() {
    CanvasList::Get().ChangeStructure();
}
void Mask::OnDisabled() {
    CanvasList::Get().ChangeStructure();
}
void Mask::OnMoved() {
    CanvasList::Get().ChangeStructure();
}
void Mask::OnValidate() {
    CanvasList::Get().ChangeStructure();
}

}  // namespace game
