#pragma once

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/objects/component.h"
#include "engine/objects/scene.h"

namespace game {

// The base of a component of which a scene has one, placed there by a template or by code, and which
// everybody finds by its class:
//
//     class MainCamera : public SceneInstance<MainCamera> {
template <class T>
class SceneInstance : public Component {
public:
    // The component made last. When that is gone, another one on an active object; "MainCamera not found"
    // when there is none.
    static const Ref<T>& Instance() {
        if (!*instance) {
            *instance = Scenes::FindComponent<T>();
            if (!*instance) throw Exception(ShortTypeName<T>() + " not found");
        }
        return *instance;
    }

    Object& Transform() const { return GetObject(); }

    // Overrides of OnCreate and OnRemoved call them first.
    void OnCreate() override { *instance = Ref<T>(static_cast<T*>(this)); }
    void OnRemoved() override {
        if (*instance == static_cast<T*>(this)) *instance = nullptr;
    }

private:
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game
