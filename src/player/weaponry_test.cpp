#include "player/weaponry_controller.h"

#include <limits>

#include <gtest/gtest.h>

#include "player/animation/mecanim_controller.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/guns/gun_controller.h"
#include "player/guns/gun_snapshot.h"
#include "player/knife/knife_snapshot.h"
#include "player/test_players.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {
namespace {

class WeaponryTest : public testing::Test {
protected:
    // The weapons of a player, as somebody's client knows them.
    WeaponryController& Weapons(const std::string& who) { return *players.Find(who)->WeaponryController(); }
    std::string InHand(const std::string& who, const std::string& seenBy) {
        return players.As(seenBy, [&] { return ToText(Weapons(who).CurrentWeapon()->WeaponId()); });
    }
    void Give(const std::string& who, WeaponId weapon, WeaponSetMode mode = WeaponSetMode::SetAndTake) {
        players.As(who, [&] { Weapons(who).SetWeapon(weapon, mode); });
    }
    // Does it for one frame.
    void Press(const std::string& who, const PlayerInputs& inputs) {
        players.inputs[who] = inputs;
        players.room.Frame();
        players.inputs[who] = {};
    }

    // From now on weapons can lie about.
    void AllowDrops() {
        for (const auto& guest : players.room.guests) {
            guest->Do([](RoomClient&) {
                Object::MakeWith<Component>("drops")->StartRoutine(
                    WeaponDropManager::Instantiate(WeaponAssetNames::LoadWeaponParametersByIds(
                        {WeaponId::AKR, WeaponId::M4, WeaponId::G22})));
            });
        }
        players.Run(0.2f);
        for (const auto& guest : players.room.guests) {
            guest->Do([&](RoomClient&) { WeaponDropManager::Instance()->BindPlayer(&Weapons(guest->name)); });
        }
    }
    std::string Lying(const std::string& seenBy) {
        return players.As(seenBy, [&] {
            std::string all;
            for (const auto& [id, weapon] : WeaponDropManager::Instance()->GetDroppedWeapons())
                all += std::to_string(id) + ToText(weapon->WeaponId()) + " ";
            return all;
        });
    }

    TestPlayers players;
};

TEST_F(WeaponryTest, HandsTakeAWeaponOutOnce) {
    players.Add("ann", Team::Ct, {0, 0, 0});
    for (const WeaponId weapon : {WeaponId::G22, WeaponId::GrenadeHE, WeaponId::Bomb})
        Give("ann", weapon, WeaponSetMode::OnlySet);
    Give("ann", WeaponId::M4);
    players.Run(1);
    for (const int slot : {WeaponSlot::Pistol, WeaponSlot::LargeGun, WeaponSlot::Grenades, WeaponSlot::Knife,
                           WeaponSlot::Equipment}) {
        players.inputs["ann"].Slot = slot;
        int begun = 0;
        bool wasTaking = false;
        for (int frame = 0; frame < 90; ++frame) {
            players.room.Frame();
            const bool isTaking = players.As("ann", [&] {
                const std::string& name = Weapons("ann").CurrentWeapon()->AnimationWeaponName();
                return players.Find("ann")->MecanimController()->IsSwitchingWeapon(name);
            });
            begun += isTaking && !wasTaking;
            wasTaking = isTaking;
        }
        EXPECT_EQ(begun, 1) << InHand("ann", "ann");
    }
}

TEST_F(WeaponryTest, OneWeaponInEachSlotAndOneInHand) {
    players.Add("ann", Team::Ct, {0, 0, 0});
    EXPECT_EQ(InHand("ann", "ann"), "Knife");
    Give("ann", WeaponId::AKR, WeaponSetMode::SetAndTakeByPriority);
    Give("ann", WeaponId::G22, WeaponSetMode::SetAndTakeByPriority);
    EXPECT_EQ(InHand("ann", "ann"), "AKR");
    // What takes the place of the weapon in hand comes into hand.
    Give("ann", WeaponId::M4, WeaponSetMode::OnlySet);
    EXPECT_EQ(InHand("ann", "ann"), "M4");

    PlayerInputs inputs;
    inputs.Slot = 3;
    Press("ann", inputs);
    EXPECT_EQ(InHand("ann", "ann"), "Knife");
    inputs.Slot = 6;
    Press("ann", inputs);
    EXPECT_EQ(InHand("ann", "ann"), "Knife");
    players.As("ann", [&] {
        WeaponryController& weapons = Weapons("ann");
        EXPECT_EQ(weapons.GetWeapons().size(), 3u);
        EXPECT_FALSE(weapons.HasWeapon(WeaponId::AKR));
        for (const auto& weapon : weapons.GetWeapons())
            EXPECT_EQ(weapon->IsActive(), weapon == weapons.CurrentWeapon()) << ToText(weapon->WeaponId());
        weapons.SwitchWeapon(1);
        const CapturedLog log;
        weapons.ClearByWeaponId(WeaponId::AKR);
        EXPECT_EQ(log.Count("RemoveWeaponById slot with weapon AKR not found!"), 1);
        EXPECT_EQ(weapons.CurrentWeapon()->WeaponId(), WeaponId::M4);
        weapons.ClearByWeaponId(WeaponId::M4);
        EXPECT_EQ(weapons.CurrentWeapon()->WeaponId(), WeaponId::G22);
    });
}

TEST_F(WeaponryTest, OthersSeeWhatIsInHand) {
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {5, 0, 0});
    Give("ann", WeaponId::M4);
    players.Run(0.4f);
    EXPECT_EQ(InHand("ann", "bob"), "M4");
    PlayerInputs inputs;
    inputs.Slot = 3;
    Press("ann", inputs);
    players.Run(0.4f);
    EXPECT_EQ(InHand("ann", "bob"), "Knife");
    players.As("bob", [&] { EXPECT_TRUE(Weapons("ann").HasWeapon(WeaponId::M4)); });

