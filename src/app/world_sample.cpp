#include <cmath>

#include "core/world/transform_hierarchy_util.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_listener.h"

namespace game {
namespace {

// What the state machine of people calls their ways of moving, and the number of the rifle.
constexpr int walking = 2;
constexpr int standing = 3;
constexpr int rifleNumber = 44;

Ref<Object> Make(const char* path, const Ref<Object>& parent = nullptr) {
    return Assets::Load<Object>(path)->Clone(parent);
}

Ref<Animator> Animate(Object& person) {
    const Ref<Animator> animator = person.Add<Animator>();
    animator->SetRig(Assets::Load<Rig>("Characters/Rig"));
    animator->SetStateMachine(Assets::Load<StateMachine>("Characters/StateMachine"));
    animator->SetInteger("WeaponNO", rifleNumber);
    animator->SetTrigger("TakeWeapon");
    return animator;
}

void PlaySound(const char* path, Vector3 place) {
    SoundInstance sound(path);
    sound.SetPlace({place});
    sound.Start();
    sound.Release();
}

// A streak of light that flies off.
class Tracer : public Component {
public:
    Vector3 velocity;
    float left = 0;

    void OnFrame() override {
        GetObject().SetPosition(GetObject().Position() + velocity * Time::Delta());
        left -= velocity.Length() * Time::Delta();
        if (left <= 0) Object::Destroy(Ref<Object>(&GetObject()));
    }
};

// A rifle in somebody's hand. It flashes, kicks and sends off tracers, and raises dust where they end.
class Rifle : public Component {
public:
    static Ref<Rifle> Give(Object& person, int layer) {
        const Ref<Object> hand = person.FindDeep("BipBase R Hand");
        const Ref<Rifle> rifle = Make("Weapons/AKR/AKR_Model", hand)->Add<Rifle>();
        TransformHierarchyUtil::SetLayerRecursively(rifle->GetObject(), layer);
        rifle->muzzle = rifle->GetObject().FindDeep("MuzzlePoint");
        rifle->flash = Make("Effects/MuzzlePistol", rifle->muzzle)->Find<ParticleSystem>();
        TransformHierarchyUtil::SetLayerRecursively(rifle->flash->GetObject(), layer);
        rifle->light = Object::MakeWith<Light>("Light", rifle->muzzle);
        rifle->light->colour = {1, 0.75f, 0.4f, 1};
        rifle->light->range = 6;
        rifle->light->intensity = 0;
        return rifle;
    }

    void Fire(Vector3 from, Vector3 direction) {
        flash->Play();
        const bool isOwn = GetObject().Layer() == Layers::FirstPerson;
        PlaySound(isOwn ? "event:/Game/Weapons/AKR/FpsShot" : "event:/Game/Weapons/AKR/TpsShot",
                  muzzle->Position());
        light->intensity = 1.6f;
        const std::optional<RayHit> hit =
            Physics::CastRay(from, direction, 100, Layers::MaskOf(Layers::Bullet));
        const Vector3 end = hit ? hit->point : from + direction * 100;
        const Vector3 start = muzzle->Position();
        const Ref<Tracer> tracer = Make("Effects/Tracer")->Add<Tracer>();
        tracer->GetObject().SetPosition(start);
        tracer->GetObject().LookAt(end);
        tracer->GetObject().SetLocalScale({0.02f, 0.02f, 1.2f});
        tracer->velocity = (end - start).Normalized() * 130;
        tracer->left = Vector3::Distance(start, end) - 1;
        if (!hit) return;
        const std::string tag = hit->collider->GetObject().Tag();
        const std::string surface = tag.substr(tag.find('/') + 1);
        const std::string effect = "Effects/Impact" + surface;
        const Ref<Object> dust = Make(Assets::Exists(effect) ? effect.c_str() : "Effects/ImpactPlaster");
        dust->SetPosition(hit->point);
        dust->SetRotation(Quaternion::LookRotation(hit->normal));
        dust->Find<ParticleSystem>()->Play();
        dusts.push_back(dust);
        PlaySound("event:/Game/Impacts/Bullet", hit->point);
    }

