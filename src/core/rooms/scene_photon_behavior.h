#pragma once

#include "core/assets/resource_loader.h"
#include "core/log/tagged_logger.h"
#include "core/pools/poolable.h"
#include "core/rooms/photon_behavior.h"
#include "core/world/component_extensions.h"
#include "engine/base/client.h"
#include "engine/base/event.h"
#include "room/room_client.h"
#include "room/room_objects.h"

namespace game {

// A manager of a match that all clients share: one object, which the master makes for the room.
//
//     co_yield BombManager::Instantiate();
//     BombManager::Instance()->...
//
// Its class is registered as a template with the match's TemplateRegistry.
template <class T>
class ScenePhotonBehavior : public PhotonBehavior, public IPoolable {
public:
    // Raised each time an object has come into the room and is the instance.
    static inline ClientLocal<Event<>> ReadyEvent;

    static const Ref<T>& Instance() {
        if (!*instance) throw Exception("T not initialized");
        return *instance;
    }
    static bool IsInitialized() {
        if (!*instance) return false;
        const Ref<RoomView> view = (*instance)->PhotonView();
        return view && view->Id() > 0;
    }

    // Ends when there is an instance. The master makes it; the others look again in every frame, and make it
    // when they have become master meanwhile.
    static Routine Instantiate(RoomList data = {}) {
        while (!*instance) {
            if (RoomClient::Current().IsMaster()) Make(data);
            co_yield nullptr;
        }
    }

    // Takes the object from everybody and makes it anew, with the same data. Only the master can.
    void ReCreate() {
        if (!RoomClient::Current().IsMaster()) throw Exception("Are you MasterClient?");
        const RoomList data = PhotonView()->Data();
        RoomClient::Current().Objects().Destroy(Ref<Object>(&GetObject()));
        Make(data);
    }

    void OnObjectInstantiated(const RoomMessageInfo& info) final {
        log.Info("Instantiated " + ShortTypeName<T>());
        *instance = Ref<T>(static_cast<T*>(this));
        instantiatedTime = RoomClient::Current().Time();
        OnInstantiate(PhotonView()->Data());
        (*ReadyEvent)();
    }

    void PreInitialize() override { GetObject().SetActive(false); }
    void Initialize() override { GetObject().SetActive(true); }
    // The instance stays; listeners of ReadyEvent don't.
    void OnReturnToPool() override {
        GetObject().SetActive(false);
        ReadyEvent->Clear();
    }
    // Overrides call this first.
    void OnRemoved() override { *instance = nullptr; }

protected:
    // The object has come into the room, with the same data on every client.
    virtual void OnInstantiate(const RoomList& data) {}
    // Whether a call was made before this client came, or came back, into the room: it tells how things
    // stand, and nobody shall be paid or hear of it again.
    bool IsHistory(const RoomMessageInfo& info) const { return info.Time() < instantiatedTime; }

    // The settings of this manager: "Settings/<class>Settings".
    template <class TSettings>
    static Ref<TSettings> LoadSettings() {
        return ResourceLoader::Load<TSettings>("Settings/" + ShortTypeName<T>() + "Settings");
    }

    static inline const TaggedLogger log = TaggedLogger::Create<T>();

private:
    static void Make(const RoomList& data) {
        const Ref<Object> made =
            RoomClient::Current().Objects().InstantiateForRoom(ShortTypeName<T>(), {}, {}, 0, data);
        GetRequiredComponent<T>(*made);
    }

    // Seconds of RoomClient::Time.
    double instantiatedTime = 0;
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game
