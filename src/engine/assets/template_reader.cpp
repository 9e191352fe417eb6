#include "engine/assets/template_reader.h"

#include <algorithm>

#include "engine/assets/find_part.h"
#include "engine/assets/generated_template.h"
#include "engine/base/log.h"

namespace game {

namespace {

// What a file says about the object itself.
struct ObjectSettings {
    bool active = true;
    std::string tag;
    int layer = 0;
    Vector3 position;
    Quaternion angles;
    Vector3 scale = Vector3::One;
    bool bind = false;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(active));
        visit(FIELD(tag));
        visit(FIELD(layer));
        visit(FIELD(position));
        visit(FIELD(angles));
        visit(FIELD(scale));
        visit(FIELD(bind));
    }
};

bool IsClassName(const std::string& key) {
    return !key.empty() && key[0] >= 'A' && key[0] <= 'Z';
}

std::string_view LastPart(std::string_view path) {
    return path.substr(path.rfind('/') + 1);
}

// "BoxCollider#2" is the second one: cuts the number off.
int TakeNumber(std::string_view& name) {
    const size_t sign = name.rfind('#');
    if (sign == std::string_view::npos) return 1;
    const int number = std::atoi(std::string(name.substr(sign + 1)).c_str());
    if (number > 0) name = name.substr(0, sign);
    return std::max(number, 1);
}

// The objects of a tree that the end of a path may mean.
void FindAll(const Ref<Object>& at, std::string_view path, std::vector<Ref<Object>>& found) {
    const size_t slash = path.find('/');
    if (at->Name() == path.substr(0, slash)) {
        const Ref<Object> target =
            slash == std::string_view::npos ? at : at->FindChild(path.substr(slash + 1));
        if (target) found.push_back(target);
    }
    for (const Ref<Object>& child : at->Children()) FindAll(child, path, found);
}

}  // namespace

// --- what a file and its nested templates say together ---

void TemplateReader::Put(std::vector<const Json*>& members, const Json& member) {
    const auto same = std::find_if(members.begin(), members.end(),
                                   [&](const Json* other) { return other->name == member.name; });
    if (same == members.end()) {
        members.push_back(&member);
    } else {
        *same = &member;
    }
}

void TemplateReader::Merge(Plan& plan, const Json& json) {
    if (!json.Is(Json::Kind::Object)) return Complain(json, "must be an object, not " + json.Describe());
    const std::string outer = subject;
    if (const Json* name = json.Find("name")) {
        if (!name->Is(Json::Kind::Text)) Complain(*name, "must be a text, not " + name->Describe());
        // A path names a child of the template, which has its name.
        if (name->text.find('/') == std::string::npos) plan.name = name->text;
    }
    if (!plan.name.empty()) subject += (subject.empty() ? "" : "/") + plan.name;
    if (const Json* nested = json.Find("template")) MergeTemplate(plan, *nested);

    const size_t inherited = plan.parts.size();
    const bool isNamed = !plan.name.empty();
    for (const Json& item : json.items) {
        if (IsClassName(item.name)) {
            MergePart(plan, item, inherited);
            if (!isNamed) plan.name = item.name;
        } else if (item.name == "children") {
            MergeChildren(plan, item);
        } else if (item.name != "template" && item.name != "name") {
            Put(plan.settings, item);
        }
    }
    subject = outer;
}

void TemplateReader::MergeTemplate(Plan& plan, const Json& path) {
    const Json* content = path.Is(Json::Kind::Text) ? source.FindTemplate(path.text) : nullptr;
    if (!content) return Complain(path, "there is no template " + path.Describe());
    if (std::find(merging.begin(), merging.end(), content) != merging.end()) {
        return Complain(path, "the template contains itself");
    }
    std::string own = std::exchange(plan.name, std::string(LastPart(path.text)));
    merging.push_back(content);
    Merge(plan, *content);
    merging.pop_back();
    if (!own.empty()) plan.name = std::move(own);
}