    void OnFrame() override {
        light->intensity = std::max(light->intensity - Time::Delta() * 30, 0.0f);
        std::erase_if(dusts, [](const Ref<Object>& dust) {
            if (dust && dust->Find<ParticleSystem>()->IsPlaying()) return false;
            Object::Destroy(dust);
            return true;
        });
    }

private:
    Ref<Object> muzzle;
    Ref<ParticleSystem> flash;
    Ref<Light> light;
    std::vector<Ref<Object>> dusts;
};

// Somebody who walks along a way and stops now and then to shoot.
class Soldier : public Component {
public:
    static Ref<Soldier> Place(const char* character, std::vector<Vector3> way, float pause) {
        const Ref<Object> object = Make(character);
        object->SetPosition(way[0]);
        const Ref<CharacterMover> mover = object->Add<CharacterMover>();
        mover->SetHeight(1.8f);
        mover->SetCentre({0, 0.92f, 0});
        const Ref<Soldier> soldier = object->Add<Soldier>();
        soldier->mover = mover;
        soldier->animator = Animate(*object);
        soldier->rifle = Rifle::Give(*object, Layers::Default);
        soldier->way = std::move(way);
        soldier->pause = pause;
        return soldier;
    }

    void OnFrame() override {
        const float step = Time::Delta();
        const Vector3 here = GetObject().Position();
        Vector3 left = way[next] - here;
        left.y = 0;
        const bool stops = rest > 0;
        rest -= step;
        if (!stops && left.Length() < 0.3f) {
            next = (next + 1) % way.size();
            rest = pause;
        }
        const float goal = Quaternion::LookRotation(left.Normalized()).EulerAngles().y;
        const float yaw = GetObject().Angles().y;
        GetObject().SetAngles({0, yaw + DeltaAngle(yaw, goal) * Clamp01(6 * step), 0});
        const Vector3 velocity = stops ? Vector3::Zero : GetObject().Forward() * 3.4f;
        fall = mover->IsGrounded() ? 0 : fall + 9.81f * step;
        mover->Move((velocity - Vector3::Up * (fall + 1)) * step);

        pace += ((stops ? 0.0f : 1.0f) - pace) * Clamp01(8 * step);
        animator->SetInteger("StateNo", stops ? standing : walking);
        // In shares of a run, which is 5 metres a second.
        animator->SetFloat("Vertical", pace * 0.68f);
        // The walk itself says how far it is: a foot comes down in the middle and at the end of each of its
        // rounds.
        const float round = animator->GetFloat("IsRU");
        if (!stops && (round < lastRound || (lastRound < 0.5f && round >= 0.5f)))
            PlaySound("event:/Game/Player/TpsFootstep", here);
        lastRound = round;
        if (stops && rest < pause - 0.6f && (shot -= step) <= 0) {
            shot = 0.13f;
            animator->SetTrigger("Shoot");
            rifle->Fire(here + Vector3::Up * 1.45f, GetObject().Forward());
        }
    }

private:
    Ref<CharacterMover> mover;
    Ref<Animator> animator;
    Ref<Rifle> rifle;
    std::vector<Vector3> way;
    size_t next = 1;
    float pause = 0;
    float rest = 0;
    float fall = 0;
    float pace = 0;
    float lastRound = 0;
    float shot = 0;
};

// Lets a body fall from a place.
Ref<Object> DropBody(Vector3 place, float yaw, Vector3 push) {
    const Ref<Object> body = Make("Ragdoll/Ragdoll");
    body->SetPosition(place);
    body->SetAngles({0, yaw, 0});
    const Ref<SkinnedMeshRenderer> skin = Object::MakeWith<SkinnedMeshRenderer>("Skin", body);
    skin->SetSharedMesh(Assets::Load<Mesh>("Characters/Tr/Sand_Mesh"));
    skin->SetSharedMaterial(Assets::Load<Material>("Characters/Material"));
    skin->SetBones(Assets::Load<Rig>("Characters/Rig"), body);
    for (const Ref<RigidBody>& part : body->FindAllInChildren<RigidBody>()) part->SetVelocity(push);
    return body;
}

// Shows the town: first through somebody's eyes, then behind a soldier, then somebody falls down the steps.
class Director : public Component {
public:
    void OnStart() override {
        camera = Object::MakeWith<Camera>("Main Camera");
        camera->GetObject().SetTag("MainCamera");
        camera->SetLayerMask(~Layers::MaskOf(Layers::FirstPerson));
        camera->SetFieldOfView(62);
        camera->GetObject().Add<SoundListener>();
        weaponCamera = Object::MakeWith<Camera>("Weapon Camera", Ref<Object>(&camera->GetObject()));
        weaponCamera->SetLayerMask(Layers::MaskOf(Layers::FirstPerson));
        weaponCamera->SetFieldOfView(50);
        weaponCamera->SetNearPlane(0.01f);
        weaponCamera->SetFarPlane(10);
        weaponCamera->SetOrder(1);
        weaponCamera->SetBackground(CameraBackground::Picture);

        arms = Make("Arms/Ct/Ct");
        TransformHierarchyUtil::SetLayerRecursively(*arms, Layers::FirstPerson);
        animator = Animate(*arms);
        animator->SetFloat("ViewType", 0);
        rifle = Rifle::Give(*arms, Layers::FirstPerson);

        follow =
            Soldier::Place("Characters/Ct/Blue", {{0, 0, -13}, {0.5f, 0, 9}, {0, 0, 14}, {-1, 0, -6}}, 1.6f);
        Soldier::Place("Characters/Ct/Grey", {{7, 0, -1.6f}, {-7, 0, -0.6f}}, 1.2f);
        Soldier::Place("Characters/Tr/Sand", {{2.2f, 0, 6}, {-1.5f, 0, 10}, {1.5f, 0, 2.6f}}, 1.4f);
        Soldier::Place("Characters/Tr/Olive", {{21, 0, -9}, {20, 0, 1}, {21.5f, 0, -20}}, 1);
        Soldier::Place("Characters/Tr/Sand", {{-20, 0, -16}, {-20.5f, 0, 0}, {-12, 0, 5}}, 1);
    }

