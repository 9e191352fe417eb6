#include <algorithm>
#include <array>
#include <cstdlib>
#include <iostream>
#include <random>

#include "engine/graphics/screen.h"
#include "engine/platform/web_page.h"
#include "engine/widgets/canvas.h"
#include "localbackend/local_back_end.h"
#include "menu/menu_test.h"
#include "menu/sidebar.h"
#include "net/server_registry.h"
#include "room/room_client.h"
#include "ui/close_button.h"
#include "ui/dialogs/popup_menu.h"

namespace game {
namespace {

// Somebody who presses whatever they see, all over the menu. SEED=123 presses the same things again.
class RandomPresses : public testing::Test {
protected:
    RandomPresses() {
        const char* wanted = std::getenv("SEED");
        seed = wanted ? unsigned(std::atoi(wanted)) : std::random_device()();
        std::cout << "SEED=" << seed << std::endl;
        random.seed(seed);
        *WebPage::Opener = [](const std::string&) {};
        Screen::SetSize(2400, 1080);
        RoomClient::Current().RunInLoop();
    }
    int Below(int count) { return std::uniform_int_distribution(0, count - 1)(random); }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) {
            Loop::Step(1.0f / 60);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }
    static Ref<Object> PressableAt(Vector2 point) {
        const Ref<Graphic> hit = Canvas::HitTest(point);
        for (Ref<Object> at = hit ? Ref<Object>(&hit->GetObject()) : nullptr; at; at = at->Parent()) {
            if (at->Find<PointerClickHandler>()) return at;
        }
        return nullptr;
    }
    // All that the back key can close, one after the other.
    static std::vector<Ref<Object>> Closable() {
        std::vector<Ref<Object>> all;
        const auto add = [&](const auto& found) {
            for (const auto& each : found) all.emplace_back(&each->GetObject());
        };
        add(Scenes::FindComponents<CloseButton>());
        add(Scenes::FindComponents<Dialog>());
        add(Scenes::FindComponents<PopupMenu>());
        return all;
    }
    static std::string Names(const std::vector<Ref<Object>>& objects) {
        std::string names;
        for (const Ref<Object>& object : objects) {
            for (Ref<Object> at = object; at; at = at->Parent()) names += at->Name() + " < ";
            names += "\n";
        }
        return names;
    }

    void PressSomething() {
        for (int attempt = 0; attempt < 100; ++attempt) {
            const Vector2 point{float(Below(Screen::Width())), float(Below(Screen::Height()))};
            const Ref<Object> target = PressableAt(point);
            if (!target) continue;
            story += target->Name() + ", ";
            TapAt(point);
            if (Input::WantsText()) TypeText("7");
            return;
        }
    }
    void PressBack() {
        Step(30);
        const std::vector<Ref<Object>> before = Closable();
        story += "back, ";
        PressKey(Key::Escape);
        Step(30);
        std::vector<Ref<Object>> gone;
        const std::vector<Ref<Object>> after = Closable();
        for (const Ref<Object>& each : before) {
            if (std::ranges::find(after, each) == after.end()) gone.push_back(each);
        }
        EXPECT_LE(gone.size(), 1u) << Names(gone);
    }
    void PressTab() {
        const Ref<TabBar>& sidebar = *TabBar::RootTab;
        if (!sidebar || sidebar->GetObject().ChildCount() == 0) return;
        const Ref<Object> button = sidebar->GetObject().Child(Below(sidebar->GetObject().ChildCount()));
        const std::array<Vector3, 4> corners = RectPlacement::Of(*button).WorldCorners();
        if (PressableAt(((corners[0] + corners[2]) / 2).XY()) != button) return;
        story += button->Name() + ", ";
        const Ref<ITabController> screen = button->Find<TabButton>()->TabController();
        const bool wasOpen = sidebar->CurrentController() == screen;
        Tap(*button);
        Step(40);
        // The open tab stays as it is, whatever lies over it. Another one may have asked first.
        if (wasOpen || !Scenes::FindComponents<Dialog>().empty() || sidebar->CurrentController() != screen)
            return;
        const Object& root = dynamic_cast<const Component&>(*screen).GetObject();
        for (const float x : {0.3f, 0.6f, 0.9f}) {
            const Ref<Graphic> hit = Canvas::HitTest({x * float(Screen::Width()), Screen::Size().y / 2});
            Ref<Object> top = hit ? Ref<Object>(&hit->GetObject()) : nullptr;
            while (top && top.OrNull() != &root) top = top->Parent();
            EXPECT_TRUE(top || !hit) << Names({Ref<Object>(&hit->GetObject())});
        }
    }

    unsigned seed = 0;
    std::mt19937 random;
    std::string story;
    BackgroundBackEnd backEnd{{.port = 0, .content = "assets/BackEnd", .testToken = "secret"}};
    MenuPlayer player{backEnd.Port()};
};

TEST_F(RandomPresses, CoverNoTabCloseOneThingAndFailNothing) {
    player.Start(SceneNames::MainScene);
    player.WaitForMenu();
    for (int i = 0; i < 300 && !HasFailure(); ++i) {
        // No match begins: there is no such server, also for who has signed in anew.
        ServerRegistry::SetServers({std::make_shared<PhotonServer>("fra", "Test", "a.invalid", "a.invalid")});
        switch (Below(8)) {
            case 0:
                PressBack();
                break;
            case 1:
                PressTab();
                break;
            default:
                PressSomething();
                Step(Below(20));
        }
        EXPECT_EQ(player.log.Count("error"), 0) << player.log.Text();
    }
    if (HasFailure() || std::getenv("SEED")) std::cout << "Pressed: " << story << std::endl;
}

}  // namespace
}  // namespace game
