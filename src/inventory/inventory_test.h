/*
 * Runs the inventory service and manager against answers held in memory. The constructor registers
 * the services and the answers; a test then fills the data with Define and Own and calls Start.
 * The answers read the fixture's members when a call comes in, not when they are registered. Flag
 * changes and exchanges are written down as text, which TakeSent hands over.
 */
#pragma once

#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "engine/base/log.h"
#include "inventory/inventory_manager.h"

namespace game {

// An inventory manager over the real content, and a scripted back end whose items and definitions a test
// adds.
class InventoryTest : public ServiceTest {
protected:
    InventoryTest() {
        // The player is set by hand, since Start loads only the inventory service.
        Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>();
        service = Add<OrvexInventoryService>();
        backEnd.Answer(&InventoryRemoteService::GetInventoryItemDefinitions, [this] { return definitions; });
        backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions,
                       [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
        backEnd.Answer(&InventoryRemoteService::GetPlayerInventory, [this] { return owned; });
        // Each call adds one string, with a space after every entry: flags 2 for item 5 and 0 for
        // item 6 give "5:2 6:0 ". The owned items stay as they were.
        backEnd.Answer(&InventoryRemoteService::SetInventoryItemFlags,
                       [this](const schema::inventory::ItemFlags& flags) {
                           std::string text;
                           for (const auto& entry : flags.flags()) {
                               text +=
                                   std::to_string(entry.key()) + ":" + std::to_string(entry.value()) + " ";
                           }
                           sent.push_back(text);
                       });
        backEnd.Answer(
            &InventoryRemoteService::ExchangeInventoryItems,
            [this](const std::string& code, const std::vector<schema::currency::CurrencyAmount>& pays,
                   const std::vector<int32_t>& items) {
                // Amounts are cut to whole numbers: code "a", 2.5 of currency 101 and items 7 and
                // 8 give "a 101=2 7 8".
                std::string text = code;
                for (const auto& amount : pays) {
                    text +=
                        " " + std::to_string(amount.currencyid()) + "=" + std::to_string(int(amount.value()));
                }
                for (const int32_t item : items) text += " " + std::to_string(item);
                sent.push_back(text);
                // The result is empty and nothing in owned changes, so a test sees the request but
                // no items gained or spent.
                return schema::inventory::ExchangeResult();
            });
        for (const int currency : {101, 102}) {
            auto* amount = owned.add_currencies();
            amount->set_currencyid(currency);
            amount->set_value(100);
        }
    }

    // The display name follows from the id, so 7 becomes "Item7". Without prices the definition
    // has no buy price entries at all.
    void Define(int32_t id, const std::map<std::string, std::string>& properties,
                const std::map<int32_t, float>& prices = {}) {
        auto& definition = definitions.emplace_back();
        definition.set_id(id);
        definition.set_displayname("Item" + std::to_string(id));
        for (const auto& [key, value] : properties) {
            auto* property = definition.add_properties();
            property->set_key(key);
            property->set_value(value);
        }
        for (const auto& [currency, price] : prices) {
            auto* amount = definition.add_buyprice();
            amount->set_currencyid(currency);
            amount->set_value(price);
        }
    }
    // Nothing is checked against the definitions, so an item may refer to one that was never
    // defined.
    void Own(int32_t id, int32_t definition, int32_t flags = 0) {
        auto* item = owned.add_inventoryitems();
        item->set_id(id);
        item->set_itemdefinitionid(definition);
        item->set_quantity(1);
        item->set_flags(flags);
    }
    // Signs in and makes the manager.
    InventoryManager& Start() {
        // Add definitions and items before this. The answers return copies, so later additions are
        // not in those already given.
        service->Load();
        service->PostLoad();
        InventoryManager::Init();
        return *InventoryManager::Instance();
    }
    // The result is dereferenced unchecked, so the id must be of an item that the service has
    // loaded.
    const OrvexInventoryItem& Item(int32_t id) { return *service->GetInventoryItem(id); }
    // The exchange leaves an empty list behind, so each call returns only what was sent since the
    // one before.
    std::vector<std::string> TakeSent() { return std::exchange(sent, {}); }

    std::vector<schema::inventory::InventoryItemDefinition> definitions;
    schema::inventory::PlayerInventory owned;
    // What the back end was asked for: flags as "item:flags", exchanges as code, currencies and items.
    std::vector<std::string> sent;
    Ref<OrvexInventoryService> service;
};

}  // namespace game
