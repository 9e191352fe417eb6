#include "engine/render/quality.h"

#include <algorithm>

#include "engine/assets/local_store.h"
#include "engine/base/client.h"
#include "engine/graphics/texture.h"

namespace game {

static constexpr char samplesKey[] = "EdgeSamples";

struct Quality::State {
    int maximumLod = 0;
    bool hasFineSurfaces = true;
    float sceneScale = 1;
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
int Quality::Samples() {
    return LocalStore::GetInt(samplesKey, 0);
}
void Quality::SetSamples(int count) {
    if (count == Samples()) return;
    LocalStore::SetInt(samplesKey, count);
    LocalStore::Flush();
}

bool Quality::HasFineSurfaces() {
    return Get().hasFineSurfaces;
}
void Quality::SetFineSurfaces(bool value) {
    Get().hasFineSurfaces = value;
}

float Quality::SceneScale() {
    return Get().sceneScale;
}
void Quality::SetSceneScale(float value) {
    Get().sceneScale = std::clamp(value, 0.1f, 1.0f);
}

int Quality::TextureLimit() {
    return Texture::MipLimit();
}
void Quality::SetTextureLimit(int halvings) {
    Texture::SetMipLimit(halvings);
}

}  // namespace game
