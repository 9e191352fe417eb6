#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/base/worked_time.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/scroll_area.h"
#include "inventory/rich_player.h"
#include "items/inventory_tab_controller.h"

namespace game {
namespace {

struct InventoryScreen {
    InventoryScreen() {
        tab->Init();
        tab->Open();
        for (int i = 0; i < 10; ++i) Loop::Step(1.0f / 60);
    }

    RichPlayer player;
    const Ref<Object> canvas{&Object::MakeWith<Canvas>("Canvas")->GetObject()};
    const Ref<InventoryTabController> tab =
        Assets::Load<Object>("UI/Items/InventoryTab")->Clone(canvas)->Find<InventoryTabController>();
};

// Frames of the inventory while a player flings it from one end to the other, three rows in each: without
// drawing them. The first way down also loads the pictures of all items. None may take longer than 8 ms.
void ScrollInventoryOf5000(benchmark::State& state) {
    InventoryScreen screen;
    const Ref<ScrollArea> area = screen.tab->GetObject().FindInChildren<ScrollArea>();
    Object& content = area->Content()->GetObject();
    double longest = 0;
    for (auto _ : state) {
        content.SetLocalPosition(content.LocalPosition() + Vector3{0, 900, 0});
        if (area->HeightBelow() < 1000) area->SetVerticalPosition(1);
        const double start = WorkedMilliseconds();
        Loop::Step(1.0f / 60);
        longest = std::max(longest, WorkedMilliseconds() - start);
    }
    state.counters["longest_ms"] = longest;
    if (longest > 8) state.SkipWithError("A frame took longer than 8 ms");
}
BENCHMARK(ScrollInventoryOf5000)->Iterations(2000)->Unit(benchmark::kMicrosecond);

// How long the list takes when it is opened, and after each change of an item.
void OpenInventoryOf5000(benchmark::State& state) {
    InventoryScreen screen;
    for (auto _ : state) {
        screen.player.inventory->InventoryItemsUpdatedEvent();
        Loop::Step(1.0f / 60);
    }
}
BENCHMARK(OpenInventoryOf5000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