void TemplateReader::MergePart(Plan& plan, const Json& json, size_t inherited) {
    std::string_view name = json.name;
    int number = TakeNumber(name);
    const ClassInfo* info = ClassInfo::Find(name);
    if (!info) {
        if (knowsAllClasses) Complain(json, "there is no such class");
        return;
    }
    if (!json.Is(Json::Kind::Object)) return Complain(json, "must be an object, not " + json.Describe());
    const auto same = std::find_if(plan.parts.begin(), plan.parts.end(),
                                   [&](const Part& part) { return part.info == info && --number == 0; });
    const size_t index = same - plan.parts.begin();
    if (same == plan.parts.end()) {
        plan.parts.push_back({info, {}, nullptr});
    } else if (index >= inherited) {
        return Complain(json, "is given twice; call the second one " + info->shortName + "#2");
    }
    for (const Json& field : json.items) Put(plan.parts[index].fields, field);
}

void TemplateReader::MergeChildren(Plan& plan, const Json& children) {
    if (!children.Is(Json::Kind::List))
        return Complain(children, "must be a list, not " + children.Describe());
    const size_t inherited = plan.children.size();
    for (const Json& child : children.items) {
        const Json* name = child.Find("name");
        Plan* same = name ? FindPlan(plan.children, inherited, name->text) : nullptr;
        if (!same && name && name->text.find('/') != std::string::npos) {
            Complain(*name, "there is no such object in the template");
        } else {
            Merge(same ? *same : plan.children.emplace_back(), child);
        }
    }
}

// A child that the nested template has already, by its name or path.
TemplateReader::Plan* TemplateReader::FindPlan(std::vector<Plan>& among, size_t count,
                                               std::string_view path) {
    const size_t slash = path.find('/');
    for (size_t i = 0; i < count; ++i) {
        if (among[i].name != path.substr(0, slash)) continue;
        std::vector<Plan>& below = among[i].children;
        return slash == path.npos ? &among[i] : FindPlan(below, below.size(), path.substr(slash + 1));
    }
    return nullptr;
}

std::vector<const ClassInfo*> TemplateReader::Classes(const Json& json, AssetSource& source) {
    TemplateReader reader(source);
    reader.isSilent = true;
    Plan plan;
    if (json.Is(Json::Kind::Object)) reader.Merge(plan, json);
    std::vector<const ClassInfo*> classes;
    for (const Part& part : plan.parts) classes.push_back(part.info);
    return classes;
}

// --- making ---

Ref<RefTarget> TemplateReader::Make(const Json& json, std::string_view name) {
    Plan& plan = plans.emplace_back();
    plan.name = name;
    merging = {&json};
    Merge(plan, json);
    for (Part& part : plan.parts) {
        if (part.info->isComponent) continue;
        if (plan.parts.size() > 1 || !plan.children.empty()) {
            Complain(json, part.info->shortName + " is an asset and must be the only thing in its file");
        }
        part.made = part.info->make();
        if (Asset* asset = dynamic_cast<Asset*>(part.made.Get())) asset->SetName(std::string(name));
        const Ref<RefTarget> made = part.made;
        plan.parts = {std::move(part)};
        return made;
    }
    const bool hasClass = std::any_of(json.items.begin(), json.items.end(),
                                      [](const Json& item) { return IsClassName(item.name); });
    // An unknown one, as the log says.
    if (hasClass && plan.parts.empty() && plan.children.empty()) return nullptr;
    MakeObject(plan, nullptr);
    return plan.object;
}

void TemplateReader::MakeObject(Plan& plan, const Ref<Object>& parent) {
    plan.object = Object::Make(plan.name, parent);
    plan.bind = ReadObject(*plan.object, plan.settings);
    for (Part& part : plan.parts) {
        if (part.info->isComponent) part.made = plan.object->Add(*part.info);
    }
    for (Plan& child : plan.children) MakeObject(child, plan.object);
}

bool TemplateReader::ReadObject(Object& made, const std::vector<const Json*>& members) {
    subject = made.Name();
    ObjectSettings settings;
    Read(members, [&](FieldVisitor& visit) { settings.VisitFields(visit); });
    made.SetActive(settings.active);
    made.SetTag(settings.tag);
    made.SetLayer(settings.layer);
    made.SetLocalPosition(settings.position);
    made.SetLocalRotation(settings.angles);
    made.SetLocalScale(settings.scale);
    return settings.bind;
}

void TemplateReader::ReadFields() {
    for (Plan& plan : plans) ReadFields(plan);
    for (Plan& plan : plans) Complete(plan);
}

