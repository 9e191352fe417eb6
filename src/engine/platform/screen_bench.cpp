#include <benchmark/benchmark.h>

#include "engine/base/allocations_bench.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/text.h"

namespace game {
namespace {

// Each is drawn as well, which takes far longer than what is measured.
constexpr int frames = 500;

// 300 widgets: 100 rows of a grid, each a button with a panel, an icon and a caption.
struct FullScreen {
    Client client;
    Client::Scope scope{client};
    TestWindow window{1280, 720};
    std::vector<Ref<Text>> texts;
    Ref<Object> moving;

    FullScreen() {
        const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
        const Ref<GridLayout> grid = Object::MakeWith<GridLayout>("Grid", Ref<Object>(&canvas->GetObject()));
        RectPlacement::Of(*grid).FillParent();
        grid->SetColumns(5);
        grid->SetCellSize({360, 46});
        grid->SetSpacing({10, 6});
        moving = Ref<Object>(&grid->GetObject());
        for (int i = 0; i < 100; ++i) {
            const Ref<Image> row = Object::MakeWith<Image>("Row", moving);
            Image::Panel look;
            look.cornerRadius = 10;
            row->SetPanel(look);
            row->SetColour({0.2f, 0.25f, 0.3f, 1});
            row->GetObject().Add<Button>();
            const Ref<Object> own(&row->GetObject());
            const Ref<Image> icon = Object::MakeWith<Image>("Icon", own);
            icon->Placement().SetSizeDelta({30, 30});
            icon->Placement().SetAnchoredPosition({-150, 0});
            texts.push_back(Object::MakeWith<Text>("Caption", own));
            texts.back()->Placement().SetSizeDelta({250, 40});
            texts.back()->SetFontSize(28);
            texts.back()->SetText("Player " + std::to_string(i));
        }
        for (int i = 0; i < 30; ++i) Loop::Step(1.0f / 60);
    }
};

template <class F>
void Measure(benchmark::State& state, F&& change) {
    FullScreen screen;
    uint64_t allocated = 0;
    for (auto _ : state) {
        change(screen, int(state.iterations()));
        const uint64_t before = AllocationCount();
        Loop::Step(1.0f / 60);
        allocated += AllocationCount() - before;
        state.PauseTiming();
        screen.window.Present();
        state.ResumeTiming();
    }
    state.counters["allocations"] = benchmark::Counter(double(allocated), benchmark::Counter::kAvgIterations);
}

void ScreenOf300Unchanged(benchmark::State& state) {
    Measure(state, [](FullScreen&, int) {});
}
BENCHMARK(ScreenOf300Unchanged)->Iterations(frames)->Unit(benchmark::kMicrosecond);

void ScreenOf300WithOneTextChanged(benchmark::State& state) {
    int i = 0;
    Measure(state, [&](FullScreen& screen, int) { screen.texts[0]->SetText(std::to_string(++i % 1000)); });
}
BENCHMARK(ScreenOf300WithOneTextChanged)->Iterations(frames)->Unit(benchmark::kMicrosecond);

void ScreenOf300Moving(benchmark::State& state) {
    int i = 0;
    Measure(state,
            [&](FullScreen& screen, int) { screen.moving->SetLocalPosition({float(++i % 50), 0, 0}); });
}
BENCHMARK(ScreenOf300Moving)->Iterations(frames)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
