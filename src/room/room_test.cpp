#include <gtest/gtest.h>

#include "room/test_room.h"

namespace game {
namespace {

// --- scripted rooms, in all weathers ---

// Each takes a room whose first two players are "ann" (the master) and "bob".
struct Script {
    const char* name;
    void (*run)(TestRoom& room, Guest& ann, Guest& bob);
};

void LateJoinerGetsEverythingInOrder(TestRoom& room, Guest& ann, Guest& bob) {
    Ref<Object> flag, toy;
    ann.Do([&](RoomClient& client) {
        flag =
            client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion(), 0, {uint8_t(7), "data"});
        ASSERT_TRUE(flag);
        EXPECT_EQ(*Toy::Story, "+1 ") << "inside the request";
        flag->Find<RoomView>()->CallBuffered("Say", {"a"});
        flag->Find<RoomView>()->Call("Say", {"unbuffered"});
        EXPECT_EQ(*Toy::Story, "+1 ") << "own calls come back from the hub";
    });
    ASSERT_TRUE(
        room.Until([&] { return ann.FindToy(1) && bob.FindToy(1) && bob.FindToy(1)->lastCall != 0; }));
    bob.Do([&](RoomClient& client) {
        toy = client.Objects().Instantiate("Toy", {1, 2, 3}, Quaternion());
        toy->Find<RoomView>()->CallBuffered("Give", {42, client.CurrentRoom()->Master()});
        client.Objects().Find(1)->CallBuffered("Say", {"b"});
    });
    ASSERT_TRUE(room.Until([&] { return ann.Story().find("2:b") != std::string::npos; }));
    room.Run(500);
    const std::string all = "+1 1:a 1:unbuffered +2001 give42ann 2:b ";
    EXPECT_EQ(ann.Story(), all);
    EXPECT_EQ(bob.Story(), all);

    Guest& cat = room.AddInRoom("cat");
    ASSERT_TRUE(room.Until([&] { return cat.Story().find("2:b") != std::string::npos; }));
    EXPECT_EQ(cat.Story(), "+1 1:a +2001 give42ann 2:b ");
    EXPECT_EQ(cat.FindToy(1)->lastCall, ann.FindToy(1)->lastCall) << "with the time of then";
    cat.Do([](RoomClient& client) {
        EXPECT_EQ(client.Objects().Find(1)->Data(), (RoomList{uint8_t(7), "data"}));
        EXPECT_EQ(client.Objects().Find(2001)->GetObject().Position(), Vector3(1, 2, 3));
        EXPECT_EQ(client.Objects().Find(2001)->Owner().Nickname(), "bob");
    });
}

void MasterLeavesWhileWriting(TestRoom& room, Guest& ann, Guest& bob) {
    Guest& cat = room.AddInRoom("cat");
    ann.Do([&](RoomClient& client) {
        client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion());
        client.CurrentRoom()->SetProperties({{"next_level", "Harbour"}});
        client.CurrentRoom()->SetProperties({{"C2", uint8_t(205)}});
        client.SendNow();
        // None of these can count any more.
        client.CurrentRoom()->SetMaster(client.CurrentRoom()->NextPlayer());
        client.Objects().InstantiateForRoom("Late", Vector3::Zero, Quaternion());
        client.CurrentRoom()->SetProperties({{"C2", uint8_t(1)}, {"Round", 3}});
        client.SendNow();
    });
    ASSERT_TRUE(room.Until([&] { return bob.Has("MasterSwitched(bob)") && cat.Has("MasterSwitched(bob)"); }));
    bob.Do([](RoomClient& client) {
        EXPECT_TRUE(client.IsMaster());
        EXPECT_EQ(client.CurrentRoom()->Properties().Get("next_level", std::string()), "Harbour");
        EXPECT_TRUE(client.Objects().InstantiateForRoom("Next", Vector3::Zero, Quaternion()));
    });
    ASSERT_TRUE(room.Until([&] { return cat.FindToy(2) && ann.FindToy(2); }));
    room.Run(1000);
    for (Guest* guest : {&ann, &bob, &cat}) {
        guest->Do([&](RoomClient& client) {
            EXPECT_EQ(client.CurrentRoom()->Properties(),
                      (RoomTable{{"next_level", "Harbour"}, {"C2", uint8_t(205)}}))
                << guest->name;
            EXPECT_EQ(client.CurrentRoom()->Master().Nickname(), "bob");
            EXPECT_EQ(client.Objects().Find(2)->GetObject().Name(), guest == &ann ? "Late" : "Next")
                << "ann's pool reuses it";
        });
    }
    bob.Do([](RoomClient& client) { client.LeaveRoom(false); });
    ASSERT_TRUE(room.Until([&] { return ann.Has("PlayerLeft(bob)") && cat.Has("PlayerLeft(bob)"); }));
    EXPECT_TRUE(cat.Has("MasterSwitched(ann) PlayerLeft(bob)")) << "somebody is always in charge";
    EXPECT_TRUE(cat.FindToy(1)) << "the room's objects stay";
}

