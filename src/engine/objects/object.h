#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/quaternion.h"
#include "engine/maths/vector.h"
#include "engine/objects/class_info.h"
#include "engine/objects/object_list.h"

namespace game {

class Component;
class Scene;

// A game object: a node of the scene graph, with a name, a placement (transform), a parent, children and
// components. Main thread only.
class Object final : public RefTarget {
public:
    // A new active object at the origin: in the active scene, or as the parent's last child.
    static Ref<Object> Make(std::string name, const Ref<Object>& parent = nullptr);
    // Makes the object together with its one component.
    template <class T>
    static Ref<T> MakeWith(std::string name, const Ref<Object>& parent = nullptr) {
        return Make(std::move(name), parent)->template Add<T>();
    }

    // For MakeRef; use Make.
    Object();
    ~Object() override;

    // --- what it is ---

    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    const std::string& Tag() const { return tag; }
    void SetTag(std::string value) { tag = std::move(value); }
    // 0 to 31; children don't inherit it.
    int Layer() const { return layer; }
    void SetLayer(int value) { layer = value; }
    // "name (Object)"; the texts of components and objects are alike on all clients.
    std::string Describe() const override;

    // --- activation ---

    // The object's own flag, whatever its parents' are.
    bool IsActiveSelf() const { return activeSelf; }
    // Whether the object and all its parents are active.
    bool IsActive() const { return active; }
    // Runs the hooks of the subtree before it returns.
    void SetActive(bool value);

    // --- components, in the order they were added ---

    // Adds a new component. OnCreate has run when it returns, if the object is active.
    template <class T>
    Ref<T> Add() {
        return Ref<T>(static_cast<T*>(Add(ClassInfo::Of<T>()).Kept()));
    }
    Ref<Component> Add(const ClassInfo& info);

    // The first of a class, base class or interface; missing when there is none. Disabled ones count.
    template <class T>
    Ref<T> Find() const {
        T* found = nullptr;
        EachComponent(
            [&](Component& component) { return (found = dynamic_cast<T*>(&component)) == nullptr; });
        return Ref<T>(found);
    }
    template <class T>
    Ref<T> FindOrAdd() {
        const Ref<T> found = Find<T>();
        return found ? found : Add<T>();
    }
    template <class T>
    std::vector<Ref<T>> FindAll() const {
        std::vector<Ref<T>> all;
        EachComponent([&](Component& component) {
            if (T* typed = dynamic_cast<T*>(&component)) all.push_back(typed);
            return true;
        });
        return all;
    }
    // The first component of a class on the object itself, then depth first in child order; only on active
    // objects unless told otherwise.
    template <class T>
    Ref<T> FindInChildren(bool includeInactive = false) const {
        Ref<T> found;
        EachBelow(includeInactive, [&](const Object& object) { return !(found = object.Find<T>()); });
        return found;
    }
    template <class T>
    std::vector<Ref<T>> FindAllInChildren(bool includeInactive = false) const {
        std::vector<Ref<T>> all;
        EachBelow(includeInactive, [&](const Object& object) {
            for (Ref<T>& found : object.FindAll<T>()) all.push_back(std::move(found));
            return true;
        });
        return all;
    }
    // The first component of a class on the object itself, then on the nearest parent upward.
    template <class T>
    Ref<T> FindInParents() const {
        for (const Object* at = this; at; at = at->parent) {
            if (Ref<T> found = at->Find<T>()) return found;
        }
        return nullptr;
    }

    int ComponentCount() const { return int(components.size()); }
    const Ref<Component>& ComponentAt(int index) const { return components[index]; }

    // --- the tree ---

    Ref<Object> Parent() const { return Ref<Object>(parent); }
    // Makes this object the last child of another one. Keeps the local placement, or the one in the world.
    void SetParent(const Ref<Object>& value, bool keepWorldPlacement = false);
    int ChildCount() const { return int(Children().size()); }
    const Ref<Object>& Child(int index) const { return Children()[size_t(index)]; }
    const std::vector<Ref<Object>>& Children() const { return children.All(); }
    // The object's place among its siblings. A greater index is clamped to the last.
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsBelow(const Object& other) const;
    // A direct child, or one by a path: "Panel/Title". Inactive ones count. Missing when there is none.
    Ref<Object> FindChild(std::string_view path) const;
    // Looks for a child as FindChild does, then in each child in order, depth first.
    Ref<Object> FindDeep(std::string_view name) const;
    // The first active object of that name in all loaded scenes.
    static Ref<Object> FindByName(std::string_view name);

