#pragma once

#include "engine/base/task.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/texture.h"

namespace game {

// The OpenGL ES 3 context of the current client, on its main thread. A client without a picture has none:
// then nothing is drawn, and all the rest works the same.
//
// Modules that draw include <GLES3/gl3.h> in their .cpp files, and set all the state that their drawing
// depends on.
class Device {
public:
    static bool IsPresent();

    // A texture for a unit of samplers, with its latest changes. A missing one gives plain white.
    static void Bind(const Ref<Texture>& texture, int unit) { Bind(texture, unit, Texture::MipLimit()); }
    // Binds a texture with a limit of its own. The interface has none: it is always sharp.
    static void Bind(const Ref<Texture>& texture, int unit, int mipLimit);
    // A thread reads the file of a picture that will be drawn soon, so that no frame has to wait for it.
    static Task<> ReadAhead(Ref<Texture> texture);
    // Frees the device's memory of a texture; when it is drawn again, it comes anew.
    static void Forget(Texture& texture);

    // Turns false when the context ends: what was made in it is gone then. Null while there is none.
    static std::shared_ptr<const bool> Life();

    // Where drawing goes from now on, all of it as the viewport: a target, or the screen when it is missing.
    static void DrawTo(const Ref<RenderTarget>& target);
    static const Ref<RenderTarget>& Target();
    // Draws into a framebuffer of depth alone, such as a shadow map, with so many pixels along each side.
    static void DrawTo(uint32_t depthFrame, int side);
    // Empties the depth, and the colours as well or not. What isn't emptied first is fetched from memory.
    static void Clear(bool withColours);
    // Says that all pixels will be drawn: nothing has to be fetched.
    static void Overwrite();
    // Says that nobody needs the depth of what was drawn there: it must not be written back to memory.
    static void ForgetDepth();
    // Called by the screen when all of a frame has been drawn. See Traffic.
    static void EndFrame();
    // Called when a picture is complete but for the device's part. Waits until the device has no more than so
    // many pictures to work on.
    static void AwaitPictures(int most);
    // Whether the display has several samples for each pixel.
    static bool HasSamples();

    // For the platform: a context has been made current on this thread, or will go.
    static void Start();
    static void End();

private:
    friend struct Traffic;
    struct State;
    static State& Get();
    // Binds the texture, and brings what the device has of it up to date.
    static struct GpuTexture& Prepare(Texture& texture);
    static void Upload(Texture& texture);
    static void UploadSettings(const Texture& texture);
    static void BeginPass(uint32_t frame, int width, int height, int colourBytes, int depthBytes);
};

}  // namespace game
