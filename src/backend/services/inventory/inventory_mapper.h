/*
 * Declares the conversions between the back end's inventory and currency messages and the game's
 * types. Those for whole messages derive from MessageMapper and convert one message in ToOriginal;
 * the inventory service also converts lists of items with ToOriginalList. Properties and currency
 * amounts have static functions instead, in both directions, which the other mappers and the
 * service call directly. Only InventoryItemMapper holds data, the definitions to which it links
 * its items.
 */
#pragma once

#include "backend/rpc/message_mapper.h"
#include "backend/schema/currency_message.pb.h"
#include "backend/schema/inventory_message.pb.h"
#include "backend/services/inventory/orvex_inventory_item.h"
#include "backend/services/inventory/orvex_item_property_definitions.h"

namespace game {

class InventoryItemDefinitionMapper
    : public MessageMapper<schema::inventory::InventoryItemDefinition, OrvexInventoryItemDefinition> {
public:
    // DuplicateKeyException when a currency comes twice in a price.
    std::shared_ptr<OrvexInventoryItemDefinition> ToOriginal(
        const schema::inventory::InventoryItemDefinition& proto) const override;
};

// Converts single properties between the variant and a message that has a type and one field for
// each kind of value.
class ItemPropertyMapper {
public:
    // ArgumentOutOfRangeException for a type that the client doesn't know.
    static OrvexInventoryItemProperty ToOriginal(const schema::inventory::InventoryItemProperty& proto);
    // Sets the type together with the one field that belongs to it, so that ToOriginal gives the
    // same value back.
    static schema::inventory::InventoryItemProperty ToProto(const OrvexInventoryItemProperty& property);

    // The entries of a message's map.
    template <class Entries>
    static std::shared_ptr<OrvexInventoryItemProperties> ToProperties(const Entries& entries) {
        OrvexInventoryItemProperties::Map properties;
        // The last of several entries with the same key wins. One entry of an unknown type throws,
        // and then there are no properties at all.
        for (const auto& entry : entries) properties.insert_or_assign(entry.key(), ToOriginal(entry.value()));
        // They become the received properties; a new item has no pending changes.
        return std::make_shared<OrvexInventoryItemProperties>(std::move(properties));
    }
};

class InventoryItemMapper : public MessageMapper<schema::inventory::InventoryItem, OrvexInventoryItem> {
public:
    // Items find their definitions in these, or have none.
    explicit InventoryItemMapper(std::shared_ptr<const OrvexInventoryItemDefinitions> definitions)
        : definitions(std::move(definitions)) {}
    std::shared_ptr<OrvexInventoryItem> ToOriginal(
        const schema::inventory::InventoryItem& proto) const override;

private:
    // Must not be null, as ToOriginal looks into it without a check. Sharing it keeps these
    // definitions alive while the service takes over others.
    const std::shared_ptr<const OrvexInventoryItemDefinitions> definitions;
};

// Converts lists of amounts. The game keeps one amount for each currency, while a list could name
// the same one again.
class CurrencyAmountsMapper {
public:
    // DuplicateKeyException when a currency comes twice.
    template <class Beans>
    static OrvexCurrencyAmounts ToOriginal(const Beans& beans) {
        std::map<int32_t, float> amounts;
        for (const schema::currency::CurrencyAmount& amount : beans) {
            // emplace doesn't overwrite. Currency 1 with 5 and again with 3 throws, rather than
            // ending as 5, 3 or 8.
            if (!amounts.emplace(amount.currencyid(), amount.value()).second) {
                throw DuplicateKeyException("Currency " + std::to_string(amount.currencyid()) +
                                            " comes twice");
            }
        }
        return OrvexCurrencyAmounts(std::move(amounts));
    }
    static std::vector<schema::currency::CurrencyAmount> ToProto(const OrvexCurrencyAmounts& amounts);
};

class ItemPropertyDefinitionMapper : public MessageMapper<schema::inventory::InventoryItemPropertyDefinition,
                                                          OrvexInventoryItemPropertyDefinition> {
public:
    // ArgumentOutOfRangeException for numbers that the client doesn't know.
    std::shared_ptr<OrvexInventoryItemPropertyDefinition> ToOriginal(
        const schema::inventory::InventoryItemPropertyDefinition& proto) const override;
};

}  // namespace game
