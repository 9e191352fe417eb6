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

}  // namespace

// Makes the copy of one tree. While it works, each original knows its copy.
class Cloner : FieldVisitor {
public:
    Ref<Object> Run(const Object& original, Object* parent, Scene* scene) {
        Ref<Object> copy = CopyTree(original);
        for (const auto& [from, to] : parts) CopyFields(*from, *to);
        for (const Object* object : originals) object->copy = nullptr;
        copy->Attach(parent, scene);
        copy->UpdateActive();
        return copy;
    }

private:
    Ref<Object> CopyTree(const Object& original) {
        Ref<Object> made = MakeRef<Object>();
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
            const ClassInfo* info = part.Kept()->info;
            Ref<Component>& component =
                copy.components.emplace_back(static_cast<Component*>(info->make().Get()));
            component.Kept()->object = made;
            component.Kept()->info = info;
            component.Kept()->enabled = part.Kept()->enabled;
            parts.emplace_back(part.Kept(), component.Kept());
        }
        for (const Ref<Object>& child : original.Children()) {
            const Ref<Object> below = CopyTree(*child.Kept());
            below.Kept()->parent = &copy;
            copy.children.Add(*below.Kept());
        }
        return made;
    }

    void CopyFields(Component& from, Component& to) {
        collector.fields.clear();
        from.VisitFields(collector);
        next = 0;
        to.VisitFields(*this);
    }

    bool TakeWhole(const char* name, void* field, Assign assign) override {
        source = nullptr;
        // Records come with all that is in them.
        if (openRecords > 0) return assign.content == Content::Plain;
        const void* from = collector.fields[next++];
        if (assign.content == Content::Reference) {
            source = from;
        } else {
            assign.copy(field, from);
        }
        return assign.content == Content::Plain;
    }
    bool BeginRecord(const char* name) override { return ++openRecords > 0; }
    void EndRecord() override { --openRecords; }

    // What points into the original points into the copy.
    void VisitReference(const char* name, const ReferenceField& field) override {
        RefTarget* target = source ? field.GetOther(source) : field.Get();
        if (!target) return;
        RefTarget* copy = field.kind == ReferenceField::Kind::Asset ? target : CopyOf(target, field.kind);
        if (source || copy != target) field.Set(copy);
    }

    static RefTarget* CopyOf(RefTarget* target, ReferenceField::Kind kind) {
        if (const Object* object = dynamic_cast<Object*>(target)) return object->copy ? object->copy : target;
        const bool isComponent = kind == ReferenceField::Kind::Component;
        const Component* component =
            isComponent ? static_cast<Component*>(target) : dynamic_cast<Component*>(target);
        if (!component) return target;
        const Object& owner = component->GetObject();
        for (size_t i = 0; owner.copy && i < owner.components.size(); ++i) {
            if (owner.components[i].Kept() == component) return owner.copy->components[i].Kept();
        }
        return target;
    }

    std::vector<const Object*> originals;
    std::vector<std::pair<Component*, Component*>> parts;
    FieldCollector collector;
    size_t next = 0;
    // The original's field, for a reference that hasn't been copied.
    const void* source = nullptr;
    int openRecords = 0;
};

Ref<Object> Object::Clone(const Ref<Object>& under) const {
    return Cloner().Run(*this, under ? under.Get() : nullptr, under ? under->scene : &Scenes::Active());
}

}  // namespace game
