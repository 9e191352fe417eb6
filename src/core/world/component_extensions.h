#pragma once

#include <typeinfo>

#include "engine/base/error.h"
#include "engine/objects/component.h"

namespace game {

// "<searched object> not define require component <full type name>"
class RequiredComponentException : public InvalidOperationException {
public:
    RequiredComponentException(const RefTarget* searched, const std::type_info& required);
};

// Lookups of what a component can't do without: a missing one fails at once, with the names of both.
// They take an object or a component.
//
//     button = GetRequiredComponent<Button>(*this);
template <class T>
Ref<T> GetRequiredComponent(const Object& object) {
    if (Ref<T> found = object.Find<T>()) return found;
    throw RequiredComponentException(&object, typeid(T));
}

template <class T>
Ref<T> GetRequiredComponent(const Component& component) {
    if (Ref<T> found = component.Find<T>()) return found;
    throw RequiredComponentException(&component, typeid(T));
}

// Looks on the object itself and below it; inactive objects are skipped.
template <class T>
Ref<T> GetRequiredComponentInChildren(const Object& object) {
    if (Ref<T> found = object.FindInChildren<T>()) return found;
    throw RequiredComponentException(&object, typeid(T));
}

template <class T>
Ref<T> GetRequiredComponentInChildren(const Component& component) {
    if (Ref<T> found = component.GetObject().FindInChildren<T>()) return found;
    throw RequiredComponentException(&component, typeid(T));
}

}  // namespace game
