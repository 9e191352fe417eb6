#include "engine/objects/component.h"
#include "engine/objects/scene.h"

namespace game {

namespace {

// The fields of the original, in the order of their list.
class FieldCollector : public FieldVisitor {
public:
    std::vector<const void*> fields;

private:
    bool TakeWhole(const char* name, void* field, Assign assign) override {
        fields.push_back(field);
        return true;
    }
};

class FieldWriter : public FieldVisitor {
public:
    explicit FieldWriter(const std::vector<const void*>& fields) : fields(fields) {}

private:
    bool TakeWhole(const char* name, void* field, Assign assign) override {
        assign(field, fields[next++]);
        return true;
    }
    const std::vector<const void*>& fields;
    size_t next = 0;
};

}  // namespace

// Makes the copy of one tree. While it works, each original knows its copy.
class Cloner : FieldVisitor {
public:
    Ref<Object> Run(const Object& original, Object* parent, Scene* scene) {
        const Ref<Object> copy = CopyTree(original);
        for (const auto& [from, to] : parts) CopyFields(*from, *to);
        for (const Object* object : originals) object->copy = nullptr;
        copy->Attach(parent, scene);
        copy->UpdateActive();
        return copy;
    }

private:
    Ref<Object> CopyTree(const Object& original) {
        const Ref<Object> made = MakeRef<Object>();
        Object& copy = *made;
        copy.name = original.name;
        copy.tag = original.tag;
        copy.layer = original.layer;
        copy.activeSelf = original.activeSelf;
        copy.localPosition = original.localPosition;
        copy.localRotation = original.localRotation;
        copy.localScale = original.localScale;
        copy.tellsMoved = original.tellsMoved;
        original.copy = &copy;
        originals.push_back(&original);

        copy.components.reserve(original.components.size());
        for (const Ref<Component>& part : original.components) {
            const Ref<RefTarget> fresh = part->info->make();
            const Ref<Component> component(static_cast<Component*>(fresh.Get()));
            component->object = made;
            component->info = part->info;
            component->enabled = part->enabled;
            parts.emplace_back(part.Get(), component.Get());
            copy.components.push_back(component);
        }
        copy.children.reserve(original.children.size());
        for (const Ref<Object>& child : original.children) {
            const Ref<Object> below = CopyTree(*child);
            below->parent = &copy;
            copy.children.push_back(below);
        }
        return made;
    }

    void CopyFields(Component& from, Component& to) {
        collector.fields.clear();
        from.VisitFields(collector);
        FieldWriter writer(collector.fields);
        to.VisitFields(writer);
        to.VisitFields(*this);
    }

    // What points into the original points into the copy.
    void VisitReference(const char* name, const ReferenceField& field) override {
        RefTarget* target = field.Get();
        if (!target) return;
        if (Object* object = dynamic_cast<Object*>(target)) {
            if (object->copy) field.Set(object->copy);
        } else if (Component* component = dynamic_cast<Component*>(target)) {
            Object& owner = component->GetObject();
            if (!owner.copy) return;
            for (size_t i = 0; i < owner.components.size(); ++i) {
                if (owner.components[i].Kept() == component) field.Set(owner.copy->components[i].Get());
            }
        }
    }

    std::vector<const Object*> originals;
    std::vector<std::pair<Component*, Component*>> parts;
    FieldCollector collector;
};

Ref<Object> Object::Clone(const Ref<Object>& under) const {
    return Cloner().Run(*this, under ? under.Get() : nullptr, under ? under->scene : &Scenes::Active());
}

}  // namespace game
