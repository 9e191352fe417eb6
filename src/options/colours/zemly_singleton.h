#pragma once

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/component.h"
#include "engine/objects/scene.h"

namespace game {

class RigidBody;

// ZemlySingleton without the type, for whoever chooses among several.
class SingletonBase : public Component {
public:
    // Makes this the instance.
    virtual void Elect() = 0;
};

// The one component of its class that stands in the scene already: it is looked for on first use, and never
// made. For one that is made, take Singleton or LazySingleton.
template <class T>
class ZemlySingleton : public SingletonBase {
public:
    // The instance. Missing when there is none, which is logged, as is a second one.
    static Ref<T> Instance() {
        if (*instance) return *instance;
        const std::string& name = ShortTypeName<T>();
        const std::vector<Ref<T>> found = Scenes::FindComponents<T>();
        if (found.size() > 1) {
            Log::Error(name,
                       "<B>Doubleton?</B> Do you really want two instances of <B><i>" + name + "</i></B>?\n");
        }
        if (found.empty()) {
            Log::Error(name, "An instance of " + name + " could not be found. Add it to the scene.");
            return nullptr;
        }
        return *instance = found[0];
    }
    // The instance or none, without a log line.
    static Ref<T> InstanceOrNull() {
        if (!*instance) *instance = Scenes::FindComponent<T>();
        return *instance;
    }
    static bool Exists() { return bool(InstanceOrNull()); }

    // Shortcuts to the instance, which fail without one. An object is its own transform.
    static Vector3 SPosition() { return STransform().Position(); }
    static void SetSPosition(Vector3 value) { STransform().SetPosition(value); }
    static Object& STransform() { return Instance()->GetObject(); }
    // The instance's rigid body; missing when it has none. Callers include "engine/physics/rigid_body.h".
    static Ref<RigidBody> SRigidBody() { return STransform().template Find<RigidBody>(); }

    void Elect() override { *instance = Ref<T>(dynamic_cast<T*>(this)); }
    // Forgets the instance, whichever of them goes: the next use looks again.
    void OnRemoved() override { *instance = nullptr; }

private:
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game
