#include "engine/graphics/screen.h"

#include <array>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"

namespace game {

struct Screen::State {
    int width = 1920;
    int height = 1080;
    std::array<std::vector<std::function<void()>>, size_t(DrawOrder::Count)> drawers;
};

Screen::State& Screen::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

int Screen::Width() { return Get().width; }
int Screen::Height() { return Get().height; }

void Screen::SetSize(int width, int height) {
    if (width < 1 || height < 1) throw ArgumentOutOfRangeException("size", std::to_string(width) + " x " + std::to_string(height));
    Get().width = width;
    Get().height = height;
}

void Screen::AddDrawer(DrawOrder order, std::function<void()> draw) { Get().drawers[size_t(order)].push_back(std::move(draw)); }

Ref<Texture> Screen::Capture() {
    const Ref<Texture> picture = Texture::Make(Width(), Height(), false);
    const std::vector<Colour> black(size_t(Width()) * Height(), Colour::Black);
    picture->SetPixels(0, 0, Width(), Height(), black);
    return picture;
}

}  // namespace game