void ObjectDestroyedWithCallsUnderWay(TestRoom& room, Guest& ann, Guest& bob) {
    ann.Do([](RoomClient& client) {
        client.Objects().InstantiateForRoom("Bombs", Vector3::Zero, Quaternion());
    });
    ASSERT_TRUE(room.Until([&] { return bool(bob.FindToy(1)); }));
    // Two players speak to the object for a while, and in the middle of it the master makes it anew.
    for (int i = 0; i < 240; ++i) {
        for (Guest* guest : {&ann, &bob}) {
            guest->Do([&](RoomClient& client) {
                if (guest == &ann && i == 60) {
                    client.Objects().Destroy(&client.Objects().Find(1)->GetObject());
                    EXPECT_FALSE(client.Objects().Find(1));
                    client.Objects().InstantiateForRoom("Bombs", Vector3::Zero, Quaternion());
                }
                for (int id : {1, 2}) {
                    if (const Ref<RoomView> view = client.Objects().Find(id))
                        view->CallBuffered("Say", {std::to_string(id)});
                }
            });
        }
        room.Frame();
    }
    ASSERT_TRUE(room.Until([&] { return bool(bob.FindToy(2)); }));
    bob.Do([](RoomClient& client) { client.Objects().Find(2)->CallBuffered("Say", {"last"}); });
    ASSERT_TRUE(room.Until([&] { return ann.Story().find("2:last") != std::string::npos; }));
    ann.Do([](RoomClient& client) { client.Objects().Find(2)->CallBuffered("Say", {"end"}); });
    ASSERT_TRUE(
        room.Until([&] { return ann.Story().ends_with("1:end ") && bob.Story().ends_with("1:end "); }));
    // What came after the birth of the second object is the same for everybody, also for one who joins now.
    Guest& cat = room.AddInRoom("cat");
    ASSERT_TRUE(room.Until([&] { return cat.Story().ends_with("1:end "); }));
    const auto second = [](Guest& guest) { return guest.Story().substr(guest.Story().find("+2")); };
    EXPECT_EQ(second(ann), second(bob));
    EXPECT_EQ(cat.Story(), second(ann));
    EXPECT_EQ(second(ann).find(":1"), std::string::npos) << "no call to the old object reaches the new one";
}

void TwoJoinForTheLastPlace(TestRoom& room, Guest& ann, Guest& bob) {
    Guest& cat = room.AddConnected("cat");
    Guest& dan = room.AddConnected("dan");
    for (Guest* guest : {&cat, &dan}) {
        guest->Do([](RoomClient& client) { EXPECT_TRUE(client.JoinRoom("Defuse_1")); });
    }
    const auto isTold = [](Guest& guest) {
        return guest.Has("JoinedRoom") || guest.Has("JoinRoomFailed(32765)");
    };
    ASSERT_TRUE(room.Until([&] { return isTold(cat) && isTold(dan); }));
    EXPECT_NE(cat.Has("JoinedRoom"), dan.Has("JoinedRoom"));
    Guest& loser = cat.Has("JoinedRoom") ? dan : cat;
    loser.Do([](RoomClient& client) {
        EXPECT_TRUE(client.CreateRoom("Other", {})) << "back on the master server and ready";
    });
    ASSERT_TRUE(room.Until([&] { return loser.Has("CreatedRoom JoinedRoom"); }));
}