void TemplateReader::ReadFields(Plan& plan) {
    object = plan.object.OrNull();
    for (const Part& part : plan.parts) {
        if (!part.made) continue;
        subject = part.made->Describe();
        if (Component* component = dynamic_cast<Component*>(part.made.Get())) {
            bool enabled = component->IsEnabled();
            Read(part.fields, [&](FieldVisitor& visit) {
                visit("enabled", enabled);
                component->VisitFields(visit);
            });
            component->SetEnabled(enabled);
        } else if (Asset* asset = dynamic_cast<Asset*>(part.made.Get())) {
            Read(part.fields, [&](FieldVisitor& visit) { asset->VisitFields(visit); });
        }
    }
    for (Plan& child : plan.children) ReadFields(child);
}

void TemplateReader::Complete(Plan& plan) {
    for (Plan& child : plan.children) Complete(child);
    for (const Part& part : plan.parts) {
        if (plan.bind && part.made) Bind(plan, part);
    }
    for (const Part& part : plan.parts) {
        try {
            if (Component* component = dynamic_cast<Component*>(part.made.OrNull())) component->OnValidate();
            if (Asset* asset = dynamic_cast<Asset*>(part.made.OrNull())) asset->OnLoad();
        } catch (...) {
            Log::Unhandled(part.info->shortName, std::current_exception());
        }
    }
}

void TemplateReader::Bind(const Plan& plan, const Part& part) {
    std::set<std::string> leftEmpty;
    for (const Json* field : part.fields) {
        if (field->Is(Json::Kind::Null)) leftEmpty.insert(field->name);
    }
    const auto asked = std::find_if(plan.settings.begin(), plan.settings.end(),
                                    [](const Json* setting) { return setting->name == "bind"; });
    subject = part.made->Describe();
    for (const std::string& field :
         GeneratedTemplate::Bind(static_cast<Component&>(*part.made), !plan.children.empty(), leftEmpty)) {
        Complain(**asked,
                 "there is no object for " + field + ", so one was made; null leaves the field empty");
    }
}

// --- fields ---

void TemplateReader::Complain(const Json& at, const std::string& problem) {
    if (isSilent) return;
    std::string line = at.Place() + ": ";
    if (!subject.empty()) line += subject + ": ";
    if (!at.name.empty()) line += at.name + ": ";
    Log::Error("Assets", line + problem);
}

const Json& TemplateReader::Resolve(const Json& value) {
    // "$accent" is a value of the theme, "$5" is just a text.
    if (!value.Is(Json::Kind::Text) || value.text.size() < 2 || value.text[0] != '$' ||
        !std::isalpha((unsigned char)value.text[1])) {
        return value;
    }
    const Json* named = source.FindNamed(std::string_view(value.text).substr(1));
    if (named) return *named;
    Complain(value, "the theme has no " + value.text);
    static const Json nothing;
    return nothing;
}

void TemplateReader::ReadReference(const Json& value, const ReferenceField& field) {
    if (!value.Is(Json::Kind::Text)) return Complain(value, "must be a path, not " + value.Describe());
    std::string_view path = value.text;
    const bool isRooted = path.substr(0, 1) == "/";
    if (isRooted) path.remove_prefix(1);
    if (field.kind == ReferenceField::Kind::Asset || isRooted) {
        if (source.Assign(path, field)) return;
        return Complain(
            value, "there is no " + ShortTypeName(field.type) + " " + value.Describe() + " in the assets");
    }
    const int number = TakeNumber(path);
    Ref<Object> target;
    if (!FindInFile(value, path, target)) return;
    if (FindPart(*target, [&](RefTarget& part) { return field.Set(&part); }, number)) return;
    field.Set(nullptr);
    Complain(value, "there is no " + ShortTypeName(field.type) + " on " + value.Describe());
}

// The nearest object of that name or path: below the object itself, then below its parent, and so on.
bool TemplateReader::FindInFile(const Json& value, std::string_view path, Ref<Object>& found) {
    if (path == "." && object) {
        found = Ref<Object>(object);
        return true;
    }
    std::vector<Ref<Object>> all;
    for (Ref<Object> scope(object); scope && all.empty(); scope = scope->Parent()) {
        found = scope->FindChild(path);
        if (found) return true;
        FindAll(scope, path, all);
    }
    for (const Plan& plan : plans) {
        if (all.empty() && plan.object) FindAll(plan.object, path, all);
    }
    if (all.size() == 1) {
        found = all[0];
        return true;
    }
    Complain(value, all.empty() ? "there is no object " + value.Describe()
                                : value.Describe() + " could be several objects");
    return false;
}

}  // namespace game