    void OnLateFrame() override {
        const float time = std::fmod(Time::Now(), 20.0f);
        const bool throughEyes = time < 8;
        weaponCamera->SetEnabled(throughEyes);
        if (throughEyes) {
            ShowFirstPerson(time);
        } else if (time < 14) {
            const Object& soldier = follow->GetObject();
            const Vector3 head = soldier.Position() + Vector3::Up * 1.6f;
            const Vector3 back = soldier.Rotation() * Vector3{0.7f, 0.25f, -2.6f};
            seen += (head + back - seen) * (time < 8.1f ? 1 : Clamp01(5 * Time::Delta()));
            camera->GetObject().SetPosition(seen);
            camera->GetObject().LookAt(head + soldier.Forward() * 6);
        } else {
            if (!body) body = DropBody({21.4f, 1.05f, 6.6f}, 180, {0.3f, 0.4f, -2.4f});
            camera->GetObject().SetPosition({17.6f, 1.9f, -0.2f});
            camera->GetObject().LookAt({21.4f, 0.6f, 3.6f});
        }
        if (time < 14 && body) Object::Destroy(std::exchange(body, nullptr));
    }

private:
    void ShowFirstPerson(float time) {
        Object& eyes = camera->GetObject();
        const float bob = std::sin(time * 9) * (time < 3 ? 1.0f : 0.0f);
        eyes.SetPosition(
            {-0.6f + 0.02f * bob, 1.66f + 0.015f * std::abs(bob), -15 + std::min(time, 3.0f) * 2});
        eyes.SetAngles({1 - kick, 4 + std::sin(time * 0.9f) * 5, 0});
        // The camera stands a little above and behind the chest.
        const Ref<Object> chest = arms->FindDeep("BipBase Spine2");
        chest->SetRotation(eyes.Rotation());
        chest->SetPosition(eyes.Position() - eyes.Rotation() * Vector3{-0.01f, 0.27f, -0.13f - kick * 0.01f});
        kick = std::max(kick - Time::Delta() * 9, 0.0f);
        if (time > 3.2f && std::fmod(time, 1.4f) < 0.7f && (shot -= Time::Delta()) <= 0) {
            shot = 0.1f;
            kick = std::min(kick + 0.9f, 3.0f);
            animator->SetTrigger("Shoot");
            rifle->Fire(eyes.Position(), eyes.Forward());
        }
    }

    Ref<Camera> camera;
    Ref<Camera> weaponCamera;
    Ref<Object> arms;
    Ref<Animator> animator;
    Ref<Rifle> rifle;
    Ref<Soldier> follow;
    Ref<Object> body;
    Vector3 seen;
    float kick = 0;
    float shot = 0;
};

void Show() {
    for (const char* bank : {"Ambience", "Game", "Weapons"}) Sound::LoadBank(bank);
    SoundInstance ambience("event:/Ambience/LevelSandstone");
    ambience.Start();
    ambience.Release();
    Make("Levels/Sandstone/Town");
    Object::MakeWith<Director>("Director");
}

const Sample sample{"world", "a town with soldiers, seen through a player's eyes and from outside", &Show};

}  // namespace
}  // namespace game
