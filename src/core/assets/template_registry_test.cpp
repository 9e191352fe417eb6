/*
 * Tests the registry alone, with a client but no room, and then inside a test room, where
 * RadarManager is made, made again and defended against another player. In the room each Seat
 * gives its guest a registry of its own and reaches that client's state through guest.Do. What one
 * guest does shows at the others only after the room has run, so the tests use Run to let time
 * pass and Until to wait for a result.
 */
#include "core/assets/template_registry.h"

#include <gtest/gtest.h>

#include "core/rooms/scene_photon_behavior.h"
#include "core/signal.h"
#include "room/test_room.h"

namespace game {
namespace {

// Writes down the pool's calls in order, so that one string shows an object's whole life.
class Voice : public Component, public IPoolable {
public:
    std::string story;
    void PreInitialize() override { story += "pre "; }
    void Initialize() override { story += "in "; }
    void OnReturnToPool() override { story += "out "; }
};

class RadarManager : public ScenePhotonBehavior<RadarManager> {
public:
    // Each client has its own string, which outlives the manager: OnInstantiate appends, so a
    // second making shows as repeated text.
    static inline ClientLocal<std::string> Data;

protected:
    void OnInstantiate(const RoomList& data) override {
        for (const RoomValue& value : data) *Data += value.As<std::string>();
    }
};

// Being a RoomStreamer as well is what makes Build observe it and choose the unreliable mode.
class Beacon : public Voice, public RoomStreamer {
public:
    void OnRoomStream(RoomStream&, const RoomMessageInfo&) override {}
};

TEST(TemplateRegistry, WhatStreamsIsSent) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    TemplateRegistry registry;
    registry.RegisterPool<Beacon>(Object::Make("beacons"), 1);
    const Ref<RoomView> view = registry.Instantiate("Beacon", {}, {})->Find<RoomView>();
    EXPECT_EQ(view->Observed().size(), 1u);
    EXPECT_EQ(view->GetMode(), RoomView::Mode::Unreliable);
}

TEST(TemplateRegistry, PoolsGrowAndUseObjectsAgain) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    const Ref<Object> parent = Object::Make("voices");
    TemplateRegistry registry;
    // With 0 to begin with nothing is built, so the first Instantiate below has to grow the pool
    // and fill the template list.
    EXPECT_EQ(registry.RegisterPool<Voice>(parent, 0), "Voice");
    EXPECT_EQ(parent->ChildCount(), 0);

    const Ref<Object> first = registry.Instantiate("Voice", {1, 2, 3}, {});
    EXPECT_EQ(log.Count("Register Voice"), 1);
    EXPECT_EQ(RoomClient::Current().Objects().Templates()["Voice"], first);
    EXPECT_EQ(first->Parent(), parent);
    EXPECT_TRUE(first->Find<RoomView>());
    const Ref<Object> second = registry.Instantiate("Voice", {}, {});
    EXPECT_NE(first, second);
    registry.Destroy(first);
    // The second return must do nothing; otherwise the story would end in two "out " and the
    // object would be free twice.
    registry.Destroy(first);
    EXPECT_EQ(first->Find<Voice>()->story, "pre in out ");
    // Only the first object is free, as the second is still out. The call after this one therefore
    // has to build a third.
    EXPECT_EQ(registry.Instantiate("Voice", {}, {}), first);
    EXPECT_NE(registry.Instantiate("Voice", {}, {}), first);

    EXPECT_FALSE(registry.Instantiate("Nothing", {}, {}));
    // An object whose name belongs to no template or pool is passed over without an exception.
    registry.Destroy(Object::Make("stranger"));
    registry.RegisterTemplate<RadarManager>();
    EXPECT_THROW(registry.RegisterTemplate<RadarManager>(), DuplicateKeyException);
    // Takes out the entries of the pool and of the template alike.
    registry.ClearTemplateCache();
    EXPECT_TRUE(RoomClient::Current().Objects().Templates().empty());
}

