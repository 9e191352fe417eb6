/*
 * Brings a scene in beside the current one, moves the wanted component's object out of each root,
 * and unloads the rest. Load is a routine spread over frames, so its screens can be asked for only
 * once it has ended. What is parked is kept nowhere but among this object's inactive children, and
 * lookups search there.
 */
#include "core/assets/scene_prefab.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/widgets/canvas.h"

namespace game {

void ScenePrefab::OnCreate() {
    const Ref<Canvas> canvas = GetRequiredComponent<Canvas>(*Object::FindByName("Canvas"));
    GetObject().SetParent(Ref<Object>(&canvas->GetObject()));
    // Drawn first: everything else covers it.
    GetObject().SetAsFirstSibling();
}

Routine ScenePrefab::Load(std::string sceneName, Finder find) {
    std::shared_ptr<SceneOperation> load;
    if (!Scenes::IsLoaded(sceneName)) {
        LoggerOf<ScenePrefab>().Info("Loading " + sceneName);
        load = Scenes::LoadAdditive(sceneName);
    }
    co_yield nullptr;
    // A scene that was there already leaves load empty and skips this wait, yet it is unloaded
    // below like any other.
    if (load) co_yield Wait::Until([load] { return load->IsDone(); });
    Scene* scene = Scenes::Find(sceneName);
    if (!scene) throw ArgumentException("Scene " + sceneName + " not found");

    // Taking an object out changes the scene's list.
    const std::vector<Ref<Object>> roots = scene->Roots();
    for (const Ref<Object>& root : roots) {
        // A root without the component, such as a light, stays in the scene and goes with it.
        if (const Ref<Component> found = find(*root)) Park(found);
    }
    const std::shared_ptr<SceneOperation> unload = Scenes::Unload(sceneName);
    co_yield Wait::Until([unload] { return unload->IsDone(); });
}

void ScenePrefab::Park(const Ref<Component>& prefab) {
    prefab->GetObject().SetActive(false);
    prefab->GetObject().SetParent(Ref<Object>(&GetObject()));
}

void ScenePrefab::ThrowNotFound(const std::type_info& type) {
    throw InvalidOperationException("Prefab with type " + FullTypeName(type) + " not found");
}

}  // namespace game
