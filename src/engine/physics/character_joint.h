#pragma once

#include <memory>

#include "engine/objects/component.h"

namespace game {

class RigidBody;
struct JointState;

// A limit of a joint's turning, in degrees; bounciness 0 to 1.
struct JointLimit {
    float _angle = 0;
    float _bounciness = 0;
    void VisitFields(FieldVisitor& visit);
};

// Pulls back inside a limit; a spring of 0 makes the limit hard.
struct JointSpring {
    float _spring = 0;
    float _damper = 0;
    void VisitFields(FieldVisitor& visit);
};

struct CharacterJointSettings {
    // Where the bodies are joined, in the space of the joint's object; and in that of the connected one,
    // which is worked out when _autoConnectedAnchor is set.
    Vector3 _anchor;
    Vector3 _connectedAnchor;
    bool _autoConnectedAnchor = true;

    // The axis about which the joint twists, within low and high, and the swing axis. It swings about that
    // one (1) and the one across both (2).
    Vector3 _axis{1, 0, 0};
    Vector3 _swingAxis{0, 1, 0};
    JointLimit _lowTwistLimit{-20};
    JointLimit _highTwistLimit{70};
    JointLimit _swing1Limit{40};
    JointLimit _swing2Limit{40};
    JointSpring _twistSpring;
    JointSpring _swingSpring;

    // With projection, bodies that are further apart than the distance, in metres, are put back. The angle is
    // only kept.
    bool _projection = false;
    float _projectionDistance = 0.1f;
    float _projectionAngle = 180;

    // 0 or infinite: never breaks.
    float _breakForce = 0;
    float _breakTorque = 0;
    // Whether the two bodies collide with each other.
    bool _collision = false;
    // Only kept: the joint works without it.
    bool _preprocessing = true;

    void VisitFields(FieldVisitor& visit);
};

// A joint of a ragdoll, like a shoulder or a hip: holds the rigid body of its object to another one.
class CharacterJoint : public Component {
public:
    CharacterJoint();
    ~CharacterJoint() override;

    const CharacterJointSettings& Settings() const { return _settings; }
    void SetSettings(const CharacterJointSettings& value);
    const Ref<RigidBody>& ConnectedBody() const { return _connectedBody; }
    // The pose of the two at this moment becomes the joint's zero: all limits count from it.
    void Connect(const Ref<RigidBody>& body);

    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    friend class Simulation;

    CharacterJointSettings _settings;
    Ref<RigidBody> _connectedBody;
    const std::unique_ptr<JointState> state;
};

}  // namespace game
