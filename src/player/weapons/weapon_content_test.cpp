#include <gtest/gtest.h>

#include "core/assets/resource_loader.h"
#include "engine/base/client.h"
#include "engine/render/mesh.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_event.h"
#include "player/bomb/bomb_sound_parameters.h"
#include "player/grenades/grenade_sound_parameters.h"
#include "player/guns/gun_sound_parameters.h"
#include "player/weapons/weapon_animation_parameters.h"
#include "player/weapons/weapon_asset_names.h"
#include "weapons/bomb_parameters.h"
#include "weapons/gun_parameters.h"
#include "weapons/knife_parameters.h"

namespace game {
namespace {

class WeaponContent : public testing::Test {
protected:
    template <class T>
    static Ref<T> Load(WeaponId id, const char* ending) {
        const std::string name = ToText(id);
        return Assets::Load<T>("Weapons/" + name + "/" + name + ending);
    }

    Client client;
    Client::Scope scope{client};
    std::vector<Ref<WeaponParameters>> all = Assets::LoadAll<WeaponParameters>("Weapons");
};

// Walks all texts of an asset and finds the events that they name.
class EventCheck : public FieldVisitor {
protected:
    void Visit(const char* name, std::string& field) override {
        if (field.starts_with("event:")) EXPECT_NO_THROW(SoundEvent{field}) << field;
    }
};

TEST_F(WeaponContent, IsThereForEachWeapon) {
    for (const char* bank : {"Game", "Weapons"}) Sound::LoadBank(bank);
    EXPECT_EQ(all.size(), 37u);
    for (const Ref<WeaponParameters>& weapon : all) {
        SCOPED_TRACE(weapon->Name());
        EXPECT_EQ(weapon->Name(), ToText(weapon->Id()));
        EXPECT_TRUE(weapon->Sprites().Icon());
        EXPECT_TRUE(weapon->Sprites().Line());
        EXPECT_TRUE(Load<Object>(weapon->Id(), "_Model"));
        EXPECT_TRUE(Load<WeaponAnimationParameters>(weapon->Id(), "_Anim"));
        const Ref<WeaponSoundParameters> sounds = Load<WeaponSoundParameters>(weapon->Id(), "_Sound");
        ASSERT_TRUE(sounds);
        EventCheck check;
        sounds->VisitFields(check);
        EXPECT_EQ(bool(dynamic_cast<GunSoundParameters*>(sounds.Get())),
                  bool(dynamic_cast<GunParameters*>(weapon.Get())));
    }
}

TEST_F(WeaponContent, HasPlacesForStickersAndACounter) {
    for (const Ref<WeaponParameters>& weapon : all) {
        if (!WeaponIdExtensions::IsGun(weapon->Id())) continue;
        SCOPED_TRACE(weapon->Name());
        EXPECT_TRUE(Load<Object>(weapon->Id(), "_Model")->FindDeep("StatTrack"));
        for (int slot = 1; slot <= 4; ++slot) {
            EXPECT_TRUE(WeaponAssetNames::LoadStickerSlot(weapon->Id(), slot, StickerVariant::Default) ||
                        WeaponAssetNames::LoadStickerSlot(weapon->Id(), slot, StickerVariant::Gunlock));
        }
    }
    // Each digit of the counter shows its own number at first.
    const Ref<Mesh> digits = Assets::Load<Mesh>("Inventory/StatTrackDisplay");
    ASSERT_EQ(digits->Coordinates().size(), 24u);
    EXPECT_NEAR(digits->Coordinates()[4].x - digits->Coordinates()[0].x, 0.1f, 1e-5f);
}

// Seconds from the first hit to the last at close range, when all go to the chest.
float TimeToKill(const GunParameters& gun, bool hasArmour) {
    const DamageValues& damage = gun.Damage();
    const int shell = std::max(gun.ShotgunShellParameters().BulletCount(), 1);
    float health = 100;
    int shots = 0;
    for (; health > 0; ++shots) {
        const float part = hasArmour ? gun.ArmorPenetration() / 100 : 1;
        health -= float(damage.ChestAndArmsDamage() * shell) * damage.DistanceDamageMult()(0.05f) * part;
    }
    return float(shots - 1) * 60 / float(gun.FireRate());
}

TEST_F(WeaponContent, KillsAsFastAsItsKindShould) {
    for (const Ref<WeaponParameters>& weapon : all) {
        const GunParameters* gun = dynamic_cast<GunParameters*>(weapon.Get());
        if (!gun) continue;
        SCOPED_TRACE(weapon->Name());
        const float bare = TimeToKill(*gun, false);
        const float armoured = TimeToKill(*gun, true);
        const bool isScoped = gun->SightType() == SightType::SniperScope;
        if (isScoped && gun->FireRate() < 60) {
            EXPECT_EQ(armoured, 0);
        } else if (WeaponIdExtensions::GetGunType(gun->Id()) == GunType::Rifels) {
            EXPECT_GE(bare, 0.2f);
            EXPECT_LE(armoured, 0.6f);
        } else if (WeaponIdExtensions::GetGunType(gun->Id()) == GunType::Pistol) {
            EXPECT_GE(armoured, 0.5f);
        }
    }
}

// Hands move as long as the settings say that an action lasts.
TEST_F(WeaponContent, TakesTheTimeOfItsClips) {
    for (const Ref<WeaponParameters>& weapon : all) {
        std::map<std::string, float> expected;
        if (const auto* gun = dynamic_cast<GunParameters*>(weapon.Get())) {
            expected["Take"] = gun->TakeDuration();
            if (gun->ReloadType() == ReloadType::Magazine) expected["Reload"] = gun->ReloadDuration();
        }
        if (const auto* knife = dynamic_cast<KnifeParameters*>(weapon.Get()))
            expected["Take"] = knife->TakeDuration();
        if (const auto* bomb = dynamic_cast<BombParameters*>(weapon.Get()))
            expected["Plant"] = bomb->PlantDuration();
        for (const WeaponAnimationClip& clip :
             Load<WeaponAnimationParameters>(weapon->Id(), "_Anim")->animationClipList) {
            const std::string& state = clip.sourceAnimationStateNameList[0];
            const auto found = expected.find(state.substr(0, state.find('_')));
            if (found == expected.end()) continue;
            EXPECT_NEAR(clip.clipDuration / clip.clipSpeed, found->second, 0.001f) << state;
            expected.erase(found);
        }
        EXPECT_TRUE(expected.empty()) << weapon->Name();
    }
}

}  // namespace
}  // namespace game
