#include <cmath>
#include <optional>

#include "engine/base/options.h"
#include "engine/render/camera.h"
#include "modes/level_definition.h"
#include "player/hits/hits_message.h"
#include "player/movement/test_walker.h"
#include "player/occlusion/occlusion_control.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/ragdoll/ragdoll_spawn_info.h"
#include "room/room_player.h"

namespace game {
namespace {

// Somebody runs up the steps of the town, leaps, looks about, creeps and dies, over and over.
class Walk : public Component {
public:
    void OnStart() override {
        camera = Object::MakeWith<Camera>("Main Camera");
        camera->SetFieldOfView(40);
        OcclusionControl::Instance()->Init(camera);
        const Ref<LevelDefinition> level = Assets::Load<LevelDefinition>("Levels/Sandstone");
        RagdollManager::Instance()->Init(level->CtCharacters(), level->TrCharacters(), 1, {});
        walker.emplace(start, "Characters/Ct/Blue");
        walker->mecanim->SwitchWeapon(44);
    }

    void OnFrame() override {
        const float time = std::fmod(Time::Now(), 12.0f);
        Object& root = walker->movement->MovementDirector();
        if (time < lastTime) Revive();
        if (time > 9 && lastTime <= 9) Die();
        lastTime = time;
        MovementInputs inputs;
        if (time < 9) {
            inputs.vertical = time < 2.2f || (time > 5 && time < 7) ? 1 : time > 7 && time < 8 ? -1 : 0;
            inputs.horizontal = time > 7.5f && time < 8.5f ? 1 : 0;
            inputs.jump = time > 1.6f && time < 1.62f;
            inputs.crouch = time > 4.5f && time < 6.5f;
            root.SetAngles({0, time > 3 && time < 4.5f ? 110.0f : 0, 0});
            walker->Command(inputs, Time::Delta());
        }
    }

    void OnLateFrame() override {
        if (lastTime < 9) walker->mecanim->OnLateUpdate();
        const Vector3 at = walker->Place() + Vector3::Up;
        camera->GetObject().SetPosition(at + Vector3{-3.2f, 0.9f, -2.4f});
        camera->GetObject().LookAt(at);
    }

private:
    void Die() {
        Object& body = walker->movement->CharacterTransform();
        HitsMessage hits;
        hits.direction = {-1, 0, 0.3f};
        hits.hits.resize(1);
        hits.hits[0].Bone = BoneId::Spine2;
        hits.hits[0].Impulse = 120;
        RagdollManager::Instance()->Simulate(
            {1, "Ct_Blue", body.Find<BipedMap>(), walker->movement->Velocity()}, hits, {});
        // Nothing to fall against.
        walker->movement->CharacterMover()->SetEnabled(false);
        body.SetActive(false);
    }
    void Revive() {
        walker->movement->CharacterTransform().SetActive(true);
        walker->movement->CharacterMover()->SetEnabled(true);
        walker->movement->MovementDirector().SetPosition(start);
        walker->movement->OnInitialize(Team::Ct);
        walker->mecanim->SwitchWeapon(44);
    }

    static constexpr Vector3 start{21.5f, 0.1f, -3};
    Ref<Camera> camera;
    std::optional<TestWalker> walker;
    float lastTime = 0;
};

const Sample sample{"moves", "somebody runs, leaps, creeps and dies", [] {
                        Assets::Load<Object>("Levels/Sandstone/Town")->Clone();
                        Object::MakeWith<Walk>("Walk");
                    }};

}  // namespace
}  // namespace game
