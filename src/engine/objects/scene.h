#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

namespace game {

// A set of root objects that is loaded and unloaded as one.
class Scene {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}
    const std::string& Name() const { return name; }
    // The objects without a parent, in scene order.
    const std::vector<Ref<Object>>& Roots() const { return roots.All(); }

private:
    friend class Object;
    friend class Scenes;
    friend class Loop;
    friend class Cloner;

    std::string name;
    ObjectList roots;
    // Objects of templates live in a scene where nothing is ever active.
    bool sleeping = false;
};

// A scene load or unload under way. For a routine: `co_yield Wait::Until([load] { return load->IsDone(); });`
class SceneOperation {
public:
    bool IsDone() const { return done; }
    // Whether the operation is done, but there is no such scene.
    bool HasFailed() const { return failed; }
    // 0 to 1.
    float Progress() const { return done ? 1 : 0; }

private:
    friend class Scenes;
    bool done = false;
    bool failed = false;
};

// The loaded scenes of the current client. A request takes effect at the beginning of the next frame.
class Scenes {
public:
    // Drops everything that doesn't survive scene loads, then loads the scene: all hooks of the old objects
    // run before any of the new ones. When there is no such scene everything stays as it is.
    static std::shared_ptr<SceneOperation> Load(std::string name);
    // Loads a scene beside those that are there.
    static std::shared_ptr<SceneOperation> LoadAdditive(std::string name);
    // Unloads a scene. Done when the scene and all that was left in it are gone.
    static std::shared_ptr<SceneOperation> Unload(std::string name);

    static bool IsLoaded(std::string_view name);
    // The first loaded scene of that name, or null.
    static Scene* Find(std::string_view name);
    // The scene in which new objects are made.
    static Scene& Active();
    static void SetActive(Scene& scene);
    static const std::vector<std::unique_ptr<Scene>>& All();
    // A scene that is never active, for the objects of loaded templates.
    static Scene& Templates();

    // The first component of a type on an active object, in scene order.
    template <class T>
    static Ref<T> FindComponent() {
        for (const auto& scene : All()) {
            for (size_t i = 0; i < scene->Roots().size(); ++i) {
                if (Ref<T> found = scene->Roots()[i].Kept()->template FindInChildren<T>()) return found;
            }
        }
        return nullptr;
    }
    template <class T>
    static std::vector<Ref<T>> FindComponents() {
        std::vector<Ref<T>> all;
        for (const auto& scene : All()) {
            for (size_t i = 0; i < scene->Roots().size(); ++i) {
                for (Ref<T>& found : scene->Roots()[i].Kept()->template FindAllInChildren<T>())
                    all.push_back(std::move(found));
            }
        }
        return all;
    }

    // How a scene's objects are made from its name, inactive until it returns. False when there is no such
    // scene.
    using Reader = std::function<bool(const std::string& name)>;
    static void SetReader(Reader reader);
    // The reader of clients that set none: the asset store's, installed before main. The finder tells whether
    // it knows a scene, without reading it.
    static bool SetDefaultReader(bool (*reader)(const std::string& name),
                                 bool (*finder)(const std::string& name));

private:
    friend class Loop;
    friend class Object;
    struct State;
    static State& Get();
    static void RunRequests();
    static void End();
};

}  // namespace game