    Scene& GetScene() const { return *scene; }
    // Keeps a root object over scene loads.
    void SurviveSceneLoads();

    // --- placement ---

    Vector3 LocalPosition() const { return localPosition; }
    Quaternion LocalRotation() const { return localRotation; }
    Vector3 LocalScale() const { return localScale; }
    void SetLocalPosition(Vector3 value);
    void SetLocalRotation(const Quaternion& value);
    void SetLocalScale(Vector3 value);
    // Degrees, each axis in [0, 360) when read.
    Vector3 LocalAngles() const { return localRotation.EulerAngles(); }
    void SetLocalAngles(Vector3 value) { SetLocalRotation(Quaternion::Euler(value)); }

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 Scale() const;
    Vector3 Angles() const { return Rotation().EulerAngles(); }
    void SetPosition(Vector3 value);
    void SetRotation(const Quaternion& value);
    void SetAngles(Vector3 value) { SetRotation(Quaternion::Euler(value)); }

    Vector3 Forward() const { return Rotation() * Vector3::Forward; }
    Vector3 Right() const { return Rotation() * Vector3::Right; }
    Vector3 Up() const { return Rotation() * Vector3::Up; }
    void LookAt(Vector3 point, Vector3 up = Vector3::Up);
    // Tells components that the object has moved. For classes that keep more of its placement than it knows,
    // such as a size.
    void MarkMoved();

    // Between the object's space and the world, scale included.
    Vector3 PointToWorld(Vector3 local) const;
    Vector3 PointToLocal(Vector3 world) const;
    // Turns a direction between the object's space and the world: no scale, not normalised.
    Vector3 DirectionToWorld(Vector3 local) const { return Rotation() * local; }
    Vector3 DirectionToLocal(Vector3 world) const { return Rotation().Inverse() * world; }

    // --- copying and destroying ---

    // A copy of the whole tree in its present state, under the parent or in the active scene. References into
    // the tree point into the copy. Creation hooks run before it returns, if the copy is active. The name
    // stays the same.
    Ref<Object> Clone(const Ref<Object>& parent = nullptr) const;

    // Ends an object or component after the late hooks of this frame; until then it exists in every respect.
    static void Destroy(const Ref<Object>& object);
    static void Destroy(const Ref<Component>& component);
    // Ends an object or component before the call returns.
    static void DestroyNow(const Ref<Object>& object);
    static void DestroyNow(const Ref<Component>& component);

private:
    friend class Component;
    friend class Scene;
    friend class Scenes;
    friend class Loop;
    friend class Cloner;
    friend class ObjectList;

    // Calls visit for each component until it gives false. Components added meanwhile are seen.
    template <class F>
    void EachComponent(F&& visit) const {
        for (size_t i = 0; i < components.size(); ++i) {
            if (!visit(*components[i].Kept())) return;
        }
    }
    // Depth first, this object included. False when a visit ended it.
    template <class F>
    bool EachBelow(bool includeInactive, F&& visit) const {
        if (!includeInactive && !active) return true;
        if (!visit(*this)) return false;
        for (size_t i = 0; i < Children().size(); ++i) {
            if (!Children()[i].Kept()->EachBelow(includeInactive, visit)) return false;
        }
        return true;
    }

    struct World {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
    };
    const World& Placement() const;
    // The list in which this object stands: its parent's children, or the scene's roots.
    ObjectList& Siblings() const;
    void Attach(Object* newParent, Scene* newScene);
    void Detach();
    void SetScene(Scene* value);
    // Called when a hook has saved the object from the destruction of what it was in.
    void Stay();
    // Forgets the world placement of the subtree; `told` gets the components that want to know.
    void Invalidate(std::vector<Ref<Component>>& told);
    // Brings the active flags and hooks of the subtree in line with the parents'.
    void UpdateActive();
    void CollectTree(std::vector<Ref<Object>>& all);
    static void Remove(const std::vector<Ref<Object>>& roots);
    void RemoveComponent(const Ref<Component>& component);

    std::string name;
    std::string tag;
    Object* parent = nullptr;
    Scene* scene = nullptr;
    ObjectList children;
    // The object's place among its siblings, counting the gaps there.
    int place = 0;
    std::vector<Ref<Component>> components;

    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    mutable World world;
    mutable bool worldValid = false;
    bool tellsMoved = false;

    int8_t layer = 0;
    bool activeSelf = true;
    bool active = false;
    // Whether the object is being destroyed: the hooks run, and nothing wakes it any more.
    bool leaving = false;
    // This object's copy, while a tree is being cloned.
    mutable Object* copy = nullptr;
};

}  // namespace game
