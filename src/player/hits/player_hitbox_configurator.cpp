#include "player/hits/player_hitbox_configurator.h"

#include "core/log/tagged_logger.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/capsule_collider.h"
#include "player/biped_map.h"

namespace game {

REGISTER_CLASS(PlayerHitboxConfigurator);

namespace {

constexpr BoneId SavedBones[] = {
    BoneId::Head,          BoneId::Hip,           BoneId::LeftCalf,     BoneId::LeftThigh,   BoneId::LeftFoot,
    BoneId::RightCalf,     BoneId::RightThigh,    BoneId::RightFoot,    BoneId::Spine1,      BoneId::Spine2,
    BoneId::Neck,          BoneId::LeftShoulder,  BoneId::LeftUpperarm, BoneId::LeftForearm, BoneId::LeftHand,
    BoneId::RightShoulder, BoneId::RightUpperarm, BoneId::RightForearm, BoneId::RightHand,
};

void Read(const CapsuleCollider& capsule, HitboxConfig& config) {
    config.center = capsule.Centre();
    config.direction = capsule.Direction();
    config.radius = capsule.Radius();
    config.height = capsule.Height();
}

void Write(const HitboxConfig& config, CapsuleCollider& capsule) {
    capsule.SetCentre(config.center);
    capsule.SetDirection(config.direction);
    capsule.SetRadius(config.radius);
    capsule.SetHeight(config.height);
}

}  // namespace

void PlayerHitboxConfigurator::ApplyHitboxConfig(Object& target, const HitboxConfig& config, int layer) {
    for (const Ref<Collider>& old : target.FindAll<Collider>()) Object::DestroyNow(old);
    target.SetLayer(layer);
    Ref<Collider> collider;
    if (config.hitboxType == HitboxShape::Box) {
        const Ref<BoxCollider> box = target.Add<BoxCollider>();
        box->SetCentre(config.center);
        box->SetSize(config.size);
        collider = box;
    } else if (config.hitboxType == HitboxShape::Capsule) {
        const Ref<CapsuleCollider> capsule = target.Add<CapsuleCollider>();
        Write(config, *capsule);
        collider = capsule;
    } else {
        LoggerOf<PlayerHitboxConfigurator>().Error("Unsupported hitbox of " + ToText(config.bone), target);
        return;
    }
    collider->SetEnabled(false);
    collider->SetTrigger(true);
}

void PlayerHitboxConfigurator::SaveConfig() {
    bipedMap = Find<BipedMap>();
    hitboxConfigs->hitboxes.clear();
    for (const BoneId bone : SavedBones) {
        const Ref<Object>& object = bipedMap->GetBone(bone);
        const Ref<Collider> collider = object ? object->Find<Collider>() : nullptr;
        if (!collider) {
            LoggerOf<PlayerHitboxConfigurator>().Error("No Collider Attached To " + ToText(bone));
            continue;
        }
        HitboxConfig config;
        config.bone = bone;
        if (auto* box = dynamic_cast<BoxCollider*>(collider.Get())) {
            config.center = box->Centre();
            config.size = box->Size();
        } else if (auto* capsule = dynamic_cast<CapsuleCollider*>(collider.Get())) {
            config.hitboxType = HitboxShape::Capsule;
            Read(*capsule, config);
        }
        hitboxConfigs->hitboxes.push_back(config);
    }
    hitboxConfigs->layer = layerIndex;
    Read(*triggerCollider, hitboxConfigs->trigger);
}

void PlayerHitboxConfigurator::RestoreData() {
    bipedMap = Find<BipedMap>();
    if (!hitboxConfigs) {
        LoggerOf<PlayerHitboxConfigurator>().Error("Hitbox Config Not Set");
        return;
    }
    for (const HitboxConfig& config : hitboxConfigs->hitboxes)
        ApplyHitboxConfig(*bipedMap->GetBone(config.bone), config, layerIndex);
    Write(hitboxConfigs->trigger, *triggerCollider);
}

void PlayerHitboxConfigurator::VisitFields(FieldVisitor& visit) {
    visit(FIELD(bipedMap));
    visit(FIELD(hitboxConfigs));
    visit(FIELD(layerIndex));
    visit(FIELD(triggerCollider));
}

}  // namespace game
