#pragma once

#include "core/rooms/photon_network_extension.h"
#include "core/singleton.h"

namespace game {

// The one component of its class, made on first use, that hears every callback of the room service.
// A scene load destroys it; the next use makes another.
template <class T>
class PunSingleton : public LazySingleton<T>, public RoomListener {
public:
    // Overrides of OnAdded and OnRemoved call them first.
    void OnAdded() override { PhotonNetworkExtension::Listeners->Add(this); }
    void OnRemoved() override {
        PhotonNetworkExtension::Listeners->Remove(this);
        LazySingleton<T>::OnRemoved();
    }
};

}  // namespace game
