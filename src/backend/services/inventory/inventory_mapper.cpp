/*
 * Turns inventory messages of the back end into the game's own types, and properties and currency
 * amounts also back into messages. The mappers build on each other: definitions take their prices
 * from CurrencyAmountsMapper, and items take their properties from ItemPropertyMapper. Numbers of
 * types that aren't known here throw instead of getting a default value.
 */
#include "backend/services/inventory/inventory_mapper.h"

#include <array>

namespace game {

using schema::inventory::InventoryItemProperty;

std::shared_ptr<OrvexInventoryItemDefinition> InventoryItemDefinitionMapper::ToOriginal(
    const schema::inventory::InventoryItemDefinition& proto) const {
    auto definition = std::make_shared<OrvexInventoryItemDefinition>();
    definition->Id = proto.id();
    definition->DisplayName = proto.displayname();
    // The detour over OrvexCurrencyAmounts brings its check: a currency that comes twice throws.
    // In the properties below, a later entry with the same key would replace the earlier one.
    definition->BuyPrice = CurrencyAmountsMapper::ToOriginal(proto.buyprice()).Amounts();
    definition->SellPrice = CurrencyAmountsMapper::ToOriginal(proto.sellprice()).Amounts();
    for (const auto& entry : proto.properties()) definition->Properties[entry.key()] = entry.value();
    definition->CanBeTraded = proto.canbetraded();
    return definition;
}

OrvexInventoryItemProperty ItemPropertyMapper::ToOriginal(const InventoryItemProperty& proto) {
    // The type says which of the message's value fields counts; the others aren't looked at. The
    // C++ type of the field then selects the alternative of the variant, on which the typed
    // getters of OrvexInventoryItemProperties depend.
    switch (proto.type()) {
        case schema::inventory::INT:
            return proto.intvalue();
        case schema::inventory::FLOAT:
            return proto.floatvalue();
        case schema::inventory::STRING:
            return proto.stringvalue();
        case schema::inventory::BOOLEAN:
            return proto.booleanvalue();
        default:
            throw ArgumentOutOfRangeException("type", std::to_string(proto.type()));
    }
}

InventoryItemProperty ItemPropertyMapper::ToProto(const OrvexInventoryItemProperty& property) {
    InventoryItemProperty proto;
    if (const int32_t* number = std::get_if<int32_t>(&property)) {
        proto.set_type(schema::inventory::INT);
        proto.set_intvalue(*number);
    } else if (const float* real = std::get_if<float>(&property)) {
        proto.set_type(schema::inventory::FLOAT);
        proto.set_floatvalue(*real);
    } else if (const std::string* text = std::get_if<std::string>(&property)) {
        proto.set_type(schema::inventory::STRING);
        proto.set_stringvalue(*text);
    } else {
        // Only bool is left here. Another alternative in the variant needs its own branch above,
        // else std::get throws std::bad_variant_access for it.
        proto.set_type(schema::inventory::BOOLEAN);
        proto.set_booleanvalue(std::get<bool>(property));
    }
    return proto;
}

std::shared_ptr<OrvexInventoryItem> InventoryItemMapper::ToOriginal(
    const schema::inventory::InventoryItem& proto) const {
    auto item = std::make_shared<OrvexInventoryItem>();
    const auto definition = definitions->find(proto.itemdefinitionid());
    // An item with an unknown definition is still made, with a null Definition. Code that needs
    // the definition has to check, as SellInventoryItems does.
    if (definition != definitions->end()) item->Definition = definition->second;
    item->Id = proto.id();
    item->Quantity = proto.quantity();
    item->Flags = proto.flags();
    item->Date = proto.date();
    item->ItemProperties = ItemPropertyMapper::ToProperties(proto.properties());
    return item;
}

std::vector<schema::currency::CurrencyAmount> CurrencyAmountsMapper::ToProto(
    const OrvexCurrencyAmounts& amounts) {
    std::vector<schema::currency::CurrencyAmount> protos;
    // Amounts() is a copy taken under its lock, so the amounts may change meanwhile. The messages
    // come in ascending order of the currency ids.
    for (const auto& [currencyId, amount] : amounts.Amounts()) {
        protos.emplace_back().set_currencyid(currencyId);
        protos.back().set_value(amount);
    }
    return protos;
}

std::shared_ptr<OrvexInventoryItemPropertyDefinition> ItemPropertyDefinitionMapper::ToOriginal(
    const schema::inventory::InventoryItemPropertyDefinition& proto) const {
    using Type = OrvexItemPropertyDefinitionType;
    using SetBy = OrvexItemPropertySetByType;
    // The types in the order of the back end's numbers.
    constexpr std::array types{Type::Integer, Type::Float, Type::String, Type::Boolean};
    // Indexed by the back end's number as well: 0 is GameServer, 1 is OfficialGameServer, 2 is
    // Client. A new value has to be put at the place of its number.
    constexpr std::array setters{SetBy::GameServer, SetBy::OfficialGameServer, SetBy::Client};
    // As size_t a negative number becomes a huge one, so the single comparison with the size
    // catches both ends. A property type of 2 gives String; 4 and -1 throw.
    const size_t type = size_t(proto.propertytype()), setBy = size_t(proto.setbytype());
    if (type >= types.size()) {
        throw ArgumentOutOfRangeException("propertyType", std::to_string(proto.propertytype()));
    }
    if (setBy >= setters.size()) {
        throw ArgumentOutOfRangeException("propertySetByType", std::to_string(proto.setbytype()));
    }
    return std::make_shared<OrvexInventoryItemPropertyDefinition>(
        OrvexInventoryItemPropertyDefinition{proto.name(), types[type], proto.saveintrade(), setters[setBy]});
}

}  // namespace game
