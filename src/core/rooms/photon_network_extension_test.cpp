/*
 * Raises callbacks at the room client and checks what the listeners in the set have heard. The
 * listeners write down what reaches them, and one can change the set or throw in the middle of a
 * callback. The cases cover arguments and their failures, changes during delivery, and singletons
 * that join and leave with their object.
 */
#include "core/rooms/photon_network_extension.h"

#include <gtest/gtest.h>

#include "core/rooms/pun_singleton.h"
#include "engine/base/log.h"
#include "room/room_client.h"

namespace game {
namespace {

class Listener : public Component, public RoomListener {
public:
    std::string heard;
    Ref<Listener> joins;
    Ref<Listener> leaves;

    void OnJoinedRoom() override {
        heard += "joined ";
        if (joins) PhotonNetworkExtension::Listeners->Add(joins.Get());
        if (leaves) PhotonNetworkExtension::Listeners->Remove(leaves.Get());
        // "joined " has 7 characters, so two callbacks make 14 and pass, and the third makes 21
        // and throws. The changes of the set above are done by then.
        if (heard.size() > 14) throw InvalidOperationException("enough");
    }
    void OnPlayerEntered(const RoomPlayer& player) override { heard += player.Nickname() + " "; }
    void OnJoinRoomFailed(int16_t code, const std::string& text) override { heard += text + " "; }
};

class Voices : public PunSingleton<Voices> {
public:
    int masters = 0;
    void OnLeftRoom() override { ++masters; }
};

// The scope refers to the client, so it is declared after it and destroyed before it.
class PhotonNetworkExtensionTest : public testing::Test {
protected:
    Ref<Listener> Make() {
        const Ref<Listener> listener = Object::MakeWith<Listener>("listener");
        PhotonNetworkExtension::Listeners->Add(listener.Get());
        return listener;
    }
    void Raise(RoomCallback callback, const RoomArguments& arguments = {}) {
        RoomClient::Current().RaiseCallback(callback, arguments);
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(PhotonNetworkExtensionTest, EveryListenerHearsWithItsArguments) {
    const Ref<Listener> a = Make();
    const Ref<Listener> b = Make();
    // Added a second time, yet it must hear each callback once.
    PhotonNetworkExtension::Listeners->Add(a.Get());
    const RoomPlayer guest = RoomPlayer::Detached(2, {{uint8_t(255), "Ann"}}, false);
    Raise(RoomCallback::PlayerEntered, {guest});
    // The code is made an int16_t explicitly, since a plain int in the std::any would not match
    // the cast.
    Raise(RoomCallback::JoinRoomFailed, {int16_t(32758), std::string("gone")});
    EXPECT_EQ(a->heard, "Ann gone ");
    EXPECT_EQ(b->heard, a->heard);
    // A wrong type is that callback's affair only.
    Raise(RoomCallback::PlayerEntered, {1});
    Raise(RoomCallback::StreamSerialised);
    Raise(RoomCallback(30));
    // Three bad callbacks times two listeners: an int in place of a player, a callback that is
    // refused, and a value without a case.
    EXPECT_EQ(log.Count("error"), 6);
    EXPECT_EQ(log.Count("Unsupported 30"), 2);
}

TEST_F(PhotonNetworkExtensionTest, ChangesOfTheSetCountFromTheNextCallbackOn) {
    const Ref<Listener> first = Make();
    const Ref<Listener> second = Make();
    const Ref<Listener> third = Object::MakeWith<Listener>("third");
    first->joins = third;
    first->leaves = second;
    Raise(RoomCallback::JoinedRoom);
    // The first listener has just removed this one, but the callback was already going through its
    // copy of the list.
    EXPECT_EQ(second->heard, "joined ");
    EXPECT_EQ(third->heard, "");
    Raise(RoomCallback::JoinedRoom);
    // From the second callback on the set holds first and third. First adds third anew each time,
    // which leaves the order as it is.
    Raise(RoomCallback::JoinedRoom);
    EXPECT_EQ(second->heard, "joined ");
    // The first one fails the third time, and the next still hears.
    EXPECT_EQ(third->heard, "joined joined ");
    EXPECT_EQ(log.Text(), "error InvalidOperationException: enough\n");
}

TEST_F(PhotonNetworkExtensionTest, SingleListenersComeAndGoWithTheirObject) {
    const Ref<Voices> voices = Voices::Instance();
    Raise(RoomCallback::LeftRoom);
    Object::DestroyNow(Ref<Object>(&voices->GetObject()));
    Raise(RoomCallback::LeftRoom);
    // Destroying the object took the component out of the set, so the second callback didn't
    // count. Kept() still reaches the destroyed one.
    EXPECT_EQ(voices.Kept()->masters, 1);
    EXPECT_NE(Voices::Instance().Get(), voices.Kept());
    Raise(RoomCallback::LeftRoom);
    // Instance() in the comparison above made a new component before the third callback, and its
    // count began at 0.
    EXPECT_EQ(Voices::Instance()->masters, 1);
}

}  // namespace
}  // namespace game
