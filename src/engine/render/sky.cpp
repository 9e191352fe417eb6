#include "engine/render/sky.h"

#include "engine/graphics/texture.h"
#include "engine/render/scene_list.h"

namespace game {

REGISTER_CLASS(Sky);

void Sky::OnEnabled() {
    SceneList::Get().skies.push_back(this);
    if (clouds) clouds->SetRepeating(true);
}

void Sky::OnDisabled() {
    std::erase(SceneList::Get().skies, this);
}

void Sky::VisitFields(FieldVisitor& visit) {
    visit(FIELD(sky));
    visit(FIELD(ground));
    visit(FIELD(haze));
    visit(FIELD(density));
    visit(FIELD(hillColour));
    visit(FIELD(hills));
    visit(FIELD(sea));
    visit(FIELD(clouds));
}

}  // namespace game
