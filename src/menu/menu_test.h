#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "core/assets/scene_names.h"
#include "core/backend/backend_engine_bridge.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/test_touch.h"
#include "ui/dialogs/dialog.h"

namespace game {

// A whole game on its way into the menu, with a finger that presses what is named. Its back end is at this
// port.
class MenuPlayer {
public:
    explicit MenuPlayer(int port, const char* token = "secret.alice") {
        BackendEngineBridge::Address->Port = port;
        Options::Set("token", token);
    }

    static void Start(const char* scene = SceneNames::WelcomeScene) { Scenes::Load(scene); }

    // Steps the game in real time until it holds. False after a minute, for busy computers.
    template <class F>
    static bool WaitUntil(F holds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!holds()) {
            if (std::chrono::steady_clock::now() > end) return false;
            Loop::Step(1.0f / 60);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    // Presses a button, once there is something of that name to press.
    static void Press(const char* name) {
        ASSERT_TRUE(WaitUntil([&] { return IsShown(name); })) << name;
        Loop::Step(1.0f / 60);
        Tap(*Object::FindByName(name));
    }
    static bool IsShown(const char* name) { return bool(Object::FindByName(name)); }

    // Until the menu takes presses.
    static void WaitForMenu() {
        EXPECT_TRUE(WaitUntil([] { return IsShown("PlayButton") && !IsShown("Splash"); }));
    }
    // Takes the gift that greets who is back from their first match, to the end.
    static void TakeGift() {
        Press("CloseAd");
        Press("TakeGift");
        EXPECT_TRUE(WaitUntil([] { return !IsShown("Gift") && Scenes::FindComponents<Dialog>().empty(); }));
    }

    // The button of the dialog that waits for an answer; missing when there is none.
    static Ref<Button> DialogButton() {
        for (const Ref<Dialog>& dialog : Scenes::FindComponents<Dialog>()) {
            if (const Ref<Button> found = dialog->GetObject().FindInChildren<Button>()) return found;
        }
        return nullptr;
    }
    // Presses the button of the dialog, once it is there, and returns the dialog's "title: text".
    static std::string PressDialog() {
        if (!WaitUntil([] { return bool(DialogButton()); })) return "no dialog";
        const Ref<Button> button = DialogButton();
        const Ref<Dialog> dialog = button->GetObject().FindInParents<Dialog>();
        const std::string all =
            dialog->Title() + ": " + dialog->GetObject().FindDeep("Text")->Find<Text>()->GetText();
        Loop::Step(1.0f / 60);
        Tap(button);
        EXPECT_TRUE(WaitUntil([&] { return !dialog; })) << all;
        return all;
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

}  // namespace game
