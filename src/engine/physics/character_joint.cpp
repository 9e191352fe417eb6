#include "engine/physics/character_joint.h"

#include "engine/physics/body_state.h"
#include "engine/physics/physics_world.h"
#include "engine/physics/rigid_body.h"

namespace game {

REGISTER_CLASS(CharacterJoint);

void JointLimit::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_angle));
    visit(FIELD(_bounciness));
}

void JointSpring::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_spring));
    visit(FIELD(_damper));
}

void CharacterJointSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_anchor));
    visit(FIELD(_connectedAnchor));
    visit(FIELD(_autoConnectedAnchor));
    visit(FIELD(_axis));
    visit(FIELD(_swingAxis));
    visit(FIELD(_lowTwistLimit));
    visit(FIELD(_highTwistLimit));
    visit(FIELD(_swing1Limit));
    visit(FIELD(_swing2Limit));
    visit(FIELD(_twistSpring));
    visit(FIELD(_swingSpring));
    visit(FIELD(_projection));
    visit(FIELD(_projectionDistance));
    visit(FIELD(_projectionAngle));
    visit(FIELD(_breakForce));
    visit(FIELD(_breakTorque));
    visit(FIELD(_collision));
    visit(FIELD(_preprocessing));
}

CharacterJoint::CharacterJoint() : state(std::make_unique<JointState>()) {}
CharacterJoint::~CharacterJoint() = default;

void CharacterJoint::SetSettings(const CharacterJointSettings& value) {
    _settings = value;
    if (state->connected) Connect(_connectedBody);
}

void CharacterJoint::Connect(const Ref<RigidBody>& body) {
    _connectedBody = body;
    state->changed = true;
    state->connected = bool(body);
    if (!body) return;
    const Object& other = body->GetObject();
    state->turn = (other.Rotation().Inverse() * GetObject().Rotation()).Normalized();
    state->anchor = _settings._autoConnectedAnchor
                        ? other.PointToLocal(GetObject().PointToWorld(_settings._anchor))
                        : _settings._connectedAnchor;
}

void CharacterJoint::OnEnabled() {
    if (!state->connected) Connect(_connectedBody);
    PhysicsWorld::Get().simulation.Add(*this);
}

void CharacterJoint::OnDisabled() {
    PhysicsWorld::Get().simulation.Remove(*this);
}

void CharacterJoint::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_settings));
    visit(FIELD(_connectedBody));
}

}  // namespace game
