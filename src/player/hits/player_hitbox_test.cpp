#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/physics/capsule_collider.h"
#include "player/hits/player_hitbox_configurator.h"
#include "player/hits/test_target.h"

namespace game {
namespace {

TEST(PlayerHitboxes, AreReadFromARigAsTheyWerePutThere) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    const Ref<Object> rig = Assets::Load<BipedMap>("Characters/Ct/Blue")->GetObject().Clone();
    const Ref<CapsuleCollider> trigger = Object::MakeWith<CapsuleCollider>("Trigger");
    const Ref<PlayerHitboxConfigurator> configurator = rig->Add<PlayerHitboxConfigurator>();
    const auto use = [&](const Ref<PlayerHitboxConfig>& config) {
        struct Setter : FieldVisitor {
            std::map<std::string_view, RefTarget*> references;
            void VisitReference(const char* name, const ReferenceField& field) override {
                if (references.contains(name)) field.Set(references[name]);
            }
        } setter;
        setter.references = {{"hitboxConfigs", config.Get()}, {"triggerCollider", trigger.Get()}};
        configurator->VisitFields(setter);
    };

    const Ref<PlayerHitboxConfig> stored = Assets::Load<PlayerHitboxConfig>("Player/PlayerHitboxConfig");
    use(stored);
    configurator->RestoreData();
    const Ref<PlayerHitboxConfig> read = MakeRef<PlayerHitboxConfig>();
    use(read);
    configurator->SaveConfig();

    EXPECT_EQ(read->hitboxes.size(), stored->hitboxes.size());
    for (const HitboxConfig& hitbox : read->hitboxes) {
        const auto same = std::ranges::find(stored->hitboxes, hitbox.bone, &HitboxConfig::bone);
        ASSERT_NE(same, stored->hitboxes.end()) << ToText(hitbox.bone);
        EXPECT_EQ(ToJson(hitbox), ToJson(*same));
    }
    EXPECT_EQ(read->trigger.center, stored->trigger.center);
    EXPECT_EQ(read->trigger.height, stored->trigger.height);
    EXPECT_EQ(log.Count("No Collider Attached To Neck"), 1);
}

}  // namespace
}  // namespace game
