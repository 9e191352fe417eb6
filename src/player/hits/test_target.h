#pragma once

#include "engine/assets/json_record.h"
#include "player/biped_map.h"
#include "player/hits/player_hit_controller.h"
#include "player/hits/player_hitbox_config.h"
#include "player/occlusion/player_occlusion_controller.h"

namespace game {

// Fills a component or an asset from the JSON of its stored fields.
template <class T>
void ReadFields(T& target, std::string_view json) {
    ReadJsonRecord(json, &target,
                   [](void* of, FieldVisitor& visit) { static_cast<T*>(of)->VisitFields(visit); });
}

// Somebody who can be hit and does nothing else.
inline Ref<PlayerHitController> MakeTarget(Vector3 position, const Ref<PlayerHitboxConfig>& config,
                                           const Ref<BipedMap>& character) {
    struct Setter : FieldVisitor {
        PlayerHitboxConfig* config;
        void VisitReference(const char* name, const ReferenceField& field) override {
            if (name == std::string_view("_config")) field.Set(config);
        }
    } setter;
    setter.config = config.Get();
    const Ref<Object> object = Object::Make("Target");
    object->SetPosition(position);
    object->Add<PlayerOcclusionController>();
    const Ref<PlayerHitController> target = object->Add<PlayerHitController>();
    target->VisitFields(setter);
    target->OnPreInitialize();
    character->GetObject().SetParent(object);
    target->PrepareCharacterBipedMap(character);
    return target;
}

// Makes a target with a head at 1.7 m, a chest at 1.3 m and a foot on the ground, each a box of 0.2 m.
inline Ref<PlayerHitController> MakeTarget(Vector3 position) {
    const Ref<PlayerHitboxConfig> config = MakeRef<PlayerHitboxConfig>();
    ReadFields(*config, R"({"trigger": {"center": [0, 1, 0], "direction": 1, "radius": 0.5, "height": 2},
        "hitboxes": [{"bone": "Head", "size": [0.2, 0.2, 0.2]}, {"bone": "Spine2", "size": [0.2, 0.2, 0.2]},
                     {"bone": "LeftFoot", "size": [0.2, 0.2, 0.2]}]})");
    const Ref<BipedMap> character = Object::MakeWith<BipedMap>("Character");
    const auto makeBone = [&](const char* name, float height) {
        const Ref<Object> bone = Object::Make(name, &character->GetObject());
        bone->SetLocalPosition({0, height, 0});
        return bone;
    };
    character->Head = makeBone("Head", 1.7f);
    character->Spine2 = makeBone("Chest", 1.3f);
    character->LeftFoot = makeBone("Foot", 0);
    return MakeTarget(position, config, character);
}

}  // namespace game