class ScenePhotonBehaviorTest : public testing::Test {
protected:
    // One player's side of the room. The ready listener holds this Seat's address, so a Seat must
    // stay where it was constructed.
    struct Seat {
        explicit Seat(Guest& guest) : guest(guest) {
            guest.Do([&](RoomClient& room) {
                Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
                const auto registry = std::make_shared<TemplateRegistry>();
                registry->RegisterTemplate<RadarManager>();
                room.Objects().SetPool(registry);
                host = Object::MakeWith<Component>("host");
                RadarManager::ReadyEvent->Add([this] { ++ready; });
            });
        }
        void Start() {
            // The routine needs a component to run on, and the manager isn't there yet, so the
            // host carries it.
            guest.Do([&](RoomClient&) { host->StartRoutine(RadarManager::Instantiate({"map", "7"})); });
        }
        bool IsInitialized() {
            return guest.Do([](RoomClient&) { return RadarManager::IsInitialized(); });
        }
        int Id() {
            return guest.Do([](RoomClient&) { return RadarManager::Instance()->PhotonView()->Id(); });
        }
        std::string Data() {
            return guest.Do([](RoomClient&) { return *RadarManager::Data; });
        }

        Guest& guest;
        Ref<Component> host;
        int ready = 0;
    };

    TestRoom room;
};

TEST_F(ScenePhotonBehaviorTest, TheMasterMakesItForAll) {
    Seat master(room.AddInRoom("Ann"));
    Seat other(room.AddInRoom("Bob"));
    // The one who isn't master starts first. Its routine may only wait, so nothing has been made
    // when the 500 have passed.
    other.Start();
    room.Run(500);
    EXPECT_FALSE(other.IsInitialized());
    master.Start();
    ASSERT_TRUE(room.Until([&] { return other.IsInitialized(); }));
    EXPECT_EQ(master.Id(), other.Id());
    EXPECT_EQ(master.ready, 1);
    EXPECT_EQ(other.ready, 1);
    EXPECT_EQ(other.Data(), "map7");
    // Only the master may make it again; for Bob the call throws.
    other.guest.Do([](RoomClient&) { EXPECT_THROW(RadarManager::Instance()->ReCreate(), Exception); });

    const int before = master.Id();
    master.guest.Do([](RoomClient&) { RadarManager::Instance()->ReCreate(); });
    // The old manager still counts as initialized until the news arrives, so the wait also asks
    // for a new id.
    ASSERT_TRUE(room.Until([&] { return other.Id() != before && other.IsInitialized(); }));
    EXPECT_EQ(master.Id(), other.Id());
    // The second making brought the same data, and "map7" was appended to "map7".
    EXPECT_EQ(other.Data(), "map7map7");
    // Listeners go when the object goes back.
    EXPECT_EQ(other.ready, 1);
}

TEST_F(ScenePhotonBehaviorTest, WhoeverBecomesMasterWhileWaitingMakesIt) {
    Seat master(room.AddInRoom("Ann"));
    Seat other(room.AddInRoom("Bob"));
    other.Start();
    room.Run(100);
    // Bob's routine is already waiting when Ann leaves. It has to notice that he is master now and
    // make the manager itself.
    master.guest.Do([](RoomClient& client) { client.LeaveRoom(false); });
    EXPECT_TRUE(room.Until([&] { return other.IsInitialized(); }));
}

TEST_F(ScenePhotonBehaviorTest, NoPlayerTakesItFromTheOthers) {
    Seat master(room.AddInRoom("Ann"));
    Seat other(room.AddInRoom("Bob"));
    master.Start();
    ASSERT_TRUE(room.Until([&] { return other.IsInitialized(); }));
    const int id = master.Id();
    // Bob's own copy of the game would refuse; another one might not.
    other.guest.Do([](RoomClient& client) {
        client.Objects().SetPool(std::make_shared<ToyPool>());
        client.Objects().Destroy(client.Objects().Instantiate("RadarManager", {}, {}));
    });
    // Gives Bob's messages time to reach Ann; checked at once, the id would be unchanged in any
    // case.
    room.Run(500);
    EXPECT_EQ(master.Id(), id);
    EXPECT_TRUE(master.IsInitialized());
}

TEST(PhotonBehavior, OwnersAndSenders) {
    // The expected owners are those of a whole division by 1000: 2001 gives 2, and 999 gives 0.
    EXPECT_EQ(PhotonBehavior::ToOwnerId(2001), 2);
    EXPECT_EQ(PhotonBehavior::ToOwnerId(999), 0);
    // Message information without a sender doesn't count as local.
    EXPECT_FALSE(PhotonBehavior::IsLocalMessage({}));
    EXPECT_TRUE(PhotonBehavior::IsLocalMessage({RoomPlayer::Detached(1, {}, true)}));
}

}  // namespace
}  // namespace game
