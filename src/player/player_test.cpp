#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "core/world/skinned_mesh_lod_group.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "player/movement/movement_snapshot.h"
#include "player/replication/network_controller.h"
#include "player/replication/player_snapshot.h"
#include "player/replication/rollback_analytics.h"
#include "player/snapshot_settings.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_controller.h"

namespace game {
namespace {

TEST(Players, SeeEachOther) {
    TestPlayers players({.latency = 50, .jitter = 10, .loss = 0.03f}, 3);
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {3, 0, 0});
    const auto placeOf = [&](const std::string& who, const std::string& seenBy) {
        return players.As(seenBy, [&] { return players.Find(who)->Transform().Position(); });
    };

    players.inputs["ann"].Vertical = 1;
    float longestStep = 0;
    Vector3 last = placeOf("ann", "bob");
    for (int frame = 0; frame < 200; ++frame) {
        players.room.Frame();
        const Vector3 now = placeOf("ann", "bob");
        longestStep = std::max(longestStep, Vector3::Distance(now, last));
        last = now;
    }
    EXPECT_GT(last.z, 10);
    EXPECT_LT(longestStep, 0.3f);
    players.inputs["ann"] = {};
    players.Run(1);
    EXPECT_LT(Vector3::Distance(placeOf("ann", "ann"), placeOf("ann", "bob")), 0.02f);
    EXPECT_EQ(placeOf("bob", "ann"), placeOf("bob", "bob"));
    players.As("bob", [&] {
        EXPECT_EQ(players.Find("ann")->GetHealth(), 100);
        EXPECT_EQ(players.Find("ann")->ViewMode(), ViewMode::TPS);
    });

    // Who comes later sees them where they are.
    players.Add("cat", Team::Tr, {-3, 0, 0});
    EXPECT_LT(Vector3::Distance(placeOf("ann", "cat"), placeOf("ann", "ann")), 0.02f);

    players.As("ann", [&] { players.Find("ann")->Die(); });
    players.Run(0.5f);
    for (const char* name : {"ann", "bob", "cat"})
        players.As(name, [&] { EXPECT_FALSE(players.Find("ann")); });
}

TEST(Players, JumpAsHighWithFewFrames) {
    float heights[2];
    for (const uint32_t milliseconds : {16, 48}) {
        TestPlayers players;
        players.Add("ann", Team::Ct, {});
        players.room.frameMilliseconds = milliseconds;
        players.inputs["ann"].Jump = true;
        float& height = heights[milliseconds > 16] = 0;
        for (int i = 0; i < 40; ++i) {
            players.room.Frame();
            players.inputs["ann"].Jump = false;
            height = std::max(
                height, players.As("ann", [&] { return players.Find("ann")->Transform().Position().y; }));
        }
    }
    EXPECT_NEAR(heights[0], heights[1], 0.02f);
}

TEST(Players, WhoRunAtEachOtherGetPast) {
    for (const uint32_t latency : {10u, 100u}) {
        for (const float beside : {0.0f, 0.2f}) {
            TestPlayers players({.latency = latency});
            players.Add("ann", Team::Ct, {0, 0, -4});
            players.Add("bob", Team::Tr, {beside, 0, 4}, 180);
            players.Run(1);
            const auto place = [&](const char* client, const char* name) {
                return players.As(client, [&] { return players.Find(name)->Transform().Position(); });
            };
            players.inputs["ann"].Vertical = players.inputs["bob"].Vertical = 1;
            // How long one of them has the other's middle in their own.
            int within = 0;
            for (int i = 0; i < 240; ++i) {
                players.room.Frame();
                for (const char* client : {"ann", "bob"})
                    within += Vector3::Distance(place(client, "ann"), place(client, "bob")) < 0.2f;
            }
            EXPECT_LT(within, 6) << latency << " ms, " << beside;
            EXPECT_GT(place("ann", "ann").z, 4) << latency << " ms, " << beside;
            EXPECT_LT(place("bob", "bob").z, -4) << latency << " ms, " << beside;
        }
    }
}

TEST(Players, AreShownAsLateAsTheirLineNeeds) {
    // How far somebody who runs is ahead of what another one sees, in seconds.
    const auto age = [](const LinkWeather& weather) {
        TestPlayers players(weather);
        players.Add("ann", Team::Ct, {0, 0, -90});
        players.Add("bob", Team::Tr, {3, 0, 0});
        players.Run(18);
        players.inputs["ann"].Vertical = 1;
        players.Run(3);
        const auto place = [&](const char* client) {
            return players.As(client, [&] { return players.Find("ann")->Transform().Position().z; });
        };
        const float before = place("ann");
        const float seen = place("bob");
        players.Run(1);
        return (before - seen) / (place("ann") - before);
    };
    EXPECT_LT(age({.latency = 10}), 0.14f);
    EXPECT_GT(age({.latency = 10, .loss = 0.05f}), 0.16f);
}

TEST(Players, ComeBackAfterALostConnection) {
    TestPlayers players;
    players.room.options.playerTimeToLive = 25000;
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {3, 0, 0});
    const auto isInRoom = [&] { return players.As("ann", [] { return RoomClient::Current().IsInRoom(); }); };
    players.room.network.Cut("ann");
    players.room.Until([&] { return !isInRoom(); });
    players.As("ann", [&] { EXPECT_FALSE(players.Find("ann")); });
    players.room.network.Restore("ann");
    players.As("ann", [] { RoomClient::Current().ReconnectAndRejoin(); });
    players.room.Until(isInRoom);

