#include "core/world/main_camera.h"

#include "engine/objects/scene.h"

namespace game {

REGISTER_CLASS(MainCamera);

const Ref<MainCamera>& MainCamera::Instance() {
    if (!*instance) {
        *instance = Scenes::FindComponent<MainCamera>();
        if (!*instance) throw Exception("MainCamera not found");
    }
    return *instance;
}

void MainCamera::OnCreate() {
    *instance = Ref<MainCamera>(this);
}
void MainCamera::OnRemoved() {
    *instance = nullptr;
}

}  // namespace game