void RejoinsInTime(TestRoom& room, Guest& ann, Guest& bob) {
    bob.Do([](RoomClient& client) {
        client.LocalPlayer().SetProperties({{"kills", 3}});
        client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion());
    });
    ASSERT_TRUE(room.Until([&] { return bool(ann.FindToy(2001)); }));
    room.network.Cut("bob");
    // Nobody hears of these yet.
    bob.Do([](RoomClient& client) { client.LocalPlayer().SetProperties({{"kills", 4}, {"team", {}}}); });
    ASSERT_TRUE(room.Until([&] { return bob.Has("ConnectionFailed(TimedOut) Disconnected"); }));
    EXPECT_EQ(bob.Story(), "+2001 -2001 ") << "back through the pool";
    bob.Do([](RoomClient& client) {
        EXPECT_FALSE(client.IsInRoom());
        EXPECT_TRUE(client.Players().empty());
        client.SetQueueRunning(false);
    });
    ASSERT_TRUE(room.Until([&] { return ann.Has("PlayerActivityChanged(bob)"); }));
    EXPECT_TRUE(ann.FindToy(2001)) << "he may come back";

    room.network.Restore("bob");
    bob.told.clear();
    bob.Do([](RoomClient& client) {
        EXPECT_TRUE(client.ReconnectAndRejoin());
        EXPECT_FALSE(client.ReconnectAndRejoin());
    });
    ASSERT_TRUE(room.Until([&] { return bob.Has("JoinedRoom") && bob.FindToy(2001); }));
    EXPECT_EQ(bob.told, "ConnectedToService JoinedRoom ");
    bob.Do([](RoomClient& client) {
        EXPECT_EQ(client.LocalPlayer().Number(), 2);
        EXPECT_EQ(client.LocalPlayer().Properties().Get("kills", 0), 4);
        EXPECT_TRUE(client.Objects().Find(2001)->IsMine());
        client.Objects().Destroy(&client.Objects().Find(2001)->GetObject());
        const Ref<Object> next = client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion());
        EXPECT_EQ(next->Find<RoomView>()->Id(), 2002);
    });
    ASSERT_TRUE(room.Until([&] { return bool(ann.FindToy(2002)); }));
    EXPECT_FALSE(ann.FindToy(2001));
    ann.Do([](RoomClient& client) {
        const RoomPlayer player = client.Players()[1];
        EXPECT_FALSE(player.IsInactive());
        EXPECT_EQ(player.Properties().Get("kills", 0), 4);
        EXPECT_FALSE(player.Properties().Has("team"));
    });
    room.network.Cut("ann");
    EXPECT_TRUE(room.Until([&] { return bob.Has("MasterSwitched(bob) PlayerActivityChanged(ann)"); }));
}

void RejoinsTooLate(TestRoom& room, Guest& ann, Guest& bob) {
    bob.Do([](RoomClient& client) { client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion()); });
    ASSERT_TRUE(room.Until([&] { return bool(ann.FindToy(2001)); }));
    room.network.Cut("bob");
    ASSERT_TRUE(room.Until([&] { return ann.Has("PlayerLeft(bob)"); }));
    EXPECT_FALSE(ann.FindToy(2001));
    room.network.Restore("bob");
    bob.Do([](RoomClient& client) { EXPECT_TRUE(client.ReconnectAndRejoin()); });
    ASSERT_TRUE(room.Until([&] { return bob.Has("JoinRoomFailed(32748)"); }));

    // And once more, when there is no room any more.
    bob.Do([](RoomClient& client) { client.Disconnect(); });
    ann.Do([](RoomClient& client) { client.LeaveRoom(false); });
    ASSERT_TRUE(
        room.Until([&] { return ann.Has("LeftRoom ConnectedToMaster") && room.hub.RoomCount() == 0; }));
    bob.Do([](RoomClient& client) { EXPECT_TRUE(client.ReconnectAndRejoin()); });
    ASSERT_TRUE(room.Until([&] { return bob.Has("JoinRoomFailed(32758)"); }));
}

void QueueSwitchedOffInsideJoinedRoom(TestRoom& room, Guest& ann, Guest& bob) {
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    room.Run(1000);
    Guest& cat = room.AddConnected("cat");
    cat.onCallback = [](RoomCallback callback) {
        if (callback == RoomCallback::JoinedRoom) RoomClient::Current().SetQueueRunning(false);
    };
    cat.Do([](RoomClient& client) { client.JoinRoom("Defuse_1"); });
    ASSERT_TRUE(room.Until([&] { return cat.Has("JoinedRoom"); }));
    // Longer than the time-out, as when a map loads; the connection lives on and own changes are told at
    // once.
    room.Run(20000);
    EXPECT_EQ(cat.Story(), "");
    cat.told.clear();
    cat.Do([](RoomClient& client) {
        client.LocalPlayer().SetProperties({{"team", uint8_t(1)}});
        client.LocalPlayer().SetProperties(
            {{"kills", client.LocalPlayer().Properties().Get("kills", 0) + 1}});
        client.LocalPlayer().SetProperties(
            {{"kills", client.LocalPlayer().Properties().Get("kills", 0) + 1}});
    });
    EXPECT_EQ(cat.told,
              "PlayerPropertiesChanged(cat) PlayerPropertiesChanged(cat) PlayerPropertiesChanged(cat) ");
    bob.Do([](RoomClient& client) { client.LeaveRoom(false); });
    EXPECT_TRUE(room.Until([&] {
        return ann.Do(
            [](RoomClient& client) { return client.Players().back().Properties().Get("kills", 0) == 2; });
    }));
    room.Run(5000);
    cat.told.clear();
    cat.Do([](RoomClient& client) { client.SetQueueRunning(true); });
    room.Frame();
    EXPECT_EQ(cat.Story(), "+1 ");
    EXPECT_EQ(cat.told, "PlayerLeft(bob) ");
}

