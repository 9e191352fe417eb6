#include <gtest/gtest.h>

#include "core/records/transform_tr.h"
#include "engine/base/error.h"
#include "player/aim/player_input_message.h"
#include "player/animation/mecanim_transition_info.h"
#include "player/drops/weapon_drop_message.h"
#include "player/guns/shot_message.h"
#include "player/hits/hit_info_message.h"
#include "player/weapons/weapon_input_flags.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

Bytes Parse(std::string_view hex) {
    Bytes bytes;
    for (size_t i = 0; i + 1 < hex.size(); i += hex[i] == ' ' ? 1 : 2) {
        if (hex[i] != ' ') bytes.push_back(uint8_t(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16)));
    }
    return bytes;
}

TEST(PlayerRecords, RecordsHaveTheirExactBytes) {
    HitInfoMessage hit;
    hit.Origin = {1, 2, 3};
    hit.Impulse = -0.5f;
    hit.Damage = 100;
    hit.ArmorPenetration = 50;
    hit.Bone = BoneId::Hip;
    hit.Penetrated = true;
    const std::string head = "0000803f 00000040 00004040 00000000 00000000 00000000 000000bf ";
    EXPECT_EQ(WriteRecord(hit), Parse(head + "64 00004842 0c000000 01"));
    hit.Damage = -5;
    EXPECT_EQ(WriteRecord(hit), Parse(head + "fbfbffffff 00004842 0c000000 01"));
    EXPECT_EQ(ReadRecord<HitInfoMessage>(WriteRecord(hit)).Damage, -5);

    WeaponInputFlags flags;
    flags.Aim = flags.Inspect = true;
    EXPECT_EQ(WriteRecord(flags), Parse("00 01 00 00 01"));
    EXPECT_FALSE(ReadRecord<WeaponInputFlags>(Parse("02 01 00 00 01")).Fire);

    ShotMessage shot;
    shot.end = {0, 0, 1};
    shot.recoil = {{1, 2}, 3, 4, 5};
    const std::string way = "00000000 00000000 00000000 00000000 00000000 0000803f ";
    const std::string recoil = " 0000803f 00000040 00004040 00008040 0000a040";
    EXPECT_EQ(WriteRecord(shot), Parse(way + "0000" + recoil));
    shot.surfaceHits = {{{1, 0, 0}, {0, 1, 0}, SurfaceType::Brick}};
    const Bytes bytes =
        Parse(way + "0100 0000803f 00000000 00000000 00000000 0000803f 00000000 09000000" + recoil);
    EXPECT_EQ(WriteRecord(shot), bytes);
    const auto shots = ReadRecord<std::vector<ShotMessage>>(WriteRecord(std::vector{shot, shot}));
    ASSERT_EQ(shots.size(), 2u);
    EXPECT_EQ(WriteRecord(shots[1]), bytes);

    MecanimTransitionInfo transition{"Reload", 0.25f, 0, 9};
    EXPECT_EQ(WriteRecord(transition), Parse("0600 52656c6f6164 0000803e 00000000"));
    EXPECT_EQ(WriteRecord(TransformTRS()).size(), 36u);

    const PlayerInputMessage aim{AimInputMode::DeltaAngle, {}, {1.5f, -2}};
    EXPECT_EQ(WriteRecord(aim), Parse("01 00000000 00000000 00000000 0000c03f 000000c0"));
}

TEST(PlayerRecords, DropsHaveTheirExactBytes) {
    EXPECT_EQ(WriteRecord(WeaponTakeMessage{5, 300}), Parse("05 f13c"));
    WeaponDropMessage drop;
    drop.weaponId = WeaponId(7);
    drop.ownerId = 1;
    drop.position = {1, 0, 0};
    drop.rotation = {0, 90, 0};
    drop.viewId = 250;
    drop.magazineCapacity = 30;
    drop.capacity = 90;
    const std::string zeros = "0000000000000000";
    const Bytes bytes = Parse("07000000 00000000 01 0000803f" + zeros + " 00000000 0000b442 00000000 " +
                              zeros + zeros + zeros + " f10a 1e 5a");
    EXPECT_EQ(WriteRecord(drop), bytes);
    drop.magazineCapacity = -1;
    EXPECT_EQ(ReadRecord<WeaponDropMessage>(WriteRecord(drop)).magazineCapacity, -1);
    // Only the low byte of the weapon's four counts.
    EXPECT_EQ(ReadRecord<WeaponDropMessage>([&] {
                  Bytes other = bytes;
                  other[0] = 44, other[1] = 1;
                  return other;
              }())
                  .weaponId,
              WeaponId::AKR);
    WeaponDropStateMessage placed;
    placed.weapons.resize(3);
    EXPECT_EQ(WriteRecord(placed).size(), 125u);
    EXPECT_EQ(WriteRecord(WeaponDropStateMessage()), Parse("0000"));
}

TEST(PlayerRecords, ReadingReplacesAllOfAReusedRecord) {
    MecanimTransitionInfo read{"old", 1, 1, 9};
    const Bytes bytes = WriteRecord(MecanimTransitionInfo());
    RecordStream stream(bytes);
    stream(read);
    EXPECT_EQ(read.name, "");
    EXPECT_EQ(read.nameHashed, 0);
    std::vector<int32_t> numbers{1, 2, 3};
    const Bytes none = Parse("0000");
    RecordStream(none).Packed(numbers);
    EXPECT_TRUE(numbers.empty());
}

TEST(PlayerRecords, DamagedBytesAreRefused) {
    ShotMessage shot;
    shot.surfaceHits.resize(2);
    const Bytes whole = WriteRecord(shot);
    for (size_t size = 0; size < whole.size(); ++size) {
        const Bytes cut(whole.begin(), whole.begin() + size);
        EXPECT_THROW(ReadRecord<ShotMessage>(cut), ArgumentOutOfRangeException) << size;
    }
    EXPECT_THROW(ReadRecord<std::string>(Parse("ffff 41")), ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace game
