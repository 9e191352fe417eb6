#include "engine/platform/window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/frame_pace.h"
#include "engine/platform/frame_plan.h"
#include "engine/sound/sound.h"
#include "engine/widgets/input.h"
#include "engine/widgets/pointer.h"

namespace game {

namespace {

// By their places on the keyboard, so that they are the same in every language.
Key KeyOf(SDL_Scancode code) {
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return Key(int(Key::A) + code - SDL_SCANCODE_A);
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9)
        return Key(int(Key::Digit1) + code - SDL_SCANCODE_1);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12)
        return Key(int(Key::F1) + code - SDL_SCANCODE_F1);
    switch (code) {
        case SDL_SCANCODE_0:
            return Key::Digit0;
        case SDL_SCANCODE_RETURN:
            return Key::Return;
        case SDL_SCANCODE_KP_ENTER:
            return Key::KeypadEnter;
        case SDL_SCANCODE_AC_BACK:
        case SDL_SCANCODE_ESCAPE:
            return Key::Escape;
        case SDL_SCANCODE_BACKSPACE:
            return Key::Backspace;
        case SDL_SCANCODE_TAB:
            return Key::Tab;
        case SDL_SCANCODE_SPACE:
            return Key::Space;
        case SDL_SCANCODE_DELETE:
            return Key::Delete;
        case SDL_SCANCODE_UP:
            return Key::Up;
        case SDL_SCANCODE_DOWN:
            return Key::Down;
        case SDL_SCANCODE_LEFT:
            return Key::Left;
        case SDL_SCANCODE_RIGHT:
            return Key::Right;
        case SDL_SCANCODE_HOME:
            return Key::Home;
        case SDL_SCANCODE_END:
            return Key::End;
        case SDL_SCANCODE_PAGEUP:
            return Key::PageUp;
        case SDL_SCANCODE_PAGEDOWN:
            return Key::PageDown;
        case SDL_SCANCODE_INSERT:
            return Key::Insert;
        case SDL_SCANCODE_LSHIFT:
            return Key::LeftShift;
        case SDL_SCANCODE_RSHIFT:
            return Key::RightShift;
        case SDL_SCANCODE_LCTRL:
            return Key::LeftControl;
        case SDL_SCANCODE_RCTRL:
            return Key::RightControl;
        case SDL_SCANCODE_LALT:
            return Key::LeftAlt;
        case SDL_SCANCODE_RALT:
            return Key::RightAlt;
        default:
            return Key::None;
    }
}

Key MouseKeyOf(uint8_t button) {
    switch (button) {
        case SDL_BUTTON_LEFT:
            return Key::MouseLeft;
        case SDL_BUTTON_RIGHT:
            return Key::MouseRight;
        case SDL_BUTTON_MIDDLE:
            return Key::MouseMiddle;
        default:
            return Key::None;
    }
}

[[noreturn]] void Fail(const std::string& what) {
    const std::string reason = SDL_GetError();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw NotSupportedException(what + (reason.empty() ? "" : ": " + reason));
}

// The pull of the earth, in parts of it: {0, -1} while the display stands upright. The sensor keeps its axes
// however the phone is turned.
Vector2 GravityOf(const SDL_SensorEvent& event) {
    const Vector2 device{-event.data[0] / SDL_STANDARD_GRAVITY, -event.data[1] / SDL_STANDARD_GRAVITY};
    switch (SDL_GetDisplayOrientation(0)) {
        case SDL_ORIENTATION_LANDSCAPE:
            return {-device.y, device.x};
        case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
            return {device.y, -device.x};
        default:
            return device;
    }
}

}  // namespace

struct Window::Impl {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    // As the display has them in landscape, and whether it is held the other way round.
    Settings::Insets insets;
    bool isTurned = false;
    bool open = true;
    // 0: pictures don't wait for the display.
    int beatsPerPicture = 0;
    bool hasKeyboard = false;
    // The area of the text field for which the keyboard was opened.
    Rect textArea;
    // The system's ids of the fingers that are down, at the places that are their ids here.
    std::vector<SDL_FingerID> fingers;

    void Handle(const SDL_Event& event);
    void HandleWindow(const SDL_WindowEvent& event);
    void HandleFinger(const SDL_TouchFingerEvent& event, TouchPhase phase);
    int Finger(SDL_FingerID id);
    void TakeSize();
    void ShowKeyboard();
    // Pictures wait for the beat of the display when that fits the frame rate.
    void FollowDisplay();
    // Phones have one; its events come with all others.
    static void OpenAccelerometer();
    // The system counts points from the upper left corner.
    Vector2 ToPixels(float x, float y) const;
};

