#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/assets/json_field_reader.h"
#include "engine/objects/component.h"
#include "engine/objects/object.h"

namespace game {

// Where a template reader finds what a file refers to.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    // The content of another template file, or null.
    virtual const Json* FindTemplate(std::string_view path) = 0;
    // Refers to the first asset of this path that fits; false when none does.
    virtual bool Assign(std::string_view path, const ReferenceField& field) = 0;
    // A value of the theme, or null.
    virtual const Json* FindNamed(std::string_view name) = 0;
};

// Reads a template file (a prefab) or a parameter asset: makes all objects first, so that they can refer to
// each other and to themselves through other files, then reads their fields. Complaints go to the log.
class TemplateReader : JsonFieldReader {
public:
    // Set before the first client by a program that has every class of the game: an unknown name is a mistake
    // there. The tests of a module lack the classes of those above it.
    static inline bool knowsAllClasses = false;

    explicit TemplateReader(AssetSource& source) : source(source) {}

    // Adds an object or a parameter asset; missing when there is nothing in it that could be made.
    Ref<RefTarget> Make(const Json& json, std::string_view name);
    void ReadFields();

    // The classes that stand on the root, nested templates included. Says nothing about mistakes.
    static std::vector<const ClassInfo*> Classes(const Json& json, AssetSource& source);

private:
    struct Part {
        const ClassInfo* info;
        // Fields of nested templates that are given again here are replaced.
        std::vector<const Json*> fields;
        Ref<RefTarget> made;
    };
    struct Plan {
        std::string name;
        // Keys of the object itself.
        std::vector<const Json*> settings;
        std::vector<Part> parts;
        std::vector<Plan> children;
        Ref<Object> object;
        // Whether references that the file leaves out are found by name, or made.
        bool bind = false;
    };

    void Merge(Plan& plan, const Json& json);
    void MergeTemplate(Plan& plan, const Json& path);
    void MergePart(Plan& plan, const Json& json, size_t inherited);
    void MergeChildren(Plan& plan, const Json& children);
    static Plan* FindPlan(std::vector<Plan>& among, size_t count, std::string_view path);
    static void Put(std::vector<const Json*>& members, const Json& member);
    void MakeObject(Plan& plan, const Ref<Object>& parent);
    // Returns whether the object has "bind": true.
    bool ReadObject(Object& object, const std::vector<const Json*>& settings);
    void ReadFields(Plan& plan);
    void Complete(Plan& plan);
    void Bind(const Plan& plan, const Part& part);

    void Complain(const Json& at, const std::string& problem) override;
    const Json& Resolve(const Json& value) override;
    void ReadReference(const Json& value, const ReferenceField& field) override;
    bool FindInFile(const Json& value, std::string_view path, Ref<Object>& found);

    AssetSource& source;
    std::vector<Plan> plans;
    // Templates that are being merged, to tell one that contains itself.
    std::vector<const Json*> merging;
    bool isSilent = false;
    // What is being read, for messages and references.
    Object* object = nullptr;
    std::string subject;
};

}  // namespace game
