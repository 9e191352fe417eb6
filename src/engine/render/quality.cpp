#include "engine/render/quality.h"

#include <algorithm>

#include "engine/base/client.h"

namespace game {

struct Quality::State {
    int maximumLod = 0;
    int textureLimit = 0;
    int samples = 4;
    int shadowSize = 1024;
};

Quality::State& Quality::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

int Quality::MaximumLod() {
    return Get().maximumLod;
}
void Quality::SetMaximumLod(int level) {
    Get().maximumLod = std::max(level, 0);
}
int Quality::TextureLimit() {
    return Get().textureLimit;
}

void Quality::SetTextureLimit(int halvings) {
    Get().textureLimit = std::max(halvings, 0);
}

int Quality::Samples() {
    return Get().samples;
}
void Quality::SetSamples(int count) {
    Get().samples = count;
}
int Quality::ShadowSize() {
    return Get().shadowSize;
}
void Quality::SetShadowSize(int pixels) {
    Get().shadowSize = pixels;
}

}  // namespace game