Window::Window(const Settings& settings) : impl(std::make_unique<Impl>()) {
    SDL_SetMainReady();
    // Where the driver is Mesa's, it works on a thread of its own. Later releases complain about the first
    // unless the second says the same.
    SDL_setenv("mesa_glthread", "true", 0);
    SDL_setenv("mesa_glthread_app_profile", "1", 0);
    SDL_setenv("MESA_DEBUG", "silent", 0);
    // Fingers and the mouse come separately.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    // The back button is a key, and doesn't end the program; the phone may be held either way round.
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    if (settings.offscreen) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    } else if (std::string_view(SDL_GetPlatform()) == "Linux") {
        // Where no display answers, the library would find something else to draw on, which nobody sees. Wayland
        // complains when it has no folder.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, SDL_getenv("XDG_RUNTIME_DIR") ? "x11,wayland" : "x11");
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        Fail("There is no display (--offscreen --screenshot FILE draws without one)");

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (settings.fullscreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    // Not every device has as many samples as the player would like.
    for (int samples = settings.samples; !impl->window && samples >= 0;
         samples = samples > 1 ? samples / 2 : -1) {
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 1 ? 1 : 0);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples > 1 ? samples : 0);
        impl->window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED,
                                        SDL_WINDOWPOS_CENTERED, settings.width, settings.height, flags);
    }
    if (!impl->window) Fail("No window could be opened");
    impl->context = SDL_GL_CreateContext(impl->window);
    if (!impl->context) {
        SDL_DestroyWindow(impl->window);
        Fail("OpenGL ES 3 is missing");
    }
    SDL_GL_SetSwapInterval(0);
    impl->insets = settings.insets;
    impl->isTurned = SDL_GetDisplayOrientation(0) == SDL_ORIENTATION_LANDSCAPE_FLIPPED;
    impl->TakeSize();
    impl->OpenAccelerometer();
    Device::Start();
}

void Window::Impl::OpenAccelerometer() {
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return;
    for (int i = 0; i < SDL_NumSensors(); ++i) {
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL && SDL_SensorOpen(i)) return;
    }
}

std::string Window::DataFolder() {
    // An empty one means the usual place; the library would take the root folder.
    if (const char* const place = std::getenv("XDG_DATA_HOME"); place && !*place) unsetenv("XDG_DATA_HOME");
    char* const found = SDL_GetPrefPath("", "client");
    // Secrets must not land wherever the program was started.
    if (!found) {
        throw InvalidOperationException(std::string("There is no folder for the player's data: ") +
                                        SDL_GetError() + ". Set XDG_DATA_HOME to one that can be written.");
    }
    const std::string folder = found;
    SDL_free(found);
    return folder;
}

std::string Window::SystemCulture() {
    std::string culture;
    SDL_Locale* const chosen = SDL_GetPreferredLocales();
    if (chosen && chosen->language) culture = chosen->language;
    if (chosen && chosen->country) culture += std::string("_") + chosen->country;
    SDL_free(chosen);
    return culture;
}

Window::~Window() {
    Device::End();
    SDL_GL_DeleteContext(impl->context);
    SDL_DestroyWindow(impl->window);
    SDL_QuitSubSystem(SDL_INIT_SENSOR | SDL_INIT_VIDEO);
}

void Window::Impl::TakeSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    if (width <= 0 || height <= 0) return;
    Screen::SetSize(width, height);
    const Vector2 size{float(width), float(height)};
    // Half a turn brings the camera to the other end.
    const auto [left, top, right, bottom] =
        isTurned ? Settings::Insets{insets.right, insets.bottom, insets.left, insets.top} : insets;
    const Vector2 low = Vector2{float(left), float(bottom)} / size;
    const Vector2 high = Vector2{float(width - right), float(height - top)} / size;
    Screen::SetSafeArea({low.x, low.y, high.x - low.x, high.y - low.y});
}

Vector2 Window::Impl::ToPixels(float x, float y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return {x / float(width) * float(Screen::Width()), (1 - y / float(height)) * float(Screen::Height())};
}

int Window::Impl::Finger(SDL_FingerID id) {
    constexpr SDL_FingerID none = -1;
    auto found = std::find(fingers.begin(), fingers.end(), id);
    if (found == fingers.end()) found = std::find(fingers.begin(), fingers.end(), none);
    if (found == fingers.end()) found = fingers.insert(found, none);
    *found = id;
    return int(found - fingers.begin());
}

void Window::Impl::HandleFinger(const SDL_TouchFingerEvent& event, TouchPhase phase) {
    const int finger = Finger(event.fingerId);
    Input::FeedTouch(finger, phase,
                     {event.x * float(Screen::Width()), (1 - event.y) * float(Screen::Height())});
    if (phase == TouchPhase::Ended) fingers[finger] = -1;
}

void Window::Impl::HandleWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return TakeSize();
        case SDL_WINDOWEVENT_CLOSE:
            open = false;
            return;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return Loop::Focus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Input::ReleaseAll();
            return Loop::Focus(false);
        default:
            return;
    }
}

