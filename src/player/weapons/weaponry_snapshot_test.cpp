#include "player/weapons/weaponry_snapshot.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "player/guns/gun_snapshot.h"
#include "player/weapons/weaponry_interpolator.h"

namespace game {
namespace {

WeaponrySnapshot Armed(WeaponId gun, float time) {
    WeaponrySnapshot snapshot;
    snapshot.time = time;
    snapshot.Slots = {{1, gun, 300, InventoryItemId::None}, {3, WeaponId::Knife, 70000, InventoryItemId(1)}};
    snapshot.CurrentSlot = 1;
    snapshot.CurrentWeaponType = WeaponType::Gun;
    const auto weapon = std::make_shared<GunSnapshot>();
    weapon->Time = time;
    weapon->magazineCapacity = 7;
    snapshot.CurrentWeaponSnapshot = weapon;
    return snapshot;
}

class WeaponrySnapshotTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
};

TEST_F(WeaponrySnapshotTest, TravelsInItsExactBytes) {
    const std::vector<uint8_t> bytes = WriteRecord(Armed(WeaponId::AKR, 2));
    // Two records of 4 and 6 bytes: what the reader doesn't know as a skin is written all the same.
    const std::vector<uint8_t> head{2, 1, 44, 0x2C, 0x01, 0, 70, 0x70, 0x11, 1, 0, 0, 1};
    EXPECT_EQ(std::vector<uint8_t>(bytes.begin(), bytes.begin() + head.size()), head);
    EXPECT_EQ(bytes.back(), 0);

    // Into one that held more.
    WeaponrySnapshot read = Armed(WeaponId::M4, 9);
    read.KitWeaponType = WeaponType::DefuseKit;
    read.KitWeaponId = WeaponId::DefuseKit;
    read.KitSnapshot = read.CurrentWeaponSnapshot;
    read.time = 3;
    RecordStream stream(bytes);
    stream(read);
    ASSERT_EQ(read.Slots.size(), 2u);
    EXPECT_EQ(read.GetCurrentSlotRecord()->WeaponId, WeaponId::AKR);
    EXPECT_EQ(read.Slots[1].OwnerId, 4464);
    EXPECT_EQ(read.Slots[1].SkinId, InventoryItemId::None);
    EXPECT_EQ(read.CurrentWeaponSnapshot->Time, 3);
    EXPECT_EQ(dynamic_cast<GunSnapshot&>(*read.CurrentWeaponSnapshot).magazineCapacity, 7);
    EXPECT_FALSE(read.KitSnapshot);
    EXPECT_EQ(read.KitWeaponId, WeaponId());

    for (size_t size = 0; size < bytes.size(); ++size) {
        EXPECT_THROW(ReadRecord<WeaponrySnapshot>({bytes.data(), size}), ArgumentOutOfRangeException) << size;
    }
}

TEST_F(WeaponrySnapshotTest, ANewWeaponShowsAtOnceAndTheSameOneIsBlended) {
    WeaponryInterpolator interpolator;
    const WeaponrySnapshot rifle = Armed(WeaponId::AKR, 1), same = Armed(WeaponId::AKR, 2),
                           other = Armed(WeaponId::M4, 2);
    const WeaponrySnapshot& blended = interpolator.Interpolate(rifle, same, 0.25f);
    EXPECT_EQ(blended.time, 1.25f);
    EXPECT_EQ(blended.CurrentWeaponSnapshot->Time, 1.25f);
    EXPECT_NE(blended.CurrentWeaponSnapshot, same.CurrentWeaponSnapshot);

    const WeaponrySnapshot& changed = interpolator.Interpolate(rifle, other, 0);
    EXPECT_EQ(changed.Slots[0].WeaponId, WeaponId::M4);
    EXPECT_EQ(changed.CurrentWeaponSnapshot, other.CurrentWeaponSnapshot);
    EXPECT_EQ(changed.time, 1);

    // A kit is never in hand.
    WeaponrySnapshot kit = same;
    kit.CurrentWeaponType = WeaponType::DefuseKit;
    CapturedLog log;
    interpolator.Interpolate(kit, kit, 0.5f);
    EXPECT_EQ(log.Count("No DefuseKit implementation"), 1);

    // A state that doesn't say what is in hand can't be blended, but breaks nothing.
    WeaponrySnapshot empty = same;
    empty.Slots.clear();
    EXPECT_EQ(interpolator.Interpolate(empty, same, 0.5f).CurrentWeaponSnapshot, same.CurrentWeaponSnapshot);
}

}  // namespace
}  // namespace game
