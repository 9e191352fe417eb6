#include "engine/objects/object.h"

#include <algorithm>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/objects/component.h"
#include "engine/objects/loop_state.h"
#include "engine/objects/scene.h"

namespace game {

namespace {

// Lets go of the destroyed things that a destroyed component refers to through its stored fields. Parents and
// children of a screen refer to each other there, and would keep each other's memory for good. The rest can
// still be read.
class ReferenceReleaser : public FieldVisitor {
    void VisitReference(const char* name, const ReferenceField& field) override {
        if (!field.Get()) field.Set(nullptr);
    }
};

float Divide(float a, float b) {
    return b == 0 ? 0 : a / b;
}

}  // namespace

Object::Object() = default;
Object::~Object() = default;

Ref<Object> Object::Make(std::string name, const Ref<Object>& parent) {
    Ref<Object> object = MakeRef<Object>();
    object->name = std::move(name);
    object->Attach(parent ? parent.Get() : nullptr, parent ? parent->scene : &Scenes::Active());
    object->UpdateActive();
    return object;
}

std::string Object::Describe() const {
    return name + " (Object)";
}

// --- activation ---

void Object::SetActive(bool value) {
    activeSelf = value;
    UpdateActive();
}

void Object::UpdateActive() {
    const bool now = activeSelf && !leaving && !IsMissing() && (parent ? parent->active : !scene->sleeping);
    if (now == active) return;

    // All flags first, so that hooks see the whole subtree in its new state; a hook may change it again.
    std::vector<Ref<Object>> changed;
    const auto mark = [&](const auto& self, Object& object) -> void {
        if ((!object.activeSelf || object.leaving) && &object != this) return;
        object.active = now;
        changed.push_back(Ref<Object>(&object));
        for (const Ref<Object>& child : object.Children()) self(self, *child.Kept());
    };
    mark(mark, *this);

    for (const Ref<Object>& object : changed) {
        Object& each = *object.Kept();
        for (size_t i = 0; i < each.components.size();) {
            const Ref<Component> component = each.components[i];
            component.Kept()->UpdateRunning();
            if (!each.active) component.Kept()->StopAllRoutines();
            // A hook may have removed it, and the next one has its place now.
            if (i < each.components.size() && each.components[i].Kept() == component.Kept()) ++i;
        }
    }
}

// --- components ---

Ref<Component> Object::Add(const ClassInfo& info) {
    const Ref<RefTarget> made = info.make();
    const Ref<Component> component(dynamic_cast<Component*>(made.Get()));
    if (!component) throw InvalidCastException(info.fullName + " is not a component");
    component->object = Ref<Object>(this);
    component->info = &info;
    components.push_back(component);
    tellsMoved |= (info.hooks & ClassInfo::Moved) != 0;
    component->Guard(&Component::OnAdded);
    component->UpdateRunning();
    return component;
}

// --- the tree ---

void Object::Attach(Object* newParent, Scene* newScene) {
    parent = newParent;
    if (scene != newScene) SetScene(newScene);
    Siblings().Add(*this);
    MarkMoved();
    for (size_t i = 0; i < components.size(); ++i) components[i].Kept()->Guard(&Component::OnParentChanged);
}

void Object::Detach() {
    Siblings().Remove(*this);
    parent = nullptr;
}

void Object::SetScene(Scene* value) {
    scene = value;
    for (const Ref<Object>& child : Children()) child.Kept()->SetScene(value);
}

void Object::SetParent(const Ref<Object>& value, bool keepWorldPlacement) {
    if (value && (value.Get() == this || value->IsBelow(*this))) {
        throw ArgumentException(Describe() + " can't be put below itself");
    }
    const World kept = Placement();
    const Ref<Object> self(this);
    Detach();
    Attach(value ? value.Get() : nullptr, value ? value->scene : scene);
    if (leaving && !(parent && parent->leaving)) Stay();
    if (keepWorldPlacement) {
        SetPosition(kept.position);
        SetRotation(kept.rotation);
        const Vector3 outer = parent ? parent->Scale() : Vector3::One;
        SetLocalScale(
            {Divide(kept.scale.x, outer.x), Divide(kept.scale.y, outer.y), Divide(kept.scale.z, outer.z)});
    }
    UpdateActive();
}

void Object::Stay() {
    leaving = false;
    for (const Ref<Object>& child : Children()) child.Kept()->Stay();
}

ObjectList& Object::Siblings() const {
    return parent ? parent->children : scene->roots;
}

int Object::SiblingIndex() const {
    // Without gaps, its place is the one that counts.
    Siblings().All();
    return place;
}

void Object::SetSiblingIndex(int index) {
    const int from = SiblingIndex();
    Siblings().Move(*this, index);
    if (from != place) MarkMoved();
}

void Object::SetAsLastSibling() {
    SetSiblingIndex(int(Siblings().All().size()));
}

bool Object::IsBelow(const Object& other) const {
    for (const Object* at = parent; at; at = at->parent) {
        if (at == &other) return true;
    }
    return false;
}

Ref<Object> Object::FindChild(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (const Ref<Object>& child : Children()) {
        if (child->name != first) continue;
        if (slash == std::string_view::npos) return child;
        if (const Ref<Object> found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Ref<Object> Object::FindDeep(std::string_view wanted) const {
    if (const Ref<Object> found = FindChild(wanted)) return found;
    for (const Ref<Object>& child : Children()) {
        if (const Ref<Object> found = child->FindDeep(wanted)) return found;
    }
    return nullptr;
}

Ref<Object> Object::FindByName(std::string_view wanted) {
    Ref<Object> found;
    for (const auto& scene : Scenes::All()) {
        for (const Ref<Object>& root : scene->Roots()) {
            root->EachBelow(false, [&](const Object& object) {
                if (object.name == wanted) found = Ref<Object>(const_cast<Object*>(&object));
                return !found;
            });
            if (found) return found;
        }
    }
    return nullptr;
}

void Object::CollectTree(std::vector<Ref<Object>>& all) {
    all.push_back(Ref<Object>(this));
    for (const Ref<Object>& child : Children()) child.Kept()->CollectTree(all);
}

// --- placement ---

// Components to be told of moves that are under way. A hook may move other objects: their listeners come on
// top.
static ClientLocal<std::vector<Ref<Component>>> toldOfMoves;

void Object::MarkMoved() {
    if (!worldValid) return;
    std::vector<Ref<Component>>& told = *toldOfMoves;
    const size_t first = told.size();
    Invalidate(told);
    // Last, since a hook may change the tree.
    for (size_t i = first; i < told.size(); ++i) {
        const Ref<Component> component = told[i];
        if (component) component->Guard(&Component::OnMoved);
    }
    told.resize(first);
}

void Object::Invalidate(std::vector<Ref<Component>>& told) {
    // A child's world placement is only valid while its parent's is.
    if (!worldValid) return;
    worldValid = false;
    if (tellsMoved) {
        for (const Ref<Component>& component : components) {
            if (component.Kept()->info->hooks & ClassInfo::Moved) told.push_back(component);
        }
    }
    for (const Ref<Object>& child : Children()) child.Kept()->Invalidate(told);
}

const Object::World& Object::Placement() const {
    if (worldValid) return world;
    if (parent) {
        const World& outer = parent->Placement();
        world.position = outer.position + outer.rotation * (outer.scale * localPosition);
        world.rotation = outer.rotation * localRotation;
        world.scale = outer.scale * localScale;
    } else {
        world = {localPosition, localRotation, localScale};
    }
    worldValid = true;
    return world;
}

void Object::SetLocalPosition(Vector3 value) {
    if (value == localPosition) return;
    localPosition = value;
    MarkMoved();
}

void Object::SetLocalRotation(const Quaternion& value) {
    if (value == localRotation) return;
    localRotation = value;
    MarkMoved();
}

void Object::SetLocalScale(Vector3 value) {
    if (value == localScale) return;
    localScale = value;
    MarkMoved();
}

Vector3 Object::Position() const {
    return Placement().position;
}
Quaternion Object::Rotation() const {
    return Placement().rotation;
}
Vector3 Object::Scale() const {
    return Placement().scale;
}

void Object::SetPosition(Vector3 value) {
    SetLocalPosition(parent ? parent->PointToLocal(value) : value);
}

void Object::SetRotation(const Quaternion& value) {
    SetLocalRotation(parent ? (parent->Rotation().Inverse() * value).Normalized() : value);
}

void Object::LookAt(Vector3 point, Vector3 up) {
    const Vector3 direction = point - Position();
    if (direction.Normalized() != Vector3::Zero) SetRotation(Quaternion::LookRotation(direction, up));
}

Vector3 Object::PointToWorld(Vector3 local) const {
    const World& at = Placement();
    return at.position + at.rotation * (at.scale * local);
}

Vector3 Object::PointToLocal(Vector3 point) const {
    const World& at = Placement();
    const Vector3 turned = at.rotation.Inverse() * (point - at.position);
    return {Divide(turned.x, at.scale.x), Divide(turned.y, at.scale.y), Divide(turned.z, at.scale.z)};
}

// --- destroying ---

void Object::Destroy(const Ref<Object>& object) {
    if (object) Loop::Get().doomed.push_back(object);
}

void Object::Destroy(const Ref<Component>& component) {
    if (component) Loop::Get().doomed.push_back(component);
}

void Object::DestroyNow(const Ref<Object>& object) {
    // Hooks of what is being removed may name anything above or below it: that has to wait.
    if (Loop::Get().isRemoving) return Destroy(object);
    if (object) Remove({object});
}

void Object::DestroyNow(const Ref<Component>& component) {
    if (component) component->GetObject().RemoveComponent(component);
}

void Object::Remove(const std::vector<Ref<Object>>& roots) {
    Loop::State& loop = Loop::Get();
    loop.isRemoving = true;
    std::vector<Ref<Object>> all;
    // While the hooks run, everything that goes can still be read. What they add below goes too, what they
    // take out stays.
    for (bool more = true; more;) {
        std::vector<Ref<Object>> fresh;
        for (const Ref<Object>& root : roots) root->CollectTree(fresh);
        std::erase_if(fresh,
                      [](const Ref<Object>& object) { return std::exchange(object.Kept()->leaving, true); });
        more = !fresh.empty();
        std::vector<Ref<Component>> due;
        for (const Ref<Object>& object : fresh) {
            object.Kept()->active = false;
            due.insert(due.end(), object.Kept()->components.begin(), object.Kept()->components.end());
        }
        for (const Ref<Component>& part : due) {
            part.Kept()->UpdateRunning();
            part.Kept()->StopAllRoutines();
        }
        for (const Ref<Component>& part : due) {
            if (part && part->GetObject().leaving) part->Guard(&Component::OnRemoved);
        }
        all.insert(all.end(), fresh.begin(), fresh.end());
    }

    for (const Ref<Object>& root : roots) {
        if (root->leaving) root->Detach();
    }
    std::erase_if(all, [](const Ref<Object>& object) { return !object->leaving; });
    std::vector<Ref<Component>> parts;
    for (const Ref<Object>& object : all)
        parts.insert(parts.end(), object->components.begin(), object->components.end());
    for (const Ref<Component>& part : parts) part.Kept()->MarkMissing();
    ReferenceReleaser release;
    for (const Ref<Component>& part : parts) {
        part.Kept()->VisitFields(release);
        loop.RememberGone(*part.Kept());
    }
    for (const Ref<Object>& object : all) {
        Object& gone = *object.Kept();
        gone.MarkMissing();
        gone.components.clear();
        gone.children.Clear();
        gone.parent = nullptr;
        loop.RememberGone(gone);
    }
    loop.isRemoving = false;
}

void Object::RemoveComponent(const Ref<Component>& component) {
    // The reference may stand in the list that hooks change.
    const Ref<Component> kept = component;
    Component& gone = *kept;
    const bool wasEnabled = std::exchange(gone.enabled, false);
    if (gone.created) gone.UpdateRunning();
    gone.enabled = wasEnabled;
    gone.StopAllRoutines();
    // Hooks may remove it as well, or switch it on again.
    if (kept) gone.Guard(&Component::OnRemoved);
    if (!kept) return;
    gone.MarkMissing();
    if (gone.running) gone.UpdateRunning();
    ReferenceReleaser release;
    gone.VisitFields(release);
    Loop::Get().RememberGone(gone);
    std::erase_if(components, [&](const Ref<Component>& other) { return other.Kept() == &gone; });
}

}  // namespace game
