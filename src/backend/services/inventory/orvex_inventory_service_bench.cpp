/*
 * Measures how long the inventory service takes to load a large inventory through a real
 * connection. A scripted peer answers the three requests for item definitions, owned items and
 * property definitions, and a client connects to it before the service is made. The timed loop
 * then repeats the whole load on one service, and a count at the end proves that the items
 * arrived.
 */
#include "backend/services/inventory/orvex_inventory_service.h"

#include <benchmark/benchmark.h>

#include "backend/rpc/client_service.h"
#include "backend/rpc/scripted_peer.h"
#include "backend/schema/inventory_message.pb.h"

namespace game {
namespace {

// 5000 items of 300 definitions, each with a counter, over a loopback connection.
void LoadInventoryOf5000(benchmark::State& state) {
    ScriptedPeer peer;
    peer.Answer("InventoryRemoteService.getInventoryItemDefinitions", [](const auto&, auto& response) {
        for (int i = 0; i < 300; ++i) {
            schema::inventory::InventoryItemDefinition definition;
            definition.set_id(40000 + i);
            definition.set_displayname("Skin " + std::to_string(i));
            for (const char* name : {"value", "collection", "craftable"}) {
                auto* property = definition.add_properties();
                property->set_key(name);
                property->set_value("1");
            }
            response.mutable_return_()->add_array(definition.SerializeAsString());
        }
    });
    schema::inventory::PlayerInventory owned;
    for (int i = 0; i < 5000; ++i) {
        auto* item = owned.add_inventoryitems();
        item->set_id(i + 1);
        // The remainder spreads the items evenly over the definitions: items 1 and 301 both get
        // 40000 and item 300 gets 40299, so none refers to an unknown definition.
        item->set_itemdefinitionid(40000 + i % 300);
        item->set_quantity(1);
        auto* property = item->add_properties();
        property->set_key("stattrack_value");
        property->mutable_value()->set_intvalue(i);
    }
    peer.Answer("InventoryRemoteService.getPlayerInventory",
                [bytes = owned.SerializeAsString()](const auto&, auto& response) {
                    response.mutable_return_()->set_one(bytes);
                });
    peer.Answer("InventoryRemoteService.getInventoryItemPropertyDefinitions",
                [](const auto&, auto& response) { response.mutable_return_(); });

    Client client;
    const Client::Scope scope(client);
    ClientService connection;
    connection.Connect("127.0.0.1", peer.Port());
    const Ref<OrvexInventoryService> inventory = MakeRef<OrvexInventoryService>(connection);
    // From the second round on, the service already holds an inventory that the load has to
    // replace.
    for (auto _ : state) inventory->Load();
    if (inventory->GetInventoryItems().size() != 5000) state.SkipWithError("Items are missing");
}
// Waiting for the peer costs this thread no CPU time, so wall time is what counts.
BENCHMARK(LoadInventoryOf5000)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace game
