#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The kinds of items that the client can show, by the back end's numbers. The list is made by
// content/inventory.py, in ascending order: InventoryItemIdTable counts on it.
enum class InventoryItemId : int32_t {
    None = 0,
#define ITEM(name, number) name = number,
#include "inventory/inventory_item_ids.inc"
#undef ITEM
};

inline constexpr EnumName InventoryItemIdEnumNames[] = {
    {"None", InventoryItemId::None},
#define ITEM(name, number) {#name, InventoryItemId::name},
#include "inventory/inventory_item_ids.inc"
#undef ITEM
};
constexpr std::span<const EnumName> EnumNamesOf(InventoryItemId) {
    return InventoryItemIdEnumNames;
}

}  // namespace game