    // What was left of her in the room goes, and she begins anew.
    players.Run(0.5f);
    for (const char* name : {"ann", "bob"}) players.As(name, [&] { EXPECT_FALSE(players.Find("ann")); });
    players.Spawn("ann", Team::Ct, {0, 0, 9});
    players.Run(0.5f);
    players.As("bob", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ASSERT_TRUE(ann);
        EXPECT_EQ(ann->GetHealth(), 100);
        EXPECT_NEAR(ann->Transform().Position().z, 9, 0.01f);
    });
}

TEST(Players, CanBeSeenToBeProtected) {
    TestPlayers players;
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] { players.Find("ann")->Die(); });
    players.Run(0.3f);
    const auto lookOf = [&](const std::string& who, const std::string& seenBy) {
        return players.As(seenBy, [&] {
            return players.Find(who)
                ->CharacterMeshLodGroup()
                ->GetSkinnedMeshRenderer()
                ->SharedMaterial()
                ->Tint()
                .a;
        });
    };
    players.Spawn("ann", Team::Ct, {}, 0, 2);
    players.Run(0.5f);
    EXPECT_LT(lookOf("ann", "bob"), 1);
    EXPECT_EQ(lookOf("bob", "ann"), 1);
    players.Run(2);
    EXPECT_EQ(lookOf("ann", "bob"), 1);
}

TEST(Players, TheRoomCanPutThemRight) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    int view = 0;
    RoomBytes state;
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        view = ann->PlayerViewId();
        PlayerSnapshot snapshot;
        const RoomBytes bytes = WriteRecord(ann->GetSnapshot());
        RecordStream(std::span<const uint8_t>(bytes))(snapshot);
        snapshot.movement->position = {5, 0, 5};
        state = WriteRecord(snapshot);
    });
    const auto correct = [&](uint8_t code, const RoomValue& content) {
        players.room.hub.RaiseEvent("match", code, content);
        players.Run(0.2f);
        return players.As("ann", [&] { return players.Find("ann")->Transform().Position().x; });
    };
    const RoomList good{3, 700, state, view, 4, 9};
    EXPECT_NEAR(correct(11, good), 0, 0.01f);
    for (const RoomList& wrong :
         {RoomList{3, 700, state, view + 1}, RoomList{3, 700, state}, RoomList{3, 700, 1, view},
          RoomList{3, 700, state, view, "text"}, RoomList{0, 700, state, view}}) {
        EXPECT_NEAR(correct(10, wrong), 0, 0.01f);
    }
    players.As("ann", [] { EXPECT_FALSE(*RollbackAnalytics::Last); });
    EXPECT_NEAR(correct(10, good), 5, 0.01f);
    players.As("ann", [&] {
        EXPECT_EQ((*RollbackAnalytics::Last)->Reason, 4);
        EXPECT_EQ((*RollbackAnalytics::Last)->Value, 9);
        EXPECT_GE(players.Find("ann")->PacketId(), 700);
    });
    // An old one comes too late. One without a state is only taken note of.
    EXPECT_NEAR(correct(10, RoomList{4, 0, nullptr, view}), 5, 0.01f);
    EXPECT_NEAR(correct(10, good), 5, 0.01f);
    players.As("ann", [] { EXPECT_EQ((*RollbackAnalytics::Last)->Reason, 0); });
}

// Whatever another client sends, the player stays in one piece, and the next good state puts everything
// right.
TEST(Players, SurviveAnyState) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {0, 0, 3});
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.As("ann", [&] {
        players.Find("ann")->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
    });
    players.Run(1);
    // Small and whole.
    RoomBytes good[2];
    players.As("ann", [&] {
        for (int i = 0; i < 2; ++i) {
            SnapshotSettings::Current->CompactSnapshots = i == 0;
            good[i] = WriteRecord(players.Find("ann")->GetSnapshot());
        }
        SnapshotSettings::Current->CompactSnapshots = true;
    });
    std::mt19937 random(5);
    players.As("bob", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        int taken = 0;
        for (int i = 0; i < 4000; ++i) {
            SnapshotSettings::Current->CompactSnapshots = i % 2 == 0;
            RoomBytes bytes = good[i % 2];
            for (int change = random() % 4; change >= 0; --change)
                bytes[random() % bytes.size()] = uint8_t(random());
            if (random() % 8 == 0) bytes.resize(random() % bytes.size());
            PlayerSnapshot snapshot;
            try {
                RecordStream stream(bytes);
                stream(snapshot);
                ann->SetSnapshot(snapshot);
                ++taken;
            } catch (const Exception&) {
                // Refused.
            }
            SnapshotSettings::Current->CompactSnapshots = true;
            if (i % 50 == 0) Loop::Step(0.016f);
            const Vector3 place = ann->Transform().Position();
            ASSERT_TRUE(std::isfinite(place.x + place.y + place.z));
        }
        EXPECT_GT(taken, 1000);
    });
    players.Run(1);
    players.As("bob", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ASSERT_TRUE(ann);
        EXPECT_NEAR(ann->Transform().Position().z, 3, 0.01f);
        EXPECT_EQ(ann->WeaponryController()->CurrentWeapon()->WeaponId(), WeaponId::AKR);
    });
}

TEST(Players, OnlySpeakForThemselves) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.As("bob", [&] {
        const Ref<RoomView> ann = players.Find("ann")->PhotonView();
        ann->Call("InstantiateViaServer", {1, 0, false, true, 1000.0f});
        ann->Call("DieViaServer");
    });
    players.Run(0.5f);
    for (const char* name : {"ann", "bob"}) {
        players.As(name, [&] {
            ASSERT_TRUE(players.Find("ann"));
            EXPECT_EQ(players.Find("ann")->GetHealth(), 100);
        });
    }
    EXPECT_NE(players.complaints, "");
}

}  // namespace
}  // namespace game
