#pragma once

#include <memory>
#include <string>

#include "engine/maths/vector.h"

namespace game {

// The window: where the picture of the current client is seen, and where its input comes from. Everything on
// its main thread; one at a time in a process.
//
//     Window window({.title = "Game"});
//     FramePace pace;
//     while (!Loop::QuitRequested()) {
//         const float seconds = pace.Next();
//         // After the wait, so that no input is older than need be.
//         if (!window.Poll()) break;
//         Loop::Step(seconds);
//         window.Present();
//     }
class Window {
public:
    struct Settings {
        std::string title{};
        int width = 1280;
        int height = 720;
        // Draws without any display.
        bool offscreen = false;
        // Covers the whole display; the size above is ignored.
        bool fullscreen = false;
        // Samples for smooth edges (multisampling): 0, 2, 4 or 8.
        int samples = 0;
        // Pixels at each border that round corners or a camera hide. Screen::SafeArea is what is left.
        struct Insets {
            int left = 0;
            int top = 0;
            int right = 0;
            int bottom = 0;
        } insets{};
    };

    // NotSupportedException when there is no display, or no OpenGL ES 3.
    explicit Window(const Settings& settings);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // Feeds the input with what has happened since the last call. False once the player has closed the
    // window.
    bool Poll();
    // Shows what has been drawn, if anything was. One picture waits for the device or the display at most.
    void Present();

    // Where the system wants the files of this program. InvalidOperationException when none can be made there.
    static std::string DataFolder();
    // The language and country that the player has chosen there, like "de_DE"; empty when it doesn't tell.
    static std::string SystemCulture();

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};

}  // namespace game