    // Empty hands take what there is; with nothing at all, others see what was last.
    players.As("ann", [&] { Weapons("ann").ClearSlot(3); });
    players.Run(0.4f);
    EXPECT_EQ(InHand("ann", "bob"), "M4");
    players.As("ann", [&] { Weapons("ann").ClearSlot(1); });
    players.Run(0.4f);
    EXPECT_EQ(InHand("ann", "bob"), "M4");
}

// Any of these would be a wrong cast, a missing weapon or an endless change of weapons.
TEST_F(WeaponryTest, StatesThatCannotBeAreRefused) {
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {5, 0, 0});
    Give("ann", WeaponId::M4);
    players.Run(0.4f);

    WeaponrySnapshot good;
    good.Slots = {{1, WeaponId::M4}, {3, WeaponId::Knife}};
    good.CurrentSlot = 3;
    good.CurrentWeaponType = WeaponType::Knife;
    good.CurrentWeaponSnapshot = std::make_shared<KnifeSnapshot>();
    const std::pair<const char*, std::function<void(WeaponrySnapshot&)>> cases[] = {
        {"a weapon that the match doesn't have", [](auto& s) { s.Slots.push_back({4, WeaponId::Vest}); }},
        {"nothing in hand", [](auto& s) { s.CurrentSlot = 2; }},
        {"a knife that says it is a gun",
         [](auto& s) {
             s.CurrentWeaponType = WeaponType::Gun;
             s.CurrentWeaponSnapshot = std::make_shared<GunSnapshot>();
         }},
        {"two in one slot", [](auto& s) { s.Slots.push_back({1, WeaponId::AKR}); }},
        {"a gun as kit",
         [](auto& s) {
             s.KitWeaponType = WeaponType::Gun;
             s.KitWeaponId = WeaponId::M4;
             s.KitSnapshot = std::make_shared<GunSnapshot>();
         }},
    };
    players.As("bob", [&] {
        const CapturedLog log;
        for (const auto& [name, spoil] : cases) {
            WeaponrySnapshot bad = good;
            spoil(bad);
            Weapons("ann").SetSnapshot(bad);
            EXPECT_EQ(Weapons("ann").CurrentWeapon()->WeaponId(), WeaponId::M4) << name;
        }
        EXPECT_EQ(log.Count("refused"), 1);
        Weapons("ann").SetSnapshot(good);
        EXPECT_EQ(Weapons("ann").CurrentWeapon()->WeaponId(), WeaponId::Knife);
    });
}

