/*
 * Signs in a player with a large generated inventory, all answered in memory. RichPlayer registers
 * the services over RichBackEnd, loads the inventory service and then makes the manager.
 * RichBackEnd picks each answer by method name and works out its data from the ids, so every run
 * gets the same items.
 */
#pragma once

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/rpc_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "inventory/inventory_manager.h"

namespace game {

// A back end whose player has 5,000 of all the skins, stickers and medals that there are.
class RichBackEnd : public RpcClient {
public:
    BinaryValue Call(std::string_view, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken&) override {
        // Made without a client, as it serves only to compare method names and to wrap the
        // answers.
        InventoryRemoteService remote(nullptr);
        if (method == remote.GetInventoryItemDefinitions.Name()) {
            return remote.GetInventoryItemDefinitions.Answer(params, [] {
                std::vector<schema::inventory::InventoryItemDefinition> definitions;
                for (const EnumName& name : InventoryItemIdEnumNames) {
                    auto& definition = definitions.emplace_back();
                    definition.set_id(int32_t(name.value));
                    auto* value = definition.add_properties();
                    value->set_key("value");
                    // The remainder spreads the definitions over the values 0 to 6; number 51 gets
                    // 2.
                    value->set_value(std::to_string(name.value % 7));
                }
                return definitions;
            });
        }
        if (method == remote.GetPlayerInventory.Name()) {
            return remote.GetPlayerInventory.Answer(params, [] {
                schema::inventory::PlayerInventory owned;
                // Goes through the names after the first 51 in steps of 7, wrapping round. If
                // there were 151 names, id 1 would take index 58 and id 20 would take 51 + 140 %
                // 100 = 91. The table must hold more than 51 names, or the remainder has no valid
                // divisor.
                for (int id = 1; id <= 5000; ++id) {
                    // Definitions that the client doesn't have come first.
                    const auto& name =
                        InventoryItemIdEnumNames[51 + id * 7 % (std::size(InventoryItemIdEnumNames) - 51)];
                    auto* item = owned.add_inventoryitems();
                    item->set_id(id);
                    item->set_itemdefinitionid(int32_t(name.value));
                    item->set_quantity(1);
                    // Every tenth item has no flags: 500 of the 5,000, while the other 4,500 have
                    // 2.
                    item->set_flags(id % 10 ? 2 : 0);
                }
                // No amount is set, so it stays at the field's default.
                owned.add_currencies()->set_currencyid(102);
                return owned;
            });
        }
        // Any other method ends up here, so a call that expects another type of answer needs its
        // own branch above.
        return remote.GetInventoryItemPropertyDefinitions.Answer(
            params, [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
    }
    // This back end raises no events, so listeners need not be kept.
    void AddEventListener(const std::shared_ptr<RpcEventListener>&) override {}
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>&) override {}
};

// A client in which this player is signed in.
struct RichPlayer {
    RichPlayer() {
        Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
        OrvexPlayerApi::Init("game", "1.0", Platform::Android);
        OrvexPlayerApi& api = OrvexPlayerApi::Instance();
        api.AddService<OrvexPlayerService>(backEnd)->Player = std::make_shared<OrvexPlayer>();
        service = api.AddService<OrvexInventoryService>(backEnd);
        service->Load();
        service->PostLoad();
        InventoryManager::Init();
        inventory = InventoryManager::Instance();
    }

    // Members are made in this order before the constructor's body runs, so the client's scope is
    // already in place there. They are destroyed in reverse, so the back end outlives the
    // references to the service and the manager.
    RichBackEnd backEnd;
    Client client;
    Client::Scope scope{client};
    Ref<OrvexInventoryService> service;
    Ref<InventoryManager> inventory;
};

}  // namespace game
