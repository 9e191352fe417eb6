#include "engine/objects/scene.h"

#include <algorithm>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/objects/loop_state.h"

namespace game {

static bool (*defaultReader)(const std::string& name) = nullptr;
static bool (*defaultFinder)(const std::string& name) = nullptr;

struct Scenes::State {
    enum class Kind { Load, LoadAdditive, Unload };
    struct Request {
        Kind kind;
        std::string name;
        std::shared_ptr<SceneOperation> operation;
    };

    State() {
        Client::Current().AtEnd([] { Scenes::End(); });
        templates.sleeping = true;
        scenes.push_back(std::make_unique<Scene>("Surviving"));
        scenes.push_back(std::make_unique<Scene>("Start"));
        active = scenes.back().get();
    }

    std::shared_ptr<SceneOperation> Ask(Kind kind, std::string name) {
        requests.push_back({kind, std::move(name), std::make_shared<SceneOperation>()});
        return requests.back().operation;
    }

    // The first one holds what survives scene loads.
    std::vector<std::unique_ptr<Scene>> scenes;
    Scene templates{"Templates"};
    Scene* active = nullptr;
    std::vector<Request> requests;
    Reader reader = defaultReader;
    // Whether the reader knows a scene, told without reading it.
    bool (*finder)(const std::string& name) = defaultFinder;

    // Removes scenes with all that is in them.
    void Drop(const std::function<bool(const Scene&)>& which) {
        std::vector<Ref<Object>> roots;
        do {
            roots.clear();
            for (const auto& scene : scenes) {
                if (which(*scene)) roots.insert(roots.end(), scene->Roots().begin(), scene->Roots().end());
            }
            Object::Remove(roots);
            std::exchange(Loop::Get().justDestroyed, {});
            // Hooks and destructors may have made new objects there: they still find a scene.
        } while (!roots.empty());
        if (active && which(*active)) active = nullptr;
        std::erase_if(scenes, [&](const auto& scene) { return which(*scene); });
    }

    Scene* Read(const std::string& name) {
        scenes.push_back(std::make_unique<Scene>(name));
        Scene& scene = *scenes.back();
        Scene* const before = active;
        // The objects are made asleep and wake up together, so that no hook sees half a scene.
        scene.sleeping = true;
        active = &scene;
        bool found = false;
        try {
            found = reader && reader(name);
        } catch (...) {
            Log::Unhandled("Scenes", std::current_exception());
        }
        active = before;
        scene.sleeping = false;
        if (!found) {
            Log::Error("Scenes", "Scene " + name + " not found");
            Drop([&scene](const Scene& other) { return &other == &scene; });
            return nullptr;
        }
        return &scene;
    }

    static void Wake(Scene& scene) {
        const std::vector<Ref<Object>> roots = scene.Roots();
        for (const Ref<Object>& root : roots) {
            if (root) root->UpdateActive();
        }
    }
};

Scenes::State& Scenes::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

std::shared_ptr<SceneOperation> Scenes::Load(std::string name) {
    return Get().Ask(State::Kind::Load, std::move(name));
}
std::shared_ptr<SceneOperation> Scenes::LoadAdditive(std::string name) {
    return Get().Ask(State::Kind::LoadAdditive, std::move(name));
}
std::shared_ptr<SceneOperation> Scenes::Unload(std::string name) {
    return Get().Ask(State::Kind::Unload, std::move(name));
}

void Scenes::RunRequests() {
    State& state = Get();
    if (state.requests.empty()) return;
    const std::vector<State::Request> requests = std::move(state.requests);
    state.requests.clear();
    for (const State::Request& request : requests) {
        Scene* scene = nullptr;
        if (request.kind == State::Kind::Load && state.finder && !state.finder(request.name)) {
            // What is there now stays: it is better than nothing.
            Log::Error("Scenes", "Scene " + request.name + " not found");
            request.operation->failed = true;
        } else if (request.kind == State::Kind::Unload) {
            state.Drop([&](const Scene& other) { return other.Name() == request.name; });
            if (!state.active) state.active = state.scenes.back().get();
        } else {
            if (request.kind == State::Kind::Load) {
                state.Drop([&](const Scene& other) { return &other != state.scenes[0].get(); });
                ++Loop::Get().sceneLoads;
                Loop::Get().ForgetGone(false);
            }
            scene = state.Read(request.name);
            if (!state.active) state.active = state.scenes.back().get();
            if (scene) state.Wake(*scene);
            request.operation->failed = !scene;
        }
        request.operation->done = true;
    }
}

bool Scenes::IsLoaded(std::string_view name) {
    return Find(name) != nullptr;
}

Scene* Scenes::Find(std::string_view name) {
    for (const auto& scene : Get().scenes) {
        if (scene->Name() == name) return scene.get();
    }
    return nullptr;
}

Scene& Scenes::Active() {
    return *Get().active;
}
void Scenes::SetActive(Scene& scene) {
    Get().active = &scene;
}
const std::vector<std::unique_ptr<Scene>>& Scenes::All() {
    return Get().scenes;
}
Scene& Scenes::Templates() {
    return Get().templates;
}
void Scenes::SetReader(Reader reader) {
    Get().reader = std::move(reader);
    Get().finder = nullptr;
}
bool Scenes::SetDefaultReader(bool (*reader)(const std::string& name),
                              bool (*finder)(const std::string& name)) {
    defaultReader = reader;
    defaultFinder = finder;
    return true;
}

void Scenes::End() {
    State& state = Get();
    state.Drop([](const Scene&) { return true; });
    Object::Remove(std::vector<Ref<Object>>(state.templates.Roots()));
    Loop::Get().ForgetGone(true);
}

void Object::SurviveSceneLoads() {
    if (parent) throw InvalidOperationException(Describe() + " is not a root object");
    const Ref<Object> self(this);
    Detach();
    Attach(nullptr, Scenes::All()[0].get());
}

}  // namespace game
