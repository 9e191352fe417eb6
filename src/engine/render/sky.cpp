#include "engine/render/sky.h"

#include "engine/render/scene_list.h"

namespace game {

REGISTER_CLASS(Sky);

void Sky::OnEnabled() {
    SceneList::Get().sky = this;
}

void Sky::OnDisabled() {
    if (SceneList::Get().sky == this) SceneList::Get().sky = nullptr;
}

void Sky::VisitFields(FieldVisitor& visit) {
    visit(FIELD(sky));
    visit(FIELD(ground));
    visit(FIELD(haze));
    visit(FIELD(density));
}

}  // namespace game