void CallsCountAsTheyDidWhenTheyWereSent(TestRoom& room, Guest& ann, Guest& bob) {
    // They complain of what isn't the others' to say.
    const auto makeQuiet = [](RoomClient&) {
        Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
    };
    for (Guest* guest : {&ann, &bob}) guest->Do(makeQuiet);
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    bob.Do([](RoomClient& client) { client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion()); });
    ASSERT_TRUE(room.Until([&] { return ann.FindToy(2001) && bob.FindToy(1); }));
    const auto call = [](Guest& sender, int view, const char* name, const RoomList& arguments) {
        sender.FindToy(view)->View().CallBuffered(name, arguments);
    };
    const RoomPlayer nobody;
    bob.Do([&](RoomClient&) {
        call(bob, 1, "SayAsMaster", {"no"});
        call(bob, 1, "GiveMine", {1001, nobody});
        call(bob, 1, "GiveMine", {"2001", nobody});
        call(bob, 1, "GiveMine", {2001, nobody});
    });
    ASSERT_TRUE(room.Until([&] { return ann.Story().ends_with("give2001nobody "); }));
    ann.Do([&](RoomClient& client) {
        call(ann, 2001, "SayOfMine", {"no"});
        call(ann, 1, "SayAsMaster", {"rule"});
        client.CurrentRoom()->SetMaster(client.Players()[1]);
        client.LeaveRoom(false);
    });
    ASSERT_TRUE(room.Until([&] { return bob.Has("PlayerLeft(ann)"); }));
    bob.Do([&](RoomClient&) { call(bob, 2001, "SayOfMine", {"rest"}); });
    ASSERT_TRUE(room.Until([&] { return bob.Story().ends_with("rest "); }));
    EXPECT_EQ(bob.Story(), "+2001 +1 give2001nobody 1:rule 2:rest ");

    // Whoever comes later hears the same, though a master is a guest and the other has gone.
    Guest& cat = room.AddConnected("cat");
    cat.Do(makeQuiet);
    cat.Do([](RoomClient& client) { client.JoinRoom("Defuse_1"); });
    ASSERT_TRUE(room.Until([&] { return cat.Story().ends_with("rest "); }));
    EXPECT_EQ(cat.Story().substr(cat.Story().find("give")), "give2001nobody ?:rule 2:rest ");
}

const Script scripts[] = {{"LateJoiner", LateJoinerGetsEverythingInOrder},
                          {"MasterLeaves", MasterLeavesWhileWriting},
                          {"ObjectDestroyed", ObjectDestroyedWithCallsUnderWay},
                          {"LastPlace", TwoJoinForTheLastPlace},
                          {"RejoinInTime", RejoinsInTime},
                          {"RejoinTooLate", RejoinsTooLate},
                          {"QueueOff", QueueSwitchedOffInsideJoinedRoom},
                          {"Senders", CallsCountAsTheyDidWhenTheyWereSent}};

class ScriptTest : public testing::TestWithParam<Script> {};

TEST_P(ScriptTest, HoldsInAllWeathers) {
    const LinkWeather weathers[] = {{},
                                    {.latency = 60, .jitter = 40, .loss = 0.1f, .reordering = 0.1f},
                                    {.latency = 200, .jitter = 150, .loss = 0.3f}};
    for (uint32_t seed = 1; seed <= 4; ++seed) {
        for (const LinkWeather& weather : weathers) {
            SCOPED_TRACE("seed " + std::to_string(seed) + ", latency " + std::to_string(weather.latency));
            TestRoom room(seed, weather);
            room.options.maxPlayers = 3;
            room.options.playerTimeToLive = 25000;
            Guest& ann = room.AddInRoom("ann");
            Guest& bob = room.AddInRoom("bob");
            room.Until([&] { return ann.Has("PlayerEntered(bob)"); });
            GetParam().run(room, ann, bob);
            if (HasFailure()) return;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Rooms, ScriptTest, testing::ValuesIn(scripts),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace game
