/*
 * Measures how long a frame takes while a list scrolls, once for friends and once for a grid of
 * skins. ListScreen opens the screen through the menu, each benchmark puts its own models into a
 * list, and Measure moves the content and steps the loop.
 */
#include <benchmark/benchmark.h>

#include "engine/objects/loop.h"
#include "ui/lists/lists_sample.h"

namespace game {
namespace {

// Frames of the sample "ui" while one of its lists scrolls, without drawing them. The argument is the number
// of models.
struct ListScreen {
    // Declared before the scope that uses it, so that it is made first and destroyed last.
    Client client;
    Client::Scope scope{client};
    Ref<ListsSample> lists;

    ListScreen() {
        const Ref<MenuSample> menu = MenuSample::Make();
        Loop::Step(1.0f / 60);
        menu->_tabButtons[3]->GetButton()->Clicked();
        lists = Ref<ListsSample>(dynamic_cast<ListsSample*>(menu->_screens[3].Kept()));
    }
    // About a row in each frame.
    void Measure(benchmark::State& state, const Ref<ScrollArea>& area) {
        // One second of frames before the timing starts, longer than the 0.3 seconds that the
        // sample takes to answer a page.
        for (int i = 0; i < 60; ++i) Loop::Step(1.0f / 60);
        Object& content = area->Content()->GetObject();
        for (auto _ : state) {
            content.SetLocalPosition(content.LocalPosition() + Vector3{0, 130, 0});
            // Back to the start before the content runs out, so that a short list can scroll for
            // any number of frames.
            if (area->HeightBelow() < 1000) area->SetVerticalPosition(1);
            Loop::Step(1.0f / 60);
        }
    }
};

void ScrollFriends(benchmark::State& state) {
    ListScreen screen;
    std::vector<SampleFriendRef> friends;
    for (int i = 0; i < state.range(0); ++i) {
        friends.push_back(
            std::make_shared<SampleFriend>(SampleFriend{"Player" + std::to_string(i), i % 90, {}}));
    }
    const Ref<FriendListSample> list = screen.lists->_friends->_friends;
    // Otherwise pages from the sample could add to the given models.
    list->IsLoadEnabled = false;
    list->SetContent(std::move(friends));
    screen.Measure(state, list->Find<ScrollArea>());
}
BENCHMARK(ScrollFriends)->Arg(100)->Arg(100000)->Unit(benchmark::kMicrosecond);

void ScrollSkins(benchmark::State& state) {
    ListScreen screen;
    screen.lists->_skinsTab->GetButton()->Clicked();
    std::vector<int> skins;
    for (int i = 0; i < state.range(0); ++i) skins.push_back(i);
    const Ref<SkinGridSample> grid = screen.lists->_skins->_skins;
    grid->SetContent(std::move(skins));
    screen.Measure(state, grid->Find<ScrollArea>());
}
BENCHMARK(ScrollSkins)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
