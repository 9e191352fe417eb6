#include "hud/touch/touch_debug.h"

#include "engine/text/format_text.h"
#include "hud/touch/interactable_zone.h"

namespace game {

REGISTER_CLASS(TouchDebug);

void TouchDebug::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_debugPrefab));
}

void TouchDebug::OnCreate() {
    debugViews = std::make_unique<ViewPool<TextView>>(_debugPrefab, 6);
}

void TouchDebug::AddInfo(const InteractableZone& zone) {
    const Ref<TextView> label = debugViews->Get();
    label->SetText(FormatText("FingerId: {0}, Zone {1}", zone.activeTouchDataId, zone.GetObject().Name()));
    const Vector2 finger = zone.GetTouchData()->position;
    label->GetObject().SetPosition({finger.x, finger.y, 0});
}

void TouchDebug::Clear() {
    debugViews->HideAll();
}

}  // namespace game
