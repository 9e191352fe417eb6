/*
 * Turns an identifier into its index in the sorted name list by binary search, and an index back
 * into the identifier.
 */
#include "inventory/inventory_item_id_table.h"

#include <algorithm>

namespace game {

static constexpr std::span<const EnumName> all = InventoryItemIdEnumNames;
// With less_equal two equal neighbours count as unsorted, so this also rules out duplicates. The
// size limit makes each index fit in int16_t.
static_assert(std::ranges::is_sorted(all, std::ranges::less_equal(), &EnumName::value) &&
              all.size() <= INT16_MAX);

int16_t InventoryItemIdTable::GetShortId(InventoryItemId id) {
    const auto found = std::ranges::lower_bound(all, int64_t(id), {}, &EnumName::value);
    return found != all.end() && found->value == int64_t(id) ? int16_t(found - all.begin()) : int16_t(0);
}

InventoryItemId InventoryItemIdTable::GetInventoryItemId(int16_t shortId) {
    // The sign is checked first, since -1 would become a huge size_t.
    return shortId >= 0 && size_t(shortId) < all.size() ? InventoryItemId(all[size_t(shortId)].value)
                                                        : InventoryItemId::None;
}

}  // namespace game
