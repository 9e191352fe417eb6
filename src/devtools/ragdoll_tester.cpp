/*
 * Compares two ragdolls under one repeated blow. RagdollTester sends the blow to the game's
 * ragdoll and resets the one for trials; Blows builds the figures and camera, hits the trial
 * ragdoll itself and repeats the round in a routine. An animated model stands in for the game's
 * ragdoll between blows and lends it the pose in which it starts to fall.
 */
#include "devtools/ragdoll_tester.h"

#include "devtools/test_ragdoll_controller.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/render/camera.h"
#include "player/biped_map.h"
#include "player/hits/hits_message.h"
#include "player/occlusion/occlusion_control.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_parameters.h"

namespace game {

REGISTER_CLASS(RagdollTester);

void RagdollTester::Hit() {
    if (!RagdollControl) return;
    HitsMessage report;
    // Only the direction comes from this object; the strength is TargetImpulse, carried by the
    // single hit.
    report.direction = HitDirector->Forward();
    report.hits = {{.Impulse = TargetImpulse, .Bone = TargetBone}};
    RagdollControl->Simulate(*BipedMap, {}, report, false);
}

void RagdollTester::ResetRagdoll() {
    // Touches the ragdoll for trials alone. The game's one is put away by OnReturnToPool, which
    // the routine calls separately.
    RagdollController->ResetPosition();
}

void RagdollTester::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(TargetBone));
    visit(FIELD(TargetImpulse));
    visit(FIELD(HitDirector));
    visit(FIELD(RagdollController));
    visit(FIELD(BipedMap));
    visit(FIELD(RagdollControl));
}

namespace {

Ref<Object> Stand(const Ref<Object>& body, float x) {
    // Five metres in front of the camera at z = -1, and turned by 180 degrees to face it.
    body->SetPosition({x, 0, 4});
    body->SetAngles({0, 180, 0});
    const Ref<Animator> animator = body->Add<Animator>();
    animator->SetRig(Assets::Load<Rig>("Characters/Rig"));
    animator->SetStateMachine(Assets::Load<StateMachine>("Characters/StateMachine"));
    // The weapon's number is set before the trigger, so that the transition already finds it.
    animator->SetInteger("WeaponNO", int(WeaponId::AKR));
    animator->SetTrigger("TakeWeapon");
    return body;
}

Ref<Object> MakeCharacter() {
    // A clone for each caller, so that several figures can be changed without touching the loaded
    // asset.
    return Assets::Load<Object>("Characters/Ct/Blue")->Clone();
}

// Makes a ragdoll that lies at the origin.
Ref<RagdollController> MakeRagdoll() {
    const Ref<RagdollController> ragdoll = MakeCharacter()->Add<RagdollController>();
    // AutoReturn is off because the routine decides when a round is over.
    ragdoll->PreInitialize(Assets::Load<Object>("Ragdoll/Ragdoll")->Find<BipedMap>(),
                           Assets::Load<RagdollParameters>("Ragdoll/RagdollParameters"),
                           {.AutoReturn = false});
    return ragdoll;
}

// Gives the same blow over and over: on the left to the ragdoll for trials, on the right to that of the game.
class Blows : public Component {
public:
    void OnStart() override {
        const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
        camera->GetObject().SetPosition({0, 1.6f, -1});
        camera->GetObject().LookAt({0, 0.8f, 4});
        OcclusionControl::Instance()->Init(camera);

        tester = GetObject().Add<RagdollTester>();
        tester->TargetImpulse = 120;
        tester->HitDirector = &GetObject();
        const Ref<Object> trial = Stand(&MakeRagdoll()->GetObject(), -1);
        tester->RagdollController = trial->Add<TestRagdollController>();
        // The impulse of 120 is handed out in shares of 24 instead of all at once.
        tester->RagdollController->ImpulseAssignmentUpdates = 5;
        model = Stand(MakeCharacter(), 1);
        tester->BipedMap = model->Find<BipedMap>();
        tester->RagdollControl = MakeRagdoll();
        // Puts the game's ragdoll away until the first blow, in the state in which each later
        // round begins.
        tester->RagdollControl->OnReturnToPool();
        StartRoutine(Show());
    }

private:
    Routine Show() {
        for (;;) {
            co_yield Wait::Seconds(1);
            // Comes before the model is hidden, since the ragdoll takes its pose from the model's
            // rig.
            tester->Hit();
            model->SetActive(false);
            // A running animator would go on posing the bones and work against the physics.
            tester->RagdollController->Find<Animator>()->SetEnabled(false);
            // The same direction and strength as in RagdollTester::Hit, because HitDirector is
            // this very object.
            tester->RagdollController->Hit(GetObject().Forward() * tester->TargetImpulse, tester->TargetBone);
            co_yield Wait::Seconds(3);
            tester->ResetRagdoll();
            tester->RagdollControl->OnReturnToPool();
            model->SetActive(true);
        }
    }

    Ref<RagdollTester> tester;
    Ref<Object> model;
};

const Sample sample{"blows", "two ragdolls take the same blow: one for trials, and that of the game", [] {
                        Assets::Load<Object>("Levels/Sandstone/Town")->Clone();
                        Object::MakeWith<Blows>("Blows");
                    }};

}  // namespace
}  // namespace game