void Window::Impl::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            open = false;
            return;
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_APP_DIDENTERFOREGROUND:
            Sound::Pause(event.type == SDL_APP_WILLENTERBACKGROUND);
            return Loop::Pause(event.type == SDL_APP_WILLENTERBACKGROUND);
        case SDL_APP_LOWMEMORY:
            return Assets::UnloadUnused();
        case SDL_RENDER_DEVICE_RESET:
            // A phone has taken the context away meanwhile, and the library has made another one.
            Device::End();
            context = SDL_GL_GetCurrentContext();
            return Device::Start();
        case SDL_WINDOWEVENT:
            return HandleWindow(event.window);
        case SDL_DISPLAYEVENT:
            if (event.display.event != SDL_DISPLAYEVENT_ORIENTATION) return;
            isTurned = event.display.data1 == SDL_ORIENTATION_LANDSCAPE_FLIPPED;
            return TakeSize();
        case SDL_KEYDOWN:
            return Input::FeedKey(KeyOf(event.key.keysym.scancode), true);
        case SDL_KEYUP:
            return Input::FeedKey(KeyOf(event.key.keysym.scancode), false);
        case SDL_TEXTINPUT:
            return Input::FeedText(event.text.text);
        case SDL_MOUSEMOTION:
            if (SDL_GetRelativeMouseMode())
                return Input::FeedMouseMovement({float(event.motion.xrel), -float(event.motion.yrel)});
            return Input::FeedMouse(ToPixels(float(event.motion.x), float(event.motion.y)));
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (!SDL_GetRelativeMouseMode())
                Input::FeedMouse(ToPixels(float(event.button.x), float(event.button.y)));
            return Input::FeedKey(MouseKeyOf(event.button.button), event.type == SDL_MOUSEBUTTONDOWN);
        case SDL_MOUSEWHEEL:
            return Input::FeedWheel(event.wheel.preciseY);
        case SDL_FINGERDOWN:
            return HandleFinger(event.tfinger, TouchPhase::Began);
        case SDL_FINGERMOTION:
            return HandleFinger(event.tfinger, TouchPhase::Moved);
        case SDL_FINGERUP:
            return HandleFinger(event.tfinger, TouchPhase::Ended);
        case SDL_SENSORUPDATE:
            return Input::FeedAcceleration(GravityOf(event.sensor));
        default:
            return;
    }
}

bool Window::Poll() {
    for (SDL_Event event; SDL_PollEvent(&event);) impl->Handle(event);
    if (Screen::MaySleep() != bool(SDL_IsScreenSaverEnabled())) {
        Screen::MaySleep() ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
    }
    if (Input::IsMouseCaptured() != bool(SDL_GetRelativeMouseMode()))
        SDL_SetRelativeMouseMode(SDL_bool(Input::IsMouseCaptured()));
    // Real keyboards always work; one on the screen comes and goes.
    if (SDL_HasScreenKeyboardSupport()) impl->ShowKeyboard();
    return impl->open;
}

void Window::Impl::ShowKeyboard() {
    // The player has closed it.
    if (hasKeyboard && !SDL_IsTextInputActive()) Selection::Select(nullptr);
    const Rect area = Input::WantsText() ? Input::TextArea() : Rect();
    if (hasKeyboard == Input::WantsText() && area == textArea) return;
    hasKeyboard = Input::WantsText();
    textArea = area;
    if (!hasKeyboard) return SDL_StopTextInput();
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Vector2 points = Vector2{float(width), float(height)} / Screen::Size();
    const SDL_Rect seen{int(area.x * points.x), int(float(height) - area.Top() * points.y),
                        int(area.width * points.x), int(area.height * points.y)};
    SDL_SetTextInputRect(&seen);
    SDL_StartTextInput();
}

void Window::Impl::FollowDisplay() {
    const int rate = FramePace::CurrentRate();
    SDL_DisplayMode display{};
    SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(window), 0), &display);
    int beats = rate > 0 ? (display.refresh_rate + rate / 2) / rate : 0;
    // One of 59.94 beats a second tells 59 or 60.
    if (std::abs(display.refresh_rate - beats * rate) > beats) beats = 0;
    if (beats == beatsPerPicture) return;
    beatsPerPicture = beats;
    FramePace::SetOnBeat(SDL_GL_SetSwapInterval(beats) == 0 && beats > 0);
}

void Window::Present() {
    if (!Screen::IsDrawn()) return;
    impl->FollowDisplay();
    FramePlan& plan = FramePace::Plan();
    Device::AwaitPictures(plan.IsMeasuring() ? 0 : 1);
    plan.Complete(FramePace::Now());
    SDL_GL_SwapWindow(impl->window);
    plan.Show(FramePace::Now());
}

}  // namespace game
