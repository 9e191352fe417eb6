#pragma once

#include <functional>

#include "engine/graphics/texture.h"
#include "engine/maths/maths.h"

namespace game {

// What is drawn first lies below.
enum class DrawOrder { Cameras, Canvases, Count };

// The picture that the player of the current client sees. Without a window it has a size and nothing else, so
// that screens are laid out and tested all the same.
class Screen {
public:
    // The size in pixels; 1920 x 1080 until a window or a test says otherwise.
    static int Width();
    static int Height();
    static Vector2 Size() { return {float(Width()), float(Height())}; }
    // Takes effect in the next frame's layout.
    static void SetSize(int width, int height);

    // The part, 0 to 1 from the lower left corner, in which nothing is hidden by round corners or a camera.
    static Rect SafeArea();
    static void SetSafeArea(const Rect& area);

    // Whether the display may go dark when nobody touches it.
    static bool MaySleep();
    static void SetMaySleep(bool value);

    // At least so many seconds lie between two pictures; the frames in between draw nothing. 0 draws them
    // all.
    static void SetPictureInterval(float seconds);

    // Runs in the drawing phase of every frame that is drawn, below everything of a later order. Only if
    // there is a device.
    static void AddDrawer(DrawOrder order, std::function<void()> draw);
    // Draws on the screen from now on, which is black at the first call in a frame. For cameras. What they
    // need drawn elsewhere comes before it: a phone's device holds what it draws on in a small memory of its
    // own, and each change costs a trip to the large one. Canvases find the screen begun.
    static void Begin();
    // Whether the display smooths edges by itself, with several samples for each pixel (multisampling).
    static bool IsSmooth();

    // What has been drawn in this frame, interface included, as a new texture of the screen's size. For
    // routines that waited for the end of the frame. Black without a device.
    static Ref<Texture> Capture();

    // Whether this frame has a picture. For the platform.
    static bool IsDrawn();

private:
    struct State;
    static State& Get();
};

}  // namespace game
