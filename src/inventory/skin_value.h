#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The rarity of a skin, a sticker or a badge.
enum class SkinValue : int32_t { None, Common, Uncommon, Rare, Epic, Legendary, Arcane };
ENUM_NAMES(SkinValue, {"None", SkinValue::None}, {"Common", SkinValue::Common},
           {"Uncommon", SkinValue::Uncommon}, {"Rare", SkinValue::Rare}, {"Epic", SkinValue::Epic},
           {"Legendary", SkinValue::Legendary}, {"Arcane", SkinValue::Arcane});

enum class BadgeValue : int32_t { None = 0, Uncommon = 2, Rare, Epic, Legendary, Arcane };
ENUM_NAMES(BadgeValue, {"None", BadgeValue::None}, {"Uncommon", BadgeValue::Uncommon},
           {"Rare", BadgeValue::Rare}, {"Epic", BadgeValue::Epic}, {"Legendary", BadgeValue::Legendary},
           {"Arcane", BadgeValue::Arcane});

}  // namespace game
