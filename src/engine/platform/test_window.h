#pragma once

#include "engine/platform/window.h"

// Functions of the leak sanitizer, where there is one.
extern "C" {
void __lsan_disable() __attribute__((weak));
void __lsan_enable() __attribute__((weak));
}

namespace game {

// While a LeakPause lives, nobody looks for leaks: the graphics driver keeps memory that nobody can free.
struct LeakPause {
    LeakPause() {
        if (__lsan_disable) __lsan_disable();
    }
    ~LeakPause() {
        if (__lsan_enable) __lsan_enable();
    }
};

// A picture without a display, for tests that look at what was drawn (Screen::Capture). Make it right after
// the client.
class TestWindow : LeakPause, public Window {
public:
    TestWindow(int width, int height, int samples = 0)
        : Window({.width = width, .height = height, .offscreen = true, .samples = samples}) {}
};

}  // namespace game
