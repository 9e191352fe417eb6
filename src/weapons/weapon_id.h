#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// Everything that a hand can hold or a body wear. One byte on the wire; the names are also those of folders
// and files. The block that a number falls in tells the kind: pistols below 20, submachine guns below 40,
// rifles below 60, shotguns below 70, knives below 90, grenades below 100, then equipment.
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

struct WeaponIdExtensions {
    static constexpr bool IsKnife(WeaponId id) { return uint8_t(id) >= 70 && uint8_t(id) < 90; }
};

}  // namespace game
