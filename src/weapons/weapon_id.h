#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The numbers of weapons: everything that a hand can hold or a body wear. One byte on the wire; the names are
// also those of folders and files. The block that a number falls in tells the kind: pistols below 20,
// submachine guns below 40, rifles below 60, shotguns below 70, knives below 90, grenades below 100, then
// equipment.
// clang-format off
#define WEAPON_IDS(EACH)                                                                                        \
    EACH(G22, 11) EACH(USP, 12) EACH(P350, 13) EACH(Deagle, 15) EACH(Tec9, 16) EACH(FiveSeven, 17)              \
    EACH(UMP45, 32) EACH(MP7, 34) EACH(P90, 35) EACH(MP5, 36)                                                   \
    EACH(AKR, 44) EACH(AKR12, 45) EACH(M4, 46) EACH(M16, 47) EACH(FAMAS, 48) EACH(FnFal, 49)                    \
    EACH(AWM, 51) EACH(M40, 52) EACH(M110, 53) EACH(SM1014, 62) EACH(FabM, 63)                                  \
    EACH(Knife, 70) EACH(KnifeBayonet, 71) EACH(KnifeKarambit, 72) EACH(jKommando, 73) EACH(KnifeButterfly, 75) \
    EACH(FlipKnife, 77) EACH(KunaiKnife, 78) EACH(ScorpionKnife, 79) EACH(CandyCane, 82) EACH(KnifeSting, 88)   \
    EACH(GrenadeHE, 91) EACH(GrenadeSmoke, 92) EACH(GrenadeFlash, 93) EACH(GrenadeSnowball, 99)                 \
    EACH(Bomb, 100) EACH(Defuser, 101) EACH(DefuseKit, 102) EACH(Vest, 110) EACH(VestAndHelmet, 111)
// clang-format on

#define WEAPON_ID(name, number) name = number,
enum class WeaponId : uint8_t { WEAPON_IDS(WEAPON_ID) };
#undef WEAPON_ID

#define WEAPON_NAME(name, number) {#name, WeaponId::name},
ENUM_NAMES(WeaponId, WEAPON_IDS(WEAPON_NAME));
#undef WEAPON_NAME

// The kind of a gun; rewards and sounds differ by it.
enum class GunType : uint8_t { None, Pistol, Heavy, Smg, Rifels, Shotgun };
ENUM_NAMES(GunType, {"None", GunType::None}, {"Pistol", GunType::Pistol}, {"Heavy", GunType::Heavy},
           {"Smg", GunType::Smg}, {"Rifels", GunType::Rifels}, {"Shotgun", GunType::Shotgun});

// The weapon slots of a player: one thing in each. Grenades have those from Grenades on, by their kind.
struct WeaponSlot {
    static constexpr uint8_t LargeGun = 1;
    static constexpr uint8_t Pistol = 2;
    static constexpr uint8_t Knife = 3;
    static constexpr uint8_t Equipment = 4;
    static constexpr uint8_t Grenades = 5;
    static constexpr uint8_t Last = 8;
};

// Tells the kind of a weapon by its number. Numbers without a name have one as well.
struct WeaponIdExtensions {
    static constexpr uint8_t GetSlot(WeaponId id) {
        const uint8_t number = uint8_t(id);
        if (number < 20) return WeaponSlot::Pistol;
        if (number < 70) return WeaponSlot::LargeGun;
        if (number < 90) return WeaponSlot::Knife;
        if (number > 99) return WeaponSlot::Equipment;
        return number >= 91 && number <= 93 ? number - 91 + WeaponSlot::Grenades : WeaponSlot::Last;
    }
    // The kind of a gun. Never Heavy; None for what is no gun.
    static constexpr GunType GetGunType(WeaponId id) {
        const uint8_t number = uint8_t(id);
        if (number < 20) return GunType::Pistol;
        if (number < 40) return GunType::Smg;
        if (number < 60) return GunType::Rifels;
        return number < 70 ? GunType::Shotgun : GunType::None;
    }
    static constexpr bool IsGun(WeaponId id) { return uint8_t(id) < 70; }
    static constexpr bool IsKnife(WeaponId id) { return uint8_t(id) >= 70 && uint8_t(id) < 90; }
    static constexpr bool IsGrenade(WeaponId id) { return uint8_t(id) >= 91 && uint8_t(id) < 100; }
    // Whether it is a grenade of an event, such as snowballs; only they can be without number.
    static constexpr bool IsSpecialGrenade(WeaponId id) { return uint8_t(id) >= 95 && uint8_t(id) < 100; }
};

}  // namespace game
