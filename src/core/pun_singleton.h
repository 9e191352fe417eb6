#pragma once

#include "core/photon_network_extension.h"
#include "engine/objects/component.h"

namespace game {

// The one component of its class, made on first use, that hears every callback of the room service.
// A scene load destroys it; the next use makes another.
template <class T>
class PunSingleton : public Component, public RoomListener {
public:
    static const Ref<T>& Instance() {
        if (!*instance) {
            *instance = Object::MakeWith<T>(ShortTypeName<T>());
            PhotonNetworkExtension::Listeners->Add(instance->Get());
        }
        return *instance;
    }

    // Overrides call this first.
    void OnRemoved() override {
        PhotonNetworkExtension::Listeners->Remove(this);
        *instance = nullptr;
    }

private:
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game
