#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/colour.h"
#include "engine/maths/quaternion.h"
#include "engine/maths/vector.h"
#include "engine/objects/class_info.h"
#include "engine/text/enum_names.h"

namespace game {

class Curve;
class Object;
struct Gradient;
struct Sides;

// A field that refers to an object, a component or an asset, without its static type.
class ReferenceField {
public:
    // The declared class or interface, and how to make one; none for objects, assets and abstract classes.
    const std::type_info& type;
    const ClassInfo* info;
    // Interfaces may be implemented by any of these.
    enum class Kind { Object, Component, Asset, Interface };
    Kind kind;

    RefTarget* Get() const { return get(field); }
    // What another field of the same type refers to.
    RefTarget* GetOther(const void* other) const { return get(other); }
    // False, and nothing changed, when the target is of another class. None clears the field.
    bool Set(RefTarget* target) const { return set(field, target); }

    template <class T>
    explicit ReferenceField(Ref<T>& ref)
        : type(typeid(T)),
          info(nullptr),
          kind(std::is_same_v<Object, T>                                          ? Kind::Object
               : std::is_base_of_v<Component, T>                                  ? Kind::Component
               : std::is_base_of_v<RefTarget, T> && !std::is_same_v<RefTarget, T> ? Kind::Asset
                                                                                  : Kind::Interface),
          field(&ref),
          get(&GetFrom<T>),
          set(&SetIn<T>) {
        if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
            info = &ClassInfo::Of<T>();
    }

private:
    template <class T>
    static RefTarget* GetFrom(const void* field) {
        return dynamic_cast<RefTarget*>(static_cast<const Ref<T>*>(field)->OrNull());
    }
    template <class T>
    static bool SetIn(void* field, RefTarget* target) {
        T* typed = dynamic_cast<T*>(target);
        if (target && !typed) return false;
        *static_cast<Ref<T>*>(field) = Ref<T>(typed);
        return true;
    }

    void* field;
    RefTarget* (*get)(const void* field);
    bool (*set)(void* field, RefTarget* target);
};

template <class T>
inline constexpr bool IsRef = false;
template <class T>
inline constexpr bool IsRef<Ref<T>> = true;

// Reflection: walks the stored fields of a component, an asset or a record. Each class lists them once, by
// name:
//
//     void Dialog::VisitFields(FieldVisitor& visit) {
//         View::VisitFields(visit);
//         visit(FIELD(_titleText));
//         visit(FIELD(_buttons));
//     }
//
// Template files, copies and generated templates all work from that list. A field may be a bool, a number, an
// enumeration, a text, a vector, a colour, a curve, a gradient, a Ref<T>, a record with a VisitFields of its
// own (also behind a std::shared_ptr: copies share it then), or a std::vector of these.
class FieldVisitor {
public:
    virtual ~FieldVisitor() = default;

    template <class T>
    void operator()(const char* name, T& field) {
        constexpr Content content = IsRef<T> ? Content::Reference
                                    : std::is_trivially_copyable_v<T> || std::is_same_v<T, std::string>
                                        ? Content::Plain
                                        : Content::Mixed;
        const Assign assign{
            [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }, content};
        if (!TakeWhole(name, &field, assign)) Visit(name, field);
    }
    // Whether fields are being read from a file. Only then may a class ask for shorthands: values that become
    // others and aren't kept.
    virtual bool IsReadingFile() const { return false; }

protected:
    // How a field of this type is copied. Plain content has no references in it.
    enum class Content { Plain, Reference, Mixed };
    struct Assign {
        void (*copy)(void* to, const void* from);
        Content content;
    };
    // For visitors that don't look inside: true takes the field as it is.
    virtual bool TakeWhole(const char* name, void* field, Assign assign) { return false; }

    virtual void Visit(const char* name, bool& field) {}
    virtual void Visit(const char* name, int64_t& field) {}
    virtual void Visit(const char* name, float& field) {}
    virtual void Visit(const char* name, double& field) {}
    virtual void Visit(const char* name, std::string& field) {}
    virtual void Visit(const char* name, Vector2& field) {}
    virtual void Visit(const char* name, Vector3& field) {}
    virtual void Visit(const char* name, Quaternion& field) {}
    virtual void Visit(const char* name, Sides& field) {}
    virtual void Visit(const char* name, Colour& field) {}
    virtual void Visit(const char* name, Curve& field) {}
    virtual void Visit(const char* name, Gradient& field) {}
    virtual void VisitEnum(const char* name, int64_t& field, std::span<const EnumName> names) {}
    virtual void VisitReference(const char* name, const ReferenceField& field) {}
    // A number that the field's type can't hold was given; the field keeps its value.
    virtual void RefuseNumber(int64_t value) {}
    // Whether to walk the record; EndRecord follows if so.
    virtual bool BeginRecord(const char* name) { return true; }
    virtual void EndRecord() {}
    // A shared record may belong to others too: it is left alone, looked at, or replaced by a new one to be
    // walked.
    enum class Shared { Skip, Look, Renew };
    virtual Shared VisitShared(const char* name) { return Shared::Skip; }
    // The number of elements that the list shall have; they follow without names, then EndList.
    virtual size_t BeginList(const char* name, size_t size) { return size; }
    virtual void EndList() {}

private:
    template <class T>
    void Visit(const char* name, Ref<T>& field) {
        VisitReference(name, ReferenceField(field));
    }
    template <class T>
    void Visit(const char* name, std::vector<T>& field) {
        field.resize(BeginList(name, field.size()));
        for (size_t i = 0; i < field.size(); ++i) VisitElement(field, i);
        EndList();
    }
    template <class T>
    void VisitElement(std::vector<T>& list, size_t i) {
        T& element = list[i];
        Visit(nullptr, element);
    }
    void VisitElement(std::vector<bool>& list, size_t i) {
        bool element = list[i];
        Visit(nullptr, element);
        list[i] = element;
    }
    template <class T>
        requires std::is_enum_v<T>
    void Visit(const char* name, T& field) {
        int64_t value = int64_t(field);
        if constexpr (NamedEnum<T>) {
            VisitEnum(name, value, EnumNamesOf(field));
        } else {
            VisitEnum(name, value, {});
        }
        field = T(value);
    }
    template <class T>
        requires std::is_integral_v<T>
    void Visit(const char* name, T& field) {
        int64_t value = int64_t(field);
        Visit(name, value);
        if (int64_t(T(value)) == value) {
            field = T(value);
        } else {
            RefuseNumber(value);
        }
    }
    template <class T>
        requires requires(T& record, FieldVisitor& visit) { record.VisitFields(visit); }
    void Visit(const char* name, T& field) {
        if (!BeginRecord(name)) return;
        field.VisitFields(*this);
        EndRecord();
    }
    template <class T>
    void Visit(const char* name, std::shared_ptr<T>& field) {
        const Shared shared = VisitShared(name);
        if (shared == Shared::Skip) return;
        if (shared == Shared::Renew) field = std::make_shared<T>();
        // One that isn't set looks like a new one.
        std::shared_ptr<T> record = field ? field : std::make_shared<T>();
        Visit(name, *record);
    }
};

#define FIELD(field) #field, field

}  // namespace game
