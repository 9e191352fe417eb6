#pragma once

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/objects/component.h"

namespace game {

// The one component of its class, on an object of its own that is named after the class. Made by Init at a
// known point of the start; a use before that is a mistake and fails. A scene load destroys it, and Init may
// then run again.
//
//     class ProfileManager : public Singleton<ProfileManager> {
//     protected:
//         void OnInit() override;
//     };
template <class T>
class Singleton : public Component {
public:
    // Fails with "<class> already initialized". Inside OnInit the instance can be read; it stays if that
    // fails.
    static void Init() {
        if (*instance) throw Exception(ShortTypeName<T>() + " already initialized");
        *instance = Object::MakeWith<T>(ShortTypeName<T>());
        Singleton& made = **instance;
        made.OnInit();
    }

    // Fails with "<class> not initialized".
    static const Ref<T>& Instance() {
        if (!*instance) throw Exception(ShortTypeName<T>() + " not initialized");
        return *instance;
    }

    static bool IsInitialized() { return bool(*instance); }

    // Overrides call this first.
    void OnRemoved() override { *instance = nullptr; }

protected:
    virtual void OnInit() = 0;

private:
    static inline ClientLocal<Ref<T>> instance;
};

// A singleton that is made on first use. A scene load destroys it; the next use makes another.
template <class T>
class LazySingleton : public Component {
public:
    static const Ref<T>& Instance() {
        if (!*instance) *instance = Object::MakeWith<T>(ShortTypeName<T>());
        return *instance;
    }

    // Whether there is one. Makes nothing.
    static bool IsInitialized() { return bool(*instance); }

    // Overrides call this first.
    void OnRemoved() override { *instance = nullptr; }

private:
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game
