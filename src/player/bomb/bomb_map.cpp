#include "player/bomb/bomb_map.h"

#include "engine/render/mesh_renderer.h"

namespace game {

REGISTER_CLASS(BombMap);

void BombMap::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(Displays));
    visit(FIELD(Indicator));
    visit(FIELD(IndicatorLighted));
}

void BombMap::DisableParts() {
    for (const Ref<MeshRenderer>& display : Displays) display->SetEnabled(false);
    IndicatorLighted->SetEnabled(false);
    Indicator->SetEnabled(false);
}

void BombMap::SetActivated() {
    DisableParts();
    if (!Displays.empty()) Displays.back()->SetEnabled(true);
    IndicatorLighted->SetEnabled(true);
}

void BombMap::SetLayer(int layer) {
    for (const Ref<MeshRenderer>& display : Displays) display->GetObject().SetLayer(layer);
    IndicatorLighted->GetObject().SetLayer(layer);
    Indicator->GetObject().SetLayer(layer);
}

}  // namespace game
