#include "player/replication/player_snapshot.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "player/aim/aim_snapshot.h"
#include "player/animation/mecanim_snapshot.h"
#include "player/knife/knife_snapshot.h"
#include "player/movement/movement_snapshot.h"
#include "player/snapshot_settings.h"
#include "player/weapons/weaponry_snapshot.h"

namespace game {
namespace {

TEST(PlayerSnapshots, ComeBackInBothForms) {
    Client client;
    Client::Scope scope(client);
    PlayerSnapshot sent;
    sent.time = 12.5f;
    sent.movement->rotation = {10, 123.456f, 5};
    sent.movement->velocity = {150, -3.211f, 0};
    sent.mecanim->record.layers.resize(2);
    MecanimLayerState& arms = sent.mecanim->record.layers[1];
    arms.normalizedTime = 2.374f;
    arms.inTransition = true;
    arms.transitionDuration = 0.2f;
    sent.mecanim->record.floatValues = {1.2345f, -0.0005f, 40};
    sent.aim->state.viewPitch = 12;
    sent.aim->state.weaponOffset = {{0.123f, 0, 0}, {0, 190, 0}};
    sent.weaponry->CurrentWeaponType = WeaponType::Knife;
    sent.weaponry->CurrentWeaponSnapshot = std::make_shared<KnifeSnapshot>();

    struct Form {
        bool isCompact;
        size_t length;
        Vector3 rotation, velocity;
        float loops, floats[3], pitch, weaponX, weaponYaw;
    };
    for (const Form& form : {Form{true,
                                  4 + 26 + 34 + 13 + 5,
                                  {0, 123.45f, 0},
                                  {100, -3.21f, 0},
                                  0.37f,
                                  {1.2f, 0, 4.3f},
                                  0,
                                  0.12f,
                                  -169.2f},
                             Form{false,
                                  4 + 42 + 50 + 78 + 5,
                                  {10, 123.456f, 5},
                                  {150, -3.211f, 0},
                                  2.374f,
                                  {1.234f, 0, -25.536f},
                                  12,
                                  0.123f,
                                  190}}) {
        SnapshotSettings::Current->CompactSnapshots = form.isCompact;
        const std::vector<uint8_t> bytes = WriteRecord(sent);
        EXPECT_EQ(bytes.size(), form.length);
        PlayerSnapshot read;
        RecordStream(std::span<const uint8_t>(bytes))(read);
        EXPECT_EQ(read.movement->rotation, form.rotation);
        EXPECT_EQ(read.movement->velocity, form.velocity);
        const MecanimStateRecord& shown = read.mecanim->record;
        ASSERT_EQ(shown.layers.size(), 2u);
        EXPECT_EQ(shown.layers[1].time, 12.5f);
        EXPECT_EQ(shown.layers[1].layerIndex, 1);
        EXPECT_EQ(shown.layers[1].normalizedTime, form.loops);
        EXPECT_EQ(shown.layers[1].transitionDuration, 0.2f);
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(shown.floatValues[i], form.floats[i], 1e-5f) << i;
        EXPECT_EQ(read.aim->state.viewPitch, form.pitch);
        EXPECT_NEAR(read.aim->state.weaponOffset.pos.x, form.weaponX, 1e-5f);
        EXPECT_NEAR(read.aim->state.weaponOffset.rot.y, form.weaponYaw, 1e-4f);
        EXPECT_EQ(read.weaponry->CurrentWeaponType, WeaponType::Knife);
    }
}

}  // namespace
}  // namespace game
