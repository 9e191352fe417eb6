#include "inventory/inventory_manager.h"

#include <benchmark/benchmark.h>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/rpc_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "inventory/inventory_extension.h"

namespace game {
namespace {

// A back end whose player has 5,000 of all the skins, stickers and medals that there are.
class RichBackEnd : public RpcClient {
public:
    BinaryValue Call(std::string_view, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken&) override {
        InventoryRemoteService remote(nullptr);
        if (method == remote.GetInventoryItemDefinitions.Name()) {
            return remote.GetInventoryItemDefinitions.Answer(params, [] {
                std::vector<schema::inventory::InventoryItemDefinition> definitions;
                for (const EnumName& name : InventoryItemIdEnumNames) {
                    auto& definition = definitions.emplace_back();
                    definition.set_id(int32_t(name.value));
                    auto* value = definition.add_properties();
                    value->set_key("value");
                    value->set_value(std::to_string(name.value % 7));
                }
                return definitions;
            });
        }
        if (method == remote.GetPlayerInventory.Name()) {
            return remote.GetPlayerInventory.Answer(params, [] {
                schema::inventory::PlayerInventory owned;
                for (int id = 1; id <= 5000; ++id) {
                    // Those without a definition of the client come first.
                    const auto& name =
                        InventoryItemIdEnumNames[51 + id * 7 % (std::size(InventoryItemIdEnumNames) - 51)];
                    auto* item = owned.add_inventoryitems();
                    item->set_id(id);
                    item->set_itemdefinitionid(int32_t(name.value));
                    item->set_quantity(1);
                    item->set_flags(id % 10 ? 2 : 0);
                }
                owned.add_currencies()->set_currencyid(102);
                return owned;
            });
        }
        return remote.GetInventoryItemPropertyDefinitions.Answer(
            params, [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
    }
    void AddEventListener(const std::shared_ptr<RpcEventListener>&) override {}
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>&) override {}
};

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

    RichBackEnd backEnd;
    Client client;
    Client::Scope scope{client};
    Ref<OrvexInventoryService> service;
    Ref<InventoryManager> inventory;
};

void SortedInventoryOf5000(benchmark::State& state) {
    RichPlayer player;
    for (auto _ : state) {
        OrvexInventoryItems items = player.inventory->GetInventoryItems();
        InventoryExtension::Sort(items);
        if (items.size() != 5000) state.SkipWithError("Items are missing");
    }
}
BENCHMARK(SortedInventoryOf5000)->Unit(benchmark::kMillisecond);

// From the back end's answer to the screen that hears of it and looks at the item.
void ChangeOneItemOf5000(benchmark::State& state) {
    RichPlayer player;
    int heard = 0;
    player.inventory->InventoryItemsUpdatedEvent.Add(
        [&] { heard += player.inventory->GetInventoryItem(2500)->Quantity; });
    const auto item = player.service->GetInventoryItem(2500);
    for (auto _ : state) {
        InventoryOps change = player.service->CreateInventoryOps();
        change.Set(item);
        change.Apply();
        player.client.Queue().Run();
    }
    if (heard != int(state.iterations())) state.SkipWithError("Changes are missing");
}
BENCHMARK(ChangeOneItemOf5000)->Unit(benchmark::kMicrosecond);

// What else has to be taken off for it.
void EquipOneItemOf5000(benchmark::State& state) {
    RichPlayer player;
    const OrvexInventoryItems skins = player.inventory->GetSkinInventoryItems();
    for (auto _ : state) {
        benchmark::DoNotOptimize(player.inventory->GetEquippedFlagsFor(*skins[100], Team::Ct));
    }
}
BENCHMARK(EquipOneItemOf5000)->Unit(benchmark::kMicrosecond);

// In a client that has loaded nothing yet.
void StartInventoryManager(benchmark::State& state) {
    for (auto _ : state) {
        Client client;
        const Client::Scope scope(client);
        Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
        InventoryManager::Init();
    }
}
BENCHMARK(StartInventoryManager)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
