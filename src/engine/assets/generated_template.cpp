#include "engine/assets/generated_template.h"

#include <map>
#include <set>
#include <typeindex>

#include "engine/assets/assets.h"
#include "engine/assets/find_part.h"

namespace game {

// Filled before main.
struct GeneratedTemplate::Looks {
    std::vector<Dresser> dressers;
    std::vector<Part> parts;
    std::map<std::type_index, const ClassInfo*> substitutes;
    void (*arrange)(Object& parent) = nullptr;
};

GeneratedTemplate::Looks& GeneratedTemplate::GetLooks() {
    static Looks looks;
    return looks;
}

namespace {

class NameCollector : public FieldVisitor {
public:
    std::set<std::string> names;

private:
    bool TakeWhole(const char* name, void*, Assign) override {
        names.insert(name);
        return true;
    }
};

// Gives a component the fields of another one, of its own class or of a base class: those come first in its
// list.
class FieldCopier : FieldVisitor {
public:
    FieldCopier(Component& from, Component& to) {
        from.VisitFields(*this);
        isCopying = true;
        to.VisitFields(*this);
    }
    std::set<std::string> names;

private:
    bool TakeWhole(const char* name, void* field, Assign assign) override {
        if (!isCopying) {
            fields.push_back(field);
            names.insert(name);
        } else if (copied < fields.size()) {
            assign.copy(field, fields[copied++]);
        }
        return true;
    }

    std::vector<const void*> fields;
    size_t copied = 0;
    bool isCopying = false;
};

// "_closeButton" is the field of an object "CloseButton".
std::string ObjectName(std::string name) {
    name.erase(0, name.find_first_not_of('_'));
    if (!name.empty() && name[0] >= 'a' && name[0] <= 'z') name[0] = char(name[0] - 32);
    return name;
}

// The object nearest below this one that has the name and fits the field.
bool FindAndRefer(const Object& object, const std::string& name, const ReferenceField& field) {
    const auto refer = [&](RefTarget& part) { return field.Set(&part); };
    std::vector<Ref<Object>> level = object.Children();
    while (!level.empty()) {
        std::vector<Ref<Object>> next;
        for (const Ref<Object>& each : level) {
            if (each->Name() == name && FindPart(*each, refer)) return true;
            next.insert(next.end(), each->Children().begin(), each->Children().end());
        }
        level = std::move(next);
    }
    return false;
}

}  // namespace

// Walks the references of one component three times: looks which empty lists want objects (it gives them one
// element to see), then takes what is there by name, then makes what is missing.
class ReferenceMaker : FieldVisitor {
public:
    // An object with such a component, which may stand below its root when there is a part for it.
    static Ref<Component> MakeObject(const std::string& name, const ClassInfo& info,
                                     const Ref<Object>& parent) {
        const Ref<RefTarget> sample = info.make();
        for (const GeneratedTemplate::Part& part : GeneratedTemplate::GetLooks().parts) {
            const Ref<Object> look = part.fits(*sample.Get()) ? Assets::Load<Object>(part.path) : nullptr;
            if (look) return MakeFromPart(part, *look, name, info, parent);
        }
        const Ref<Component> made = Object::Make(name, parent)->Add(info);
        DressAndComplete(*made);
        return made;
    }

    static void DressAndComplete(Component& made) {
        std::set<std::string> done;
        for (const GeneratedTemplate::Dresser& dresser : GeneratedTemplate::GetLooks().dressers) {
            if (!dresser.dress(made)) continue;
            NameCollector collector;
            const Ref<RefTarget> sample = dresser.info->make();
            static_cast<Component*>(sample.Get())->VisitFields(collector);
            done.merge(collector.names);
        }
        ReferenceMaker(made, std::move(done));
    }

    ReferenceMaker(Component& component, std::set<std::string> done, bool isDrawn = false)
        : component(component), done(std::move(done)) {
        for (walk = Walk::Look; walk <= Walk::Make; walk = Walk(int(walk) + 1)) component.VisitFields(*this);
        const auto arrange = GeneratedTemplate::GetLooks().arrange;
        if (!made.empty() && !isDrawn && arrange) arrange(component.GetObject());
    }
    // The fields for which there was no object.
    std::vector<std::string> made;

private:
    static Ref<Component> MakeFromPart(const GeneratedTemplate::Part& part, const Object& look,
                                       const std::string& name, const ClassInfo& info,
                                       const Ref<Object>& parent) {
        const Ref<Object> object = look.Clone(parent);
        object->SetName(name);
        Ref<Component> made;
        for (const Ref<Component>& each : object->FindAllInChildren<Component>(true)) {
            if (!made && part.fits(*each)) made = each;
        }
        if (!made) throw InvalidOperationException(std::string(part.path) + " has no " + info.shortName);
        if (&made->Class() != &info) {
            const Ref<Component> derived = made->GetObject().Add(info);
            FieldCopier copier(*made, *derived);
            Object::DestroyNow(made);
            ReferenceMaker(*derived, std::move(copier.names));
            made = derived;
        }
        if (part.adjust) part.adjust(*object);
        return made;
    }

