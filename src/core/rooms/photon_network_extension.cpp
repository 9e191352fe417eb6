/*
 * Passes each callback of the room client on to the listeners of the current client. Constructing
 * the set hooks Deliver into the room client; from then on Deliver copies the list, CallMethod
 * walks the copy, and Call turns the callback and its untyped arguments into one typed operation.
 * Argument types are checked only there, at run time. A failed cast and an exception from a
 * listener end the same way: as a log entry for that one listener.
 */
#include "core/rooms/photon_network_extension.h"

#include <algorithm>

#include "core/log/profiler_sampler.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "room/room_client.h"

namespace game {

namespace {

constexpr ProfilerSampler sampler = ProfilerSampler::Create("PhotonNetworkExtension");

// A callback without all its arguments fails.
void Call(RoomListener& listener, RoomCallback callback, const RoomArguments& arguments) {
    // The three refusals share this shape: a code, then a text. at() throws when one is missing,
    // and any_cast wants exactly int16_t, so a plain int fails too.
    const auto refuse = [&](void (RoomListener::*operation)(int16_t, const std::string&)) {
        (listener.*operation)(std::any_cast<int16_t>(arguments.at(0)),
                              std::any_cast<const std::string&>(arguments.at(1)));
    };
    static const std::any none;
    // Stays empty unless there is exactly one argument. With none or two, the casts of it below
    // throw std::bad_any_cast, so a wrong count fails just like a wrong type. OnWebCallAnswered
    // takes it without a cast and then gets the empty value.
    const std::any& one = arguments.size() == 1 ? arguments[0] : none;
    switch (callback) {
        case RoomCallback::ConnectedToService:
            return listener.OnConnectedToService();
        case RoomCallback::LeftRoom:
            return listener.OnLeftRoom();
        case RoomCallback::MasterSwitched:
            return listener.OnMasterSwitched(std::any_cast<RoomPlayer>(one));
        case RoomCallback::CreateRoomFailed:
            return refuse(&RoomListener::OnCreateRoomFailed);
        case RoomCallback::JoinRoomFailed:
            return refuse(&RoomListener::OnJoinRoomFailed);
        case RoomCallback::CreatedRoom:
            return listener.OnCreatedRoom();
        case RoomCallback::JoinedLobby:
            return listener.OnJoinedLobby();
        case RoomCallback::LeftLobby:
            return listener.OnLeftLobby();
        case RoomCallback::Disconnected:
            return listener.OnDisconnected();
        case RoomCallback::ConnectionFailed:
            return listener.OnConnectionFailed(std::any_cast<DisconnectCause>(one));
        case RoomCallback::FailedToConnect:
            return listener.OnFailedToConnect(std::any_cast<DisconnectCause>(one));
        case RoomCallback::RoomListUpdated:
            return listener.OnRoomListUpdated();
        case RoomCallback::JoinedRoom:
            return listener.OnJoinedRoom();
        case RoomCallback::PlayerEntered:
            return listener.OnPlayerEntered(std::any_cast<RoomPlayer>(one));
        case RoomCallback::PlayerLeft:
            return listener.OnPlayerLeft(std::any_cast<RoomPlayer>(one));
        case RoomCallback::RandomJoinFailed:
            return refuse(&RoomListener::OnRandomJoinFailed);
        case RoomCallback::ConnectedToMaster:
            return listener.OnConnectedToMaster();
        case RoomCallback::StreamSerialised:
            throw NotSupportedException("States of objects are no callback for listeners");
        case RoomCallback::ObjectInstantiated:
            return listener.OnObjectInstantiated(std::any_cast<RoomMessageInfo>(one));
        case RoomCallback::UserLimitReached:
            return listener.OnUserLimitReached();
        case RoomCallback::RoomPropertiesChanged:
            return listener.OnRoomPropertiesChanged(std::any_cast<const RoomTable&>(one));
        case RoomCallback::PlayerPropertiesChanged:
            // Has two arguments, so they are read from the list itself; the single value above is
            // empty here.
            return listener.OnPlayerPropertiesChanged(std::any_cast<const RoomPlayer&>(arguments.at(0)),
                                                      std::any_cast<const RoomTable&>(arguments.at(1)));
        case RoomCallback::FriendListUpdated:
            return listener.OnFriendListUpdated();
        case RoomCallback::AuthenticationFailed:
            return listener.OnAuthenticationFailed(std::any_cast<std::string>(one));
        case RoomCallback::AuthenticationAnswered:
            return listener.OnAuthenticationAnswered(std::any_cast<const RoomTable&>(one));
        case RoomCallback::WebCallAnswered:
            return listener.OnWebCallAnswered(one);
        case RoomCallback::OwnershipRequested:
            // The list goes on unchecked; what is in it is for the listener to find out.
            return listener.OnOwnershipRequested(arguments);
        case RoomCallback::LobbyStatisticsUpdated:
            return listener.OnLobbyStatisticsUpdated();
        case RoomCallback::PlayerActivityChanged:
            return listener.OnPlayerActivityChanged(std::any_cast<RoomPlayer>(one));
        case RoomCallback::OwnershipTransferred:
            return listener.OnOwnershipTransferred(arguments);
    }
    // Each case above returns or throws, so only a value without a case gets here:
    // RoomCallback(30) gives "Unsupported 30".
    throw NotSupportedException("Unsupported " + ToText(callback));
}

// Catches whatever the action throws, of any type, so that the loop in CallMethod goes on to the
// next listener and still ends its sample.
template <class F>
void InvokeGuarded(const F& action) {
    try {
        action();
    } catch (...) {
        Log::Error("", DescribeFailure(std::current_exception()));
    }
}

void CallMethod(RoomCallback callback, const RoomArguments& arguments,
                const std::vector<Ref<RoomListener>>& listeners) {
    for (const Ref<RoomListener>& listener : listeners) {
        // Also one whose object has been destroyed meanwhile, for as long as it is in the set.
        if (!listener.Kept()) continue;
        // Begin and end have to stay paired. The call between them is guarded, so a throwing
        // listener can't skip the end.
        sampler.BeginSample(listener);
        InvokeGuarded([&] { Call(*listener.Kept(), callback, arguments); });
        sampler.EndSample();
    }
}

}  // namespace

// Subscribes once per set. Deliver is static and looks the set up again at each callback, so no
// pointer to this set is handed out.
RoomListenerSet::RoomListenerSet() {
    RoomClient::Current().Callbacks.Add(&PhotonNetworkExtension::Deliver);
}

void RoomListenerSet::Add(RoomListener* listener) {
    // Taking it out first keeps each listener in the list at most once. Adding again also moves it
    // to the end: after a and b, adding a gives b, a.
    Remove(listener);
    listeners.push_back(Ref<RoomListener>(listener));
}

void RoomListenerSet::Remove(RoomListener* listener) {
    // Compares by Kept(), which still gives the pointer when the object has been destroyed, so a
    // listener can leave while its object goes. One that isn't in the set changes nothing.
    std::erase_if(listeners, [&](const Ref<RoomListener>& other) { return other.Kept() == listener; });
}

void PhotonNetworkExtension::Deliver(RoomCallback callback, const RoomArguments& arguments) {
    // A copy, because a listener may call Add or Remove while it is being called, and changing the
    // vector under the loop would invalidate its iterators. So one that is removed during a
    // callback still hears that callback, and one that is added hears only the next.
    const std::vector<Ref<RoomListener>> listeners = Listeners->listeners;
    // The outer sample covers the whole callback; those of the single listeners nest inside it.
    sampler.BeginSample(callback);
    CallMethod(callback, arguments, listeners);
    sampler.EndSample();
}

}  // namespace game