TEST_F(WeaponryTest, ADroppedGunKeepsItsRoundsAndGoesToWhoeverPassesBy) {
    players.room.options.playerTimeToLive = 25000;
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {0, 0, 15}, 180);
    AllowDrops();
    Give("ann", WeaponId::AKR);
    players.As("ann",
               [&] { dynamic_cast<GunController&>(*Weapons("ann").CurrentWeapon()).SetMagazineCapacity(7); });
    PlayerInputs drop;
    drop.Drop = true;
    Press("ann", drop);
    EXPECT_EQ(InHand("ann", "ann"), "Knife");
    players.Run(0.1f);
    EXPECT_EQ(Lying("ann"), "0AKR ");
    EXPECT_EQ(Lying("bob"), "0AKR ");

    players.inputs["bob"].Vertical = 1;
    players.room.Until([&] { return Lying("bob").empty(); });
    players.inputs["bob"] = {};
    EXPECT_EQ(InHand("bob", "bob"), "AKR");
    EXPECT_EQ(Lying("ann"), "");
    players.As("bob", [&] {
        const auto& gun = dynamic_cast<GunController&>(*Weapons("bob").CurrentWeapon());
        EXPECT_EQ(gun.MagazineCapacity(), 7);
        EXPECT_FALSE(gun.IsOwnerMe());
        EXPECT_FALSE(WeaponDropManager::Instance()->InProgress());
    });

    // Who comes later finds the same.
    Give("ann", WeaponId::M4);
    players.As("ann", [&] { players.Find("ann")->Die(); });
    players.Run(0.1f);
    players.Add("cat", Team::Ct, {-8, 0, 0});
    EXPECT_EQ(Lying("cat"), "1M4 ");

    // So does who comes back after a lost connection: what they have once taken comes by again.
    const auto isInRoom = [&] { return players.As("bob", [] { return RoomClient::Current().IsInRoom(); }); };
    players.room.network.Cut("bob");
    players.room.Until([&] { return !isInRoom(); });
    players.room.network.Restore("bob");
    players.As("bob", [] { RoomClient::Current().ReconnectAndRejoin(); });
    players.room.Until(isInRoom);
    players.Run(1);
    EXPECT_EQ(Lying("bob"), "1M4 ");
    EXPECT_EQ(Lying("cat"), "1M4 ");
}

TEST_F(WeaponryTest, AGunThatFallsOutOfTheLevelComesBack) {
    players.Add("ann", Team::Ct, {});
    AllowDrops();
    // Over the edge of the floor.
    WeaponDropMessage drop;
    drop.weaponId = WeaponId::AKR;
    drop.position = {99, 1, 0};
    drop.velocity = {12, 3, 0};
    players.As("ann", [&] { WeaponDropManager::Instance()->DropImmediately(drop); });
    players.Run(5);
    players.As("ann", [] {
        const Vector3 place = WeaponDropManager::Instance()->GetDroppedWeapon(0)->GetObject().Position();
        EXPECT_NEAR(place.x, 99, 0.5f);
        EXPECT_NEAR(place.y, 0, 0.3f);
    });
}

// Who stands before a wall of 0.4 m drops a rifle on this side of it.
TEST_F(WeaponryTest, AGunIsNotThrownThroughAWall) {
    players.prepareWorld = [] {
        const Ref<BoxCollider> wall = Object::MakeWith<BoxCollider>("wall");
        wall->GetObject().SetPosition({0, 1.5f, 0.75f});
        wall->SetSize({10, 3, 0.4f});
    };
    players.Add("ann", Team::Ct, {});
    AllowDrops();
    Give("ann", WeaponId::AKR);
    players.Run(1);
    PlayerInputs drop;
    drop.Drop = true;
    Press("ann", drop);
    players.Run(0.2f);
    players.As("ann", [] {
        EXPECT_LT(WeaponDropManager::Instance()->GetDroppedWeapon(0)->GetObject().Position().z, 0.55f);
    });
}

TEST_F(WeaponryTest, NobodyTakesOrDropsForAnother) {
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Tr, {20, 0, 0});
    AllowDrops();
    WeaponDropMessage drop;
    drop.weaponId = WeaponId::M4;
    drop.position = {20, std::numeric_limits<float>::quiet_NaN(), 20};
    drop.velocity = {std::numeric_limits<float>::infinity(), 0, 0};
    players.As("bob", [&] {
        const Ref<RoomView> view = WeaponDropManager::Instance()->PhotonView();
        view->CallBuffered("DropViaServer", {WriteRecord(drop)});
        view->CallBuffered("TakeViaServer",
                           {WriteRecord(WeaponTakeMessage{5, players.Find("ann")->PlayerViewId()})});
    });
    players.Run(0.1f);
    EXPECT_EQ(Lying("ann"), "0M4 ");
    players.As("ann", [&] {
        EXPECT_TRUE(WeaponDropManager::Instance()->GetDroppedWeapon(0)->GetObject().Position().IsFinite());
    });
    players.As("bob", [&] {
        WeaponDropManager::Instance()->PhotonView()->CallBuffered(
            "TakeViaServer", {WriteRecord(WeaponTakeMessage{0, players.Find("ann")->PlayerViewId()})});
    });
    players.Run(0.1f);
    EXPECT_EQ(Lying("ann"), "0M4 ");
    EXPECT_EQ(InHand("ann", "ann"), "Knife");
    players.As("ann", [&] { EXPECT_TRUE(Weapons("ann").IsSlotFree(1)); });
}

}  // namespace
}  // namespace game
