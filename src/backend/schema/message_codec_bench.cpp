/*
 * Times Encode and Decode on an inventory of 5000 items, in milliseconds. The inventory, and for
 * decoding its bytes too, is made before the timed loop, so only the codec call and the making and
 * freeing of its result are counted.
 */
#include <benchmark/benchmark.h>

#include "backend/schema/inventory_message.pb.h"
#include "backend/schema/message_codec.h"

namespace game::schema {
namespace {

inventory::PlayerInventory MakeInventory(int items) {
    inventory::PlayerInventory inventory;
    for (int i = 0; i < items; ++i) {
        auto* item = inventory.add_inventoryitems();
        item->set_id(i + 1);
        // Definitions repeat after 300 items, from 40000 to 40299. Each of these numbers takes
        // three bytes as a varint.
        item->set_itemdefinitionid(40000 + i % 300);
        item->set_quantity(1);
        item->set_date(1700000000000);
        auto* property = item->add_properties();
        property->set_key("stattrack_value");
        property->mutable_value()->set_intvalue(i);
    }
    return inventory;
}

void EncodeInventoryOf5000(benchmark::State& state) {
    const inventory::PlayerInventory inventory = MakeInventory(5000);
    for (auto _ : state) benchmark::DoNotOptimize(Encode(inventory));
}
BENCHMARK(EncodeInventoryOf5000)->Unit(benchmark::kMillisecond);

void DecodeInventoryOf5000(benchmark::State& state) {
    const std::string bytes = Encode(MakeInventory(5000));
    for (auto _ : state) benchmark::DoNotOptimize(Decode<inventory::PlayerInventory>(bytes));
}
BENCHMARK(DecodeInventoryOf5000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game::schema
