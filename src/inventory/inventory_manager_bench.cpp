#include <benchmark/benchmark.h>

#include "inventory/inventory_extension.h"
#include "inventory/rich_player.h"

namespace game {
namespace {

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