    static constexpr size_t listSize = 3;
    // A record may hold a list of its own kind.
    static constexpr size_t deepest = 3;

    enum class Walk { Look, Bind, Make };
    // A record or list that is being walked. What is in it is named after it: "Tabs2Button".
    struct Level {
        std::string name;
        // The fields that lead here, without the numbers of elements.
        std::string fields;
        int elements = 0;
    };

    std::string NameOf(const char* field) {
        if (!field) return levels.back().name + std::to_string(++levels.back().elements);
        return (levels.empty() ? "" : levels.back().name) + ObjectName(field);
    }

    std::string FieldsTo(const char* field) {
        return (levels.empty() ? "" : levels.back().fields) + "/" + (field ? field : "");
    }

    bool TakeWhole(const char* name, void*, Assign) override { return levels.empty() && done.contains(name); }

    void VisitReference(const char* field, const ReferenceField& reference) override {
        const std::string name = NameOf(field);
        if (reference.kind == ReferenceField::Kind::Asset) return;
        if (walk == Walk::Look) {
            for (const Level& level : levels) wantObjects.insert(level.fields);
        } else if (!reference.Get()) {
            if (walk == Walk::Bind) FindAndRefer(component.GetObject(), name, reference);
            if (walk == Walk::Make) Make(name, field ? field : levels.back().name, reference);
        }
    }

    void Make(const std::string& name, const std::string& field, const ReferenceField& reference) {
        const auto& substitutes = GeneratedTemplate::GetLooks().substitutes;
        const auto substitute = substitutes.find(reference.type);
        const ClassInfo* info = substitute == substitutes.end() ? reference.info : substitute->second;
        if (!info && reference.type != typeid(Object)) return;
        const Ref<Object> parent(&component.GetObject());
        for (Ref<Object> above = parent; above && info; above = above->Parent()) {
            for (int i = 0; i < above->ComponentCount(); ++i) {
                if (&above->ComponentAt(i)->Class() == info && reference.Set(above->ComponentAt(i).Get()))
                    return;
            }
        }
        if (made.empty() || made.back() != field) made.push_back(field);
        if (info) {
            reference.Set(MakeObject(name, *info, parent).Get());
        } else {
            reference.Set(Object::Make(name, parent).Get());
        }
    }

    bool BeginRecord(const char* name) override {
        std::string own = NameOf(name);
        if (levels.size() == deepest) return false;
        levels.push_back({std::move(own), FieldsTo(name)});
        return true;
    }
    void EndRecord() override { levels.pop_back(); }

    size_t BeginList(const char* name, size_t size) override {
        std::string own = NameOf(name);
        levels.push_back({std::move(own), FieldsTo(name)});
        if (walk == Walk::Look) {
            if (size > 0 || levels.size() > deepest) return size;
            wereEmpty.insert(levels.back().name);
            return 1;
        }
        if (size > 0 && !wereEmpty.contains(levels.back().name)) return size;
        if (!wantObjects.contains(levels.back().fields)) return 0;
        size_t present = 0;
        while (component.GetObject().FindDeep(levels.back().name + std::to_string(present + 1))) ++present;
        return present > 0 ? present : listSize;
    }
    void EndList() override { levels.pop_back(); }

    Component& component;
    // Fields that are left alone.
    const std::set<std::string> done;
    std::vector<Level> levels;
    // Lists and records that hold references to objects, by their fields, and lists that were empty, by their
    // names.
    std::set<std::string> wantObjects;
    std::set<std::string> wereEmpty;
    Walk walk = Walk::Look;
};

Ref<Component> GeneratedTemplate::Make(const ClassInfo& info, const Ref<Object>& parent) {
    // Inactive, so that the hooks find everything made.
    const Ref<Object> place = Object::Make(info.shortName, parent);
    place->SetActive(false);
    const Ref<Component> made = ReferenceMaker::MakeObject(info.shortName, info, place);
    const Ref<Object> object = place->Child(0);
    // The hooks run when it leaves the place, and may switch the object off again.
    object->SetActive(true);
    object->SetParent(parent);
    Object::DestroyNow(place);
    return made;
}

void GeneratedTemplate::Complete(Component& component) {
    ReferenceMaker(component, {});
}

std::vector<std::string> GeneratedTemplate::Bind(Component& component, bool isDrawn,
                                                 std::set<std::string> leftEmpty) {
    ReferenceMaker maker(component, std::move(leftEmpty), isDrawn);
    return isDrawn ? std::move(maker.made) : std::vector<std::string>();
}

bool GeneratedTemplate::AddDresser(const Dresser& dresser) {
    GetLooks().dressers.push_back(dresser);
    return true;
}

bool GeneratedTemplate::AddPart(const Part& part) {
    GetLooks().parts.push_back(part);
    return true;
}

bool GeneratedTemplate::AddSubstitute(const std::type_info& type, const ClassInfo& info) {
    GetLooks().substitutes[type] = &info;
    return true;
}

bool GeneratedTemplate::Arrange(void (*arrange)(Object& parent)) {
    GetLooks().arrange = arrange;
    return true;
}

}  // namespace game
