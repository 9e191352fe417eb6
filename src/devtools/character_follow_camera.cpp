#include "devtools/character_follow_camera.h"

namespace game {

REGISTER_CLASS(CharacterFollowCamera);

void CharacterFollowCamera::OnFrame() {
    if (!targetObject) return;
    Object& camera = GetObject();
    camera.SetAngles({0, angleY, 0});
    const Vector3 target = targetObject->Position();
    camera.SetPosition(target + camera.Forward() * relativeDistance + camera.Up() * relativeHeight);
    camera.LookAt(target + Vector3::Up);
}

void CharacterFollowCamera::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(targetObject));
    visit(FIELD(relativeHeight));
    visit(FIELD(relativeDistance));
    visit(FIELD(angleY));
}

}  // namespace game
