#include "engine/render/light.h"

#include <algorithm>

#include "engine/render/scene_list.h"

namespace game {

REGISTER_CLASS(Light);

void Light::OnEnabled() {
    SceneList::Get().lights.push_back(this);
}

void Light::OnDisabled() {
    std::erase(SceneList::Get().lights, this);
}

void Light::VisitFields(FieldVisitor& visit) {
    visit(FIELD(colour));
    visit(FIELD(intensity));
    visit(FIELD(range));
    visit(FIELD(kind));
    visit(FIELD(layerMask));
}

}  // namespace game
