#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The collections of items that belong together. The names are also in the back end's definitions and, in
// lower or upper case, in its recipe codes.
// clang-format off
#define COLLECTION_IDS(EACH)                                                                         \
    EACH(None) EACH(Assistance) EACH(Origin) EACH(Veteran2018) EACH(Furious) EACH(Nameless)          \
    EACH(Rival)                                                                                      \
    EACH(Veteran2019) EACH(Event2Years) EACH(Fable) EACH(Competitive) EACH(Halloween_2019)           \
    EACH(NewYear2020) EACH(Veteran2020) EACH(Scorpion) EACH(Project_Z9) EACH(Rainbow) EACH(Revival)  \
    EACH(Halloween_2020) EACH(New_Year_2021) EACH(Veteran2021) EACH(Travelers_Bag) EACH(Event4Years) \
    EACH(Empire) EACH(Dragon_Rise) EACH(Cursed_Souls) EACH(Winter_Fun_2022) EACH(Veteran2022)        \
    EACH(Event5Years) EACH(Sharp) EACH(Legends) EACH(Project_Pandora) EACH(Splash)                   \
    EACH(Hot_Winter_Party_2023) EACH(Skirmora_2) EACH(Veteran_2023) EACH(Fireborn) EACH(Revenge)     \
    EACH(Space_Vision) EACH(Sunstrike) EACH(Flow) EACH(MoonLight) EACH(Outcast)
// clang-format on

#define COLLECTION_ID(name) name,
enum class CollectionId : int32_t { COLLECTION_IDS(COLLECTION_ID) };
#undef COLLECTION_ID

#define COLLECTION_NAME(name) {#name, CollectionId::name},
ENUM_NAMES(CollectionId, COLLECTION_IDS(COLLECTION_NAME));
#undef COLLECTION_NAME

}  // namespace game
