/*
 * A sample scene that plays a death in an endless loop, seen through the kill camera. Setup loads
 * the level's characters, the camera and two standing bodies, then starts a routine. Each round
 * drops the victim as a ragdoll, plays the die effect and then the focus on the killer, and puts
 * everything back for the next one.
 */
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/sound/sound.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "modes/level_definition.h"
#include "player/camera/kill_camera.h"
#include "player/hits/hits_message.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/ragdoll/ragdoll_spawn_info.h"
#include "room/room_player.h"
#include "weapons/weapon_id.h"

namespace game {
namespace {

// Clones a character and gives it what it needs to stand with a weapon: the rig and state machine
// come first, then the weapon number, then the trigger that makes use of it.
Ref<Object> Stand(const char* character, Vector3 place, float yaw) {
    const Ref<Object> body = Assets::Load<Object>(character)->Clone();
    body->SetPosition(place);
    body->SetAngles({0, yaw, 0});
    const Ref<Animator> animator = body->Add<Animator>();
    animator->SetRig(Assets::Load<Rig>("Characters/Rig"));
    animator->SetStateMachine(Assets::Load<StateMachine>("Characters/StateMachine"));
    animator->SetInteger("WeaponNO", int(WeaponId::AKR));
    animator->SetTrigger("TakeWeapon");
    return body;
}

// What a player sees of their death, over and over.
class Death : public Component {
public:
    void OnStart() override {
        const Ref<LevelDefinition> level = Assets::Load<LevelDefinition>("Levels/Sandstone");
        Sound::LoadBank("Game");
        const Ref<Object> camera = Assets::Load<Object>("Camera/MainCamera")->Clone();
        killCamera = camera->Add<KillCamera>();
        // The manager gets its characters before the routine asks it for a ragdoll.
        RagdollManager::Instance()->Init(level->CtCharacters(), level->TrCharacters(), 1, {});
        image = Object::MakeWith<RawImage>("Picture", &Object::MakeWith<Canvas>("Canvas")->GetObject());
        // Anchors in opposite corners and no extra size stretch the picture over the whole canvas.
        RectPlacement::Of(*image).SetAnchors({0, 0}, {1, 1});
        RectPlacement::Of(*image).SetSizeDelta({0, 0});
        image->GetObject().SetActive(false);
        victim = Stand("Characters/Ct/Blue", {0, 0, 0}, 0);
        // Fourteen metres ahead and turned by 180 degrees, so the two face each other.
        killer = Stand("Characters/Tr/Sand", {1, 0, 14}, 180);
        // Last, because the routine uses the camera, both bodies and the image set above.
        StartRoutine(Show());
    }

private:
    Routine Show() {
        for (;;) {
            Object& camera = killCamera->GetObject();
            // The same camera serves every round, so its parent, place and turn are set anew.
            camera.SetParent(nullptr);
            camera.SetPosition({0, 1.6f, 0});
            camera.SetRotation({});
            // Nobody falls unseen.
            co_yield nullptr;
            HitsMessage hits;
            // Points from the killer at z = 14 towards the victim at 0, so the body is pushed
            // backwards.
            hits.direction = {0, 0, -1};
            hits.hits.resize(1);
            hits.hits[0].Bone = BoneId::Spine2;
            hits.hits[0].Impulse = 120;
            // The victim's bones are handed over while the body is still active; it is hidden
            // afterwards, so that it doesn't stand beside its own ragdoll. The 1 is the key by
            // which the ragdoll is fetched below.
            RagdollManager::Instance()->Simulate({1, "Ct_Blue", victim->Find<BipedMap>(), {}}, hits, {});
            victim->SetActive(false);
            const Ref<RagdollController> ragdoll = RagdollManager::Instance()->GetPlayerRagdoll(1);
            // Looks at the ragdoll's bones, not the victim's, whose object is inactive by now.
            co_yield killCamera->PlayerDieEffect()->PlayEffect(ragdoll->BipedMap(), killer);
            co_yield killCamera->PlayerFocusEffect()->PlayEffect(killer, image);
            co_yield Wait::Seconds(1.5f);
            // Ends the focus before the loop takes the camera back to its start.
            killCamera->PlayerFocusEffect()->FinishFocusing();
            victim->SetActive(true);
        }
    }

    Ref<KillCamera> killCamera;
    Ref<Object> victim;
    Ref<Object> killer;
    Ref<RawImage> image;
};

const Sample sample{"killed", "what a player sees of their own death", [] {
                        Assets::Load<Object>("Levels/Sandstone/Town")->Clone();
                        Object::MakeWith<Death>("Death");
                    }};

}  // namespace
}  // namespace game
