// How weapons look: levels of detail, parts, skins.
#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/render/mesh_filter.h"
#include "engine/render/quality.h"
#include "engine/render/renderer.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material.h"
#include "player/weapons/weapon_material_controller.h"
#include "player/weapons/weapon_material_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

class WeaponLooksTest : public testing::Test {
protected:
    static Ref<Object> MakeModel(WeaponId id = WeaponId::AKR) {
        const Ref<Object> model = WeaponAssetNames::LoadWeaponModel(id)->Clone();
        model->Find<WeaponLodGroup>()->Initialize(id);
        return model;
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(WeaponLooksTest, ANumberTellsSlotAndKind) {
    const auto slots = [](std::initializer_list<int> ids) {
        std::vector<int> all;
        for (const int id : ids) all.push_back(WeaponIdExtensions::GetSlot(WeaponId(id)));
        return all;
    };
    EXPECT_EQ(slots({0, 19, 20, 69, 70, 89, 90, 91, 92, 93, 94, 99, 100, 255}),
              (std::vector{2, 2, 1, 1, 3, 3, 8, 5, 6, 7, 8, 8, 4, 4}));
    EXPECT_EQ(WeaponIdExtensions::GetGunType(WeaponId::M110), GunType::Rifels);
    EXPECT_EQ(WeaponIdExtensions::GetGunType(WeaponId::Knife), GunType::None);
    EXPECT_EQ(WeaponAssetNames::GetBaseWeaponIds().size(), 30u);
    EXPECT_EQ(WeaponAssetNames::GetBaseWeaponIds().back(), WeaponId::KnifeSting);
    EXPECT_EQ(WeaponAssetNames::GetKnifeIds().back(), WeaponId::ScorpionKnife);
    EXPECT_EQ(WeaponAssetNames::GetGrenadeWeaponIds().size(), 3u);
}

TEST_F(WeaponLooksTest, CopiesOfAModelAreWhole) {
    const Ref<Object> first = MakeModel();
    first->SetActive(false);
    const Ref<Object> copy = first->Clone();
    copy->SetActive(true);
    copy->Find<WeaponLodGroup>()->Initialize(WeaponId::AKR);
    const Ref<WeaponMap> map = copy->Find<WeaponMap>();
    map->FindParts();
    Loop::Step(0.02f);

    EXPECT_FALSE(copy->FindChild("TemplateDrop"));
    const Ref<Object> magazine = map->GetWeaponPart(WeaponPartId::Magazine1);
    ASSERT_TRUE(magazine);
    EXPECT_EQ(magazine->Parent(), copy);
    EXPECT_TRUE(map->MuzzlePoint());
    EXPECT_FALSE(map->GetWeaponPart(WeaponPartId::MuzzlePoint));
    EXPECT_FALSE(map->GetWeaponPart(WeaponPartId(99)));

    // Hiding the copy leaves the first one alone.
    const Ref<WeaponLodGroup> group = copy->Find<WeaponLodGroup>();
    ASSERT_EQ(group->MeshRenderers().size(), 3u);
    group->SetMeshRenderersEnabled(false);
    EXPECT_FALSE(copy->Find<Renderer>()->IsEnabled());
    EXPECT_FALSE(magazine->Find<Renderer>()->IsEnabled());
    EXPECT_TRUE(first->Find<Renderer>()->IsEnabled());

    map->SetLayer(8);
    EXPECT_EQ(copy->Layer(), 8);
    EXPECT_EQ(magazine->Layer(), 8);
    EXPECT_EQ(map->MuzzlePoint()->Layer(), 0);
}

TEST_F(WeaponLooksTest, TheNearestFinerLevelStandsInForAMissingOne) {
    Quality::SetMaximumLod(2);
    const Ref<Object> model = MakeModel();
    EXPECT_TRUE(model->Find<MeshFilter>()->SharedMesh());
    model->Find<WeaponLodGroup>()->SetLayer(2);
    EXPECT_EQ(log.Count("Can't change layer to 2, exists only 2"), 1);
    EXPECT_EQ(model->Find<WeaponLodGroup>()->CurrentLayerIndex(), 0);
    EXPECT_THROW(Object::Make("empty")->Add<WeaponLodGroup>()->SetLayer(0), InvalidOperationException);
}

class WeaponMaterialTest : public WeaponLooksTest {
protected:
    WeaponMaterialTest() {
        WeaponMaterialManager::Instance()->Init({WeaponAssetNames::LoadWeaponParameters(WeaponId::AKR12)},
                                                {skin}, {});
    }
    Ref<WeaponMaterialController> Dress(InventoryItemId skinId, int layer) {
        const Ref<Object> model = MakeModel(WeaponId::AKR12);
        const Ref<WeaponMaterialController> weapon = model->FindOrAdd<WeaponMaterialController>();
        weapon->PreInitialize(WeaponId::AKR12);
        weapon->Initialize(skinId);
        weapon->LodGroup()->SetLayer(layer);
        weapon->UpdateMaterial();
        return weapon;
    }
    static std::string Worn(const Ref<WeaponMaterialController>& weapon) {
        return weapon->LodGroup()->MeshRenderers()[0]->SharedMaterial()->Name();
    }
    static void Wait() {
        for (int frame = 0; frame < 10; ++frame) Loop::Step(0.02f);
    }

    const Ref<SkinDefinition> skin = Assets::Load<SkinDefinition>("Inventory/Definitions/AKR12Aurora");
};

TEST_F(WeaponMaterialTest, SkinsAreLoadedOnceWhenTheyAreFirstSeen) {
    const auto plain = Dress(InventoryItemId::None, 0);
    const auto one = Dress(skin->Id(), 0);
    const auto other = Dress(skin->Id(), 0);
    const auto far = Dress(skin->Id(), 1);
    EXPECT_EQ(Worn(one), Worn(plain));
    Wait();
    EXPECT_NE(Worn(one), Worn(plain));
    EXPECT_EQ(Worn(one), Worn(other));
    // Others' weapons have the plainest kind.
    EXPECT_EQ(Worn(far), "AKR12Aurora_Diffuse");
    EXPECT_EQ(log.Count("Loading async resource"), 2);
    // Now it is there at once.
    EXPECT_EQ(Worn(Dress(skin->Id(), 0)), Worn(one));
    EXPECT_EQ(log.Count("Loading async resource"), 2);
}

TEST_F(WeaponMaterialTest, AWeaponThatIsBackInItsPoolTakesNoSkin) {
    const auto weapon = Dress(skin->Id(), 0);
    const std::string before = Worn(weapon);
    weapon->OnReturnToPool();
    const auto unknown = Dress(InventoryItemId(1), 0);
    Wait();
    EXPECT_EQ(Worn(weapon), before);
    EXPECT_EQ(Worn(unknown), before);
    EXPECT_EQ(log.Count("Skin 1 not found"), 1);
}

TEST_F(WeaponMaterialTest, ASkinLooksTheSameHoweverLargeItsWeaponIsShown) {
    TestWindow window{160, 60};
    Object::MakeWith<Camera>("Camera")->SetBackground(CameraBackground::Colour);
    Object& model = Dress(skin->Id(), 0)->GetObject();
    model.SetAngles({0, 90, 0});
    const auto picture = [&](float size) {
        model.SetLocalScale(Vector3::One * size);
        model.SetPosition(Vector3{-0.2f, 0, 0.6f} * size);
        Wait();
        return Screen::Capture();
    };
    const Ref<Texture> small = picture(1), large = picture(4);
    float difference = 0, light = 0;
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 160; ++x) {
            const Colour one = small->Pixel(x, y), other = large->Pixel(x, y);
            difference += std::abs(one.r - other.r) + std::abs(one.g - other.g) + std::abs(one.b - other.b);
            light += one.r + one.g + one.b;
        }
    EXPECT_GT(light, 100);
    EXPECT_LT(difference, 0.08f * light);
}

}  // namespace
}  // namespace game
