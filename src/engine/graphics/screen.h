#pragma once

#include <functional>

#include "engine/graphics/texture.h"
#include "engine/maths/vector.h"

namespace game {

// What is drawn first lies below.
enum class DrawOrder { Cameras, Canvases, Count };

// The picture that the player of the current client sees. Without a window it has a size and nothing else, so that
// screens are laid out and tested all the same.
class Screen {
public:
    // In pixels; 1920 x 1080 until a window or a test says otherwise.
    static int Width();
    static int Height();
    static Vector2 Size() { return {float(Width()), float(Height())}; }
    // Takes effect in the next frame's layout.
    static void SetSize(int width, int height);

    // Runs in the drawing phase of every frame, below everything of a later order. Only if there is a device.
    static void AddDrawer(DrawOrder order, std::function<void()> draw);

    // What has been drawn in this frame, interface included, as a new texture of the screen's size. For routines that
    // waited for the end of the frame. Black without a device.
    static Ref<Texture> Capture();

private:
    struct State;
    static State& Get();
};

}  // namespace game
