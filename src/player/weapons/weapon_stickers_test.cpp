// What owners have put on their weapons, as players in a match see it.
#include <gmock/gmock.h>

#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/render/renderer.h"
#include "inventory/stat_track_controller.h"
#include "matchdata/stat_track_player_properties.h"
#include "matchdata/sticker_player_properties.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_controller.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_manager.h"
#include "player/weapons/weapon_sticker_manager.h"

namespace game {
namespace {

// A skin for the rifle, its twin that counts kills, and two stickers.
constexpr int AkrTiger = 44003, AkrTreasureTwin = 1044002, Rush = 1117, GoldSkull = 1101;

class WeaponStickersTest : public testing::Test {
protected:
    // The player has this skin on their rifle, with these stickers.
    static void Equip(const OrvexInventoryItemProperties::Map& stickers) {
        const InventoryManager& inventory = *InventoryManager::Instance();
        auto definition = std::make_shared<OrvexInventoryItemDefinition>();
        definition->Id = AkrTiger;
        auto item = std::make_shared<OrvexInventoryItem>();
        item->Definition = definition;
        item->Flags = InventoryItemFlags::EquippedForCt;
        item->ItemProperties = std::make_shared<OrvexInventoryItemProperties>(stickers);
        WeaponMaterialManager::Instance()->Init(WeaponManager::Instance()->Weapons(),
                                                inventory.GetSkinDefinitions(),
                                                EquippedSkins(inventory.GetSkinDefinitions(), {item}));
    }
    void LookThroughTheEyesOf(const std::string& who) {
        players.Find(who)->SetMainCamera(Camera::Main());
        players.Find(who)->SetFPSView();
    }
    Ref<WeaponController> InHand(const std::string& who) {
        return players.Find(who)->WeaponryController()->CurrentWeapon();
    }

    TestPlayers players;
};

TEST_F(WeaponStickersTest, ThePlayerSeesTheirStickersAndTellsOthers) {
    players.prepareWorld = [] { Equip({{"sticker2", GoldSkull}, {"sticker4", Rush}}); };
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Ct, {0, 0, 3});
    players.As("ann", [&] {
        players.Find("ann")->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
        // From outside nobody sees them.
        EXPECT_TRUE(InHand("ann")->WeaponMap()->Stickers.empty());
        LookThroughTheEyesOf("ann");
        const std::map<int, StickerSlotSet> stickers = InHand("ann")->WeaponMap()->Stickers;
        ASSERT_EQ(stickers.size(), 2u);
        const Ref<Object>& second = stickers.at(1).GetPart(StickerSlotSet::Body);
        ASSERT_TRUE(second && second->IsActive());
        EXPECT_EQ(second->Layer(), WeaponController::FpsLayer);
        EXPECT_EQ(second->Find<Renderer>()->SharedMaterial(),
                  WeaponStickerManager::Instance()->StickerMaterials().at(InventoryItemId(GoldSkull)));

        // Another one on the same place takes its surface over.
        WeaponMap& map = *InHand("ann")->WeaponMap();
        WeaponStickerManager::Instance()->Stick(map, Rush, 1, WeaponId::AKR, 8, true);
        EXPECT_EQ(map.Stickers.size(), 2u);
        EXPECT_EQ(second->Find<Renderer>()->SharedMaterial(),
                  WeaponStickerManager::Instance()->StickerMaterials().at(InventoryItemId(Rush)));
        players.Find("ann")->WeaponryController()->SwitchWeapon(3);
        EXPECT_TRUE(map.Stickers.empty());
    });
    players.Run(0.5f);
    players.As("bob", [&] {
        EXPECT_THAT(StickerPlayerProperties::GetStickers(players.Find("ann")->Player(), AkrTiger),
                    testing::ElementsAre(testing::Pair(1, 0), testing::Pair(2, GoldSkull),
                                         testing::Pair(3, 0), testing::Pair(4, Rush)));
    });
}

TEST_F(WeaponStickersTest, AForeignWeaponShowsItsOwnersKillsAndStickers) {
    players.Add("ann", Team::Ct, {0, 0, 0});
    players.Add("bob", Team::Ct, {0, 0, 3});
    players.As("bob", [&] {
        const RoomPlayer bob = players.Find("bob")->Player();
        StatTrackPlayerProperties::SetStatTrackValue(bob, AkrTreasureTwin, 7);
        StickerPlayerProperties::SetSticker(bob, AkrTreasureTwin, 1, Rush);
        // No such sticker: it must not spoil the weapon.
        StickerPlayerProperties::SetSticker(bob, AkrTreasureTwin, 2, 987654);
    });
    players.Run(0.5f);
    players.As("ann", [&] {
        LookThroughTheEyesOf("ann");
        const int bob = players.Find("bob")->PlayerId();
        WeaponryController& weapons = *players.Find("ann")->WeaponryController();
        weapons.SetWeapon(
            WeaponManager::Instance()->Get(WeaponId::AKR, bob, InventoryItemId(AkrTreasureTwin)),
            WeaponSetMode::SetAndTake);
        EXPECT_EQ(InHand("ann")->WeaponMap()->Stickers.size(), 1u);
        EXPECT_TRUE(InHand("ann")->IsActive());
    });
    const auto digitsAreSeen = [&] {
        return players.As("ann", [&] {
            const Ref<StatTrackController> counter =
                InHand("ann")->GetObject().FindInChildren<StatTrackController>();
            return counter && counter->GetObject().FindChild("Display")->IsActive();
        });
    };
    // They blink: it is somebody else's.
    EXPECT_TRUE(digitsAreSeen());
    players.Run(1.1f);
    EXPECT_FALSE(digitsAreSeen());
    players.Run(1.0f);
    EXPECT_TRUE(digitsAreSeen());
    players.As("ann", [&] {
        const Ref<Object> rifle(&InHand("ann")->GetObject());
        players.Find("ann")->WeaponryController()->SwitchWeapon(3);
        EXPECT_FALSE(rifle->FindInChildren<StatTrackController>());
    });
}

}  // namespace
}  // namespace game
