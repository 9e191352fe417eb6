/*
 * Plays whole scenes between room clients, a hub and a network simulated in one process, and
 * checks what each guest ends up with. A test acts on a client through Do, which only starts a
 * request; the outcome comes once Frame, Run or Until lets simulated time pass. Results are read
 * from told, the text of a guest's callbacks, from Story, the text of what happened to the
 * objects, or from the client itself. Since told keeps growing, tests empty it before waiting for
 * a callback that an earlier step may have left there.
 */
#include <gtest/gtest.h>

#include "engine/objects/scene.h"
#include "room/hub_limits.h"
#include "room/room_protocol.h"
#include "room/test_room.h"

namespace game {
namespace {

// One row of the table below: how to bring a guest into the state the request needs, how to ask,
// and how the asking may end.
struct RequestCase {
    const char* name;
    // What stands before the request, and the request itself.
    void (*prepare)(TestRoom& room, Guest& guest);
    // A plain function pointer, so the lambdas in the table can't capture anything. The result
    // says whether the client took the request, not whether it succeeded.
    bool (*request)(RoomClient& client);
    // Any one of these closes the request. A new way of failing has to be added here, or the test
    // waits for it in vain.
    std::vector<std::string> ends;
};

void Nothing(TestRoom&, Guest&) {}
// The preparations build on each other: HasLostRoom goes through IsInRoom, which goes through
// IsConnected. Each waits for its callback, because the next request is refused while the one
// before is under way.
void IsConnected(TestRoom& room, Guest& guest) {
    guest.Do([](RoomClient& client) { EXPECT_TRUE(client.Connect("local:hub", 5055, "", "1.0")); });
    room.Until([&] { return guest.Has("ConnectedToMaster"); });
}
void IsInRoom(TestRoom& room, Guest& guest) {
    IsConnected(room, guest);
    // The time to live keeps bob's place while he is away, so that Rejoin has something to come
    // back to.
    guest.Do([](RoomClient& client) { EXPECT_TRUE(client.CreateRoom("Own", {.playerTimeToLive = 25000})); });
    room.Until([&] { return guest.Has("JoinedRoom"); });
}
void HasLostRoom(TestRoom& room, Guest& guest) {
    IsInRoom(room, guest);
    guest.Do([](RoomClient& client) { client.Disconnect(); });
    room.Until([&] { return guest.Has("Disconnected"); });
}

// Disconnect has no result to hand on, so the last row yields true through the comma operator to
// fit the signature of the others.
const RequestCase requests[] = {
    {"Connect",
     Nothing,
     [](RoomClient& c) { return c.Connect("local:hub", 5055, "", "1.0"); },
     {"ConnectedToMaster", "FailedToConnect"}},
    {"Create",
     IsConnected,
     [](RoomClient& c) { return c.CreateRoom("New", {}); },
     {"JoinedRoom", "CreateRoomFailed", "ConnectionFailed"}},
    {"Join",
     IsConnected,
     [](RoomClient& c) { return c.JoinRoom("Defuse_1"); },
     {"JoinedRoom", "JoinRoomFailed", "ConnectionFailed"}},
    {"JoinRandom",
     IsConnected,
     [](RoomClient& c) { return c.JoinRandomRoom({}); },
     {"JoinedRoom", "RandomJoinFailed", "ConnectionFailed"}},
    {"Leave",
     IsInRoom,
     [](RoomClient& c) { return c.LeaveRoom(true); },
     {"ConnectedToMaster", "ConnectionFailed"}},
    {"Rejoin",
     HasLostRoom,
     [](RoomClient& c) { return c.ReconnectAndRejoin(); },
     {"JoinedRoom", "JoinRoomFailed", "FailedToConnect", "ConnectionFailed"}},
    {"Disconnect", IsInRoom, [](RoomClient& c) { return c.Disconnect(), true; }, {"Disconnected"}},
};

// However the connection ends: cut, closed by the hub, or given up by the client itself.
TEST(RoomClientTest, EveryRequestEndsWheneverTheConnectionDies) {
    enum Ending { Cut, Disconnect };
    for (const RequestCase& test : requests) {
        for (Ending ending : {Cut, Disconnect}) {
            // Sixteen moments from 0 to 240, with 30 of latency and up to 20 of jitter each way,
            // put the end before, amid and after the exchange of messages. With seven requests and
            // two endings that makes 224 rooms.
            for (uint32_t moment = 0; moment <= 240; moment += 16) {
                SCOPED_TRACE(std::string(test.name) + (ending == Cut ? " cut" : " disconnected") + " after " +
                             std::to_string(moment));
                // The seed follows from the moment, 1 for the first and 241 for the last, so a
                // failure named by the trace can be played again alone.
                TestRoom room(moment + 1, {.latency = 30, .jitter = 20, .loss = 0.1f});
                // Ann keeps Defuse_1 open, so Join and JoinRandom have a room to find.
                room.AddInRoom("ann");
                Guest& guest = room.Add("bob");
                test.prepare(room, guest);
                // The preparation has left callbacks that would count as an end at once: Leave,
                // for one, waits for ConnectedToMaster, which bob was told when he first
                // connected.
                guest.told.clear();
                ASSERT_TRUE(guest.Do(test.request));
                room.Run(moment);
                if (ending == Cut) room.network.Cut("bob");
                if (ending == Disconnect) guest.Do([](RoomClient& client) { client.Disconnect(); });
                const auto hasEnded = [&] {
                    return std::any_of(test.ends.begin(), test.ends.end(),
                                       [&](const std::string& end) { return guest.Has(end); });
                };
                ASSERT_TRUE(room.Until(hasEnded)) << guest.told;
                // A callback alone isn't enough. The peer must come to rest as well, or the client
                // could never connect again.
                ASSERT_TRUE(room.Until([&] {
                    return guest.Do(
                        [](RoomClient& c) { return c.PeerState() == RoomPeerState::Disconnected; });
                }));
                // The second search starts where ConnectionFailed was found, so only a
                // Disconnected that comes after it counts. Endings without ConnectionFailed pass
                // by the first half.
                const size_t lost = guest.told.find("ConnectionFailed");
                EXPECT_TRUE(lost == std::string::npos ||
                            guest.told.find("Disconnected", lost) != std::string::npos)
                    << guest.told;
                guest.Do([](RoomClient& client) { EXPECT_FALSE(client.IsInRoom()); });
            }
        }
    }
}

// Goes through the states one by one: unconnected, connecting, connected, joining and in a room. A
// refusal is the false returned at once, so nothing has to be waited for.
TEST(RoomClientTest, RefusesWhatCannotBeDoneNow) {
    TestRoom room;
    Guest& ann = room.Add("ann");
    ann.Do([](RoomClient& client) {
        EXPECT_FALSE(client.CreateRoom("A", {}));
        EXPECT_FALSE(client.JoinRoom("A"));
        EXPECT_FALSE(client.LeaveRoom(true));
        EXPECT_FALSE(client.ReconnectAndRejoin());
        EXPECT_TRUE(client.Connect("local:hub", 5055, "", "1.0"));
        // The first Connect is still under way here; the same call is refused again below, when
        // the connection stands.
        EXPECT_FALSE(client.Connect("local:hub", 5055, "", "1.0"));
        EXPECT_FALSE(client.JoinRoom("A")) << "not before it is ready";
    });
    room.Until([&] { return ann.Has("ConnectedToMaster"); });
    ann.Do([](RoomClient& client) {
        EXPECT_FALSE(client.Connect("local:hub", 5055, "", "1.0"));
        EXPECT_FALSE(client.JoinRoom(""));
        EXPECT_TRUE(client.CreateRoom("A", {}));
        // The request for room A is on its way, and a client has one such request at a time.
        EXPECT_FALSE(client.JoinRoom("B"));
        // The number is given by the room, so it stays 0 until JoinedRoom; the first to enter then
        // has 1.
        EXPECT_EQ(client.LocalPlayer().Number(), 0);
    });
    room.Until([&] { return ann.Has("JoinedRoom"); });
    ann.Do([](RoomClient& client) {
        EXPECT_EQ(client.LocalPlayer().Number(), 1);
        EXPECT_EQ(client.Server(), RoomServer::Game);
        EXPECT_FALSE(client.JoinRoom("B"));
        EXPECT_FALSE(client.ReconnectAndRejoin());
    });
}

TEST(RoomClientTest, TellsWhyItCannotConnect) {
    TestRoom room;
    Guest& ann = room.Add("ann");
    std::string seen;
    // The address is read while the callback runs: at that point it must still name the server
    // that was tried, port included.
    ann.onCallback = [&](RoomCallback callback) {
        if (callback == RoomCallback::FailedToConnect) seen = RoomClient::Current().ServerAddress();
    };
    ann.Do([](RoomClient& client) { client.Connect("local:nowhere", 5055, "", "1.0"); });
    ASSERT_TRUE(room.Until([&] { return ann.Has("FailedToConnect(Unreachable)"); }));
    EXPECT_EQ(seen, "local:nowhere:5055");

    RoomHub small({.userLimit = 1});
    // The name given to Open is what follows "local:" in the address, so this hub is reached as
    // local:small.
    room.network.Open("small", small);
    Guest& bob = room.Add("bob");
    bob.Do([](RoomClient& client) { client.Connect("local:small", 5055, "", "1.0"); });
    ASSERT_TRUE(room.Until([&] { return bob.Has("ConnectedToMaster"); }));
    ann.told.clear();
    ann.Do([](RoomClient& client) { client.Connect("local:small", 5055, "", "1.0"); });
    // With a limit of one, bob has taken the only place. Ann must be told the reason first and the
    // failure right after it, with nothing between them, as the text is searched as a whole.
    ASSERT_TRUE(room.Until([&] { return ann.Has("UserLimitReached FailedToConnect(ServerUserLimit)"); }))
        << ann.told;
    // Bob's farewell gets a second to arrive before the hub is taken off the network. The hub is
    // declared after the room and so is destroyed before it.
    bob.Do([](RoomClient& client) { client.Disconnect(); });
    room.Run(1000);
    room.network.Close("small");

    RoomHub closed({.application = "friends"});
    room.network.Open("closed", closed);
    bob.told.clear();
    bob.Do([](RoomClient& client) { client.Connect("local:closed", 5055, "friends", "1.0"); });
    // Ann and bob differ only in the application they pass. Bob's is the one the hub was opened
    // for, and Ann's connection is closed by the hub.
    ann.Do([](RoomClient& client) { client.Connect("local:closed", 5055, "", "1.0"); });
    EXPECT_TRUE(room.Until([&] { return ann.Has("FailedToConnect(ClosedByServer)"); })) << ann.told;
    EXPECT_TRUE(room.Until([&] { return bob.Has("ConnectedToMaster"); })) << bob.told;
    bob.Do([](RoomClient& client) { client.Disconnect(); });
    room.Run(1000);
    room.network.Close("closed");
}

// Each offer is a room with its host inside, and each search is made by a new guest. The result is
// either the name of the room found or the failure.
TEST(RoomClientTest, RandomJoinsFollowTheFilter) {
    TestRoom room;
    const RoomLobby lobby{"1.0", RoomLobby::Kind::Sql};
    struct Offer {
        const char* name;
        RoomOptions options;
        RoomLobby lobby;
    };
    // The state is stored as a byte, while the filters compare it with plain numbers. The key
    // "secret" is in each room but isn't listed, which the search for secret=1 relies on.
    const auto properties = [](const char* mode, const char* map, int state) {
        return RoomTable{{"C0", mode}, {"C1", map}, {"C2", uint8_t(state)}, {"C3", 1}, {"secret", 1}};
    };
    const std::vector<std::string> listed{"C0", "C1", "C2", "C3"};
    // The first three would all suit the first search by their properties, yet must not be found:
    // one is invisible, one is in the lobby of another version, and one has its single place taken
    // by its host.
    const Offer offers[] = {
        {"hidden",
         {.isVisible = false,
          .maxPlayers = 10,
          .properties = properties("Defuse", "A", 4),
          .listedProperties = listed},
         lobby},
        {"elsewhere",
         {.maxPlayers = 10, .properties = properties("Defuse", "A", 4), .listedProperties = listed},
         {"1.1", RoomLobby::Kind::Sql}},
        {"full",
         {.maxPlayers = 1, .properties = properties("Defuse", "A", 4), .listedProperties = listed},
         lobby},
        {"first",
         {.maxPlayers = 10, .properties = properties("Defuse", "A", 4), .listedProperties = listed},
         lobby},
        {"second",
         {.maxPlayers = 10, .properties = properties("Defuse", "B", 199), .listedProperties = listed},
         lobby},
        {"other",
         {.maxPlayers = 8, .properties = properties("ArmsRace", "B", 19), .listedProperties = listed},
         lobby},
    };
    // The hosts stay in their rooms until the test ends, which keeps the rooms open and "full"
    // full.
    for (const Offer& offer : offers) {
        Guest& host = room.AddConnected(offer.name);
        host.Do([&](RoomClient& client) { client.CreateRoom(offer.name, offer.options, offer.lobby); });
        ASSERT_TRUE(room.Until([&] { return host.Has("JoinedRoom"); }));
    }
    struct Search {
        const char* filter;
        uint8_t maxPlayers;
        const char* found;
        RoomTable properties = {};
    };
    // In the first search "second" drops out, as 199 is above 19. In the second "first" drops out,
    // as its map A isn't in the list. "other" has state 19, so <=19 finds it and <=18 doesn't. It
    // is made for 8 players, so asking for 10 finds nothing either. A filter that suits no room
    // ends with 32760, one that isn't accepted with 32700.
    const Search searches[] = {{"C0=\"Defuse\" AND C2<=19", 10, "first"},
                               {"C0=\"Defuse\" AND C2<=199 AND C1 IN ('B','C')", 10, "second"},
                               {"C0=\"ArmsRace\" AND C2<=19 AND C1 IN ('A','B') AND C3=1", 8, "other"},
                               {"C0=\"ArmsRace\" AND C2<=18", 8, "RandomJoinFailed(32760)"},
                               {"C0=\"ArmsRace\"", 10, "RandomJoinFailed(32760)"},
                               {"secret=1", 0, "RandomJoinFailed(32760)"},
                               {"C0=\"Defuse\" OR 1=1", 10, "RandomJoinFailed(32700)"},
                               // The hub would compare all rooms with it.
                               {"", 0, "RandomJoinFailed(32700)", {{"C0", RoomList(100)}}}};
    for (const Search& search : searches) {
        Guest& guest = room.AddConnected("guest");
        guest.told.clear();
        guest.Do([&](RoomClient& client) {
            EXPECT_TRUE(client.JoinRandomRoom({.properties = search.properties,
                                               .maxPlayers = search.maxPlayers,
                                               .lobby = lobby,
                                               .filter = search.filter}));
        });
        ASSERT_TRUE(room.Until([&] { return !guest.told.empty(); }));
        const std::string found = guest.Do(
            [](RoomClient& client) { return client.IsInRoom() ? client.CurrentRoom()->Name() : ""; });
        // What is told ends in a space, so one is added to the name and to the expectation: "first
        // " is compared with "first ", and "RandomJoinFailed(32760) " with the same text.
        EXPECT_EQ(found.empty() ? guest.told : found + " ", std::string(search.found) + " ") << search.filter;
    }
}

// Else several who press PLAY in the same moment would each find nothing, and play in a room of their own.
TEST(RoomClientTest, WhoSearchesAtOnceWaitsForTheRoomOfTheFirst) {
    TestRoom room;
    const auto search = [&](Guest& guest) {
        guest.told.clear();
        guest.Do([](RoomClient& client) { client.JoinRandomRoom({.filter = "C2<=19"}); });
    };
    Guest& ann = room.AddConnected("ann");
    Guest& bob = room.AddConnected("bob");
    search(ann);
    // Ann's search has to fail before bob begins his: from then on the hub expects a room from
    // her.
    ASSERT_TRUE(room.Until([&] { return ann.Has("RandomJoinFailed"); }));
    search(bob);
    room.Run(300);
    // Bob is told nothing yet, neither a room nor a failure. His search is held by the hub.
    EXPECT_EQ(bob.told, "");
    // C2 is 0 and listed, so the room fits the filter C2<=19 and the waiting search ends in it
    // without bob asking again.
    ann.Do([](RoomClient& client) {
        client.CreateRoom("New", {.properties = {{"C2", uint8_t(0)}}, .listedProperties = {"C2"}}, {});
    });
    EXPECT_TRUE(room.Until([&] { return bob.Has("JoinedRoom"); }));

    // But not for long: the first one may look again and again in place of making one.
    ann.Do([](RoomClient& client) { client.CurrentRoom()->SetVisible(false); });
    // Ann's room is hidden by now, so neither cat nor dan can be given it and the waiting must end
    // in a failure.
    Guest& cat = room.AddConnected("cat");
    Guest& dan = room.AddConnected("dan");
    // Dan's round trip is measured, since his is the answer the hub holds back.
    const auto ping = [&] { return dan.Do([](RoomClient& client) { return client.RoundTripTime(); }); };
    room.Run(100);
    const int before = ping();
    search(cat);
    ASSERT_TRUE(room.Until([&] { return cat.Has("RandomJoinFailed"); }));
    search(dan);
    // Cat searches anew every 250, eight times at most, so dan must have his answer within about
    // 2000 although she never stops.
    for (int i = 0; i < 8 && dan.told.empty(); ++i) {
        search(cat);
        room.Run(250);
    }
    EXPECT_EQ(dan.told, "RandomJoinFailed(32760) ");
    // The time dan's request was held must not be taken for the way there and back, or his clock
    // and his resending would go wrong.
    EXPECT_NEAR(ping(), before, 5) << "the hub still tells the time";
}

TEST(RoomClientTest, KeepsPlacesForExpectedUsers) {
    TestRoom room;
    Guest& ann = room.AddConnected("ann");
    ann.Do([](RoomClient& client) {
        // Three places, one for Ann and two kept for bob and cat: the room is full to anybody else
        // from the start.
        client.CreateRoom("Private", {.maxPlayers = 3, .publishUserIds = true}, {}, {"bob-id", "cat-id"});
    });
    room.Until([&] { return ann.Has("JoinedRoom"); });
    // Adds a new guest each time, even for a name used before, and returns all that guest was
    // told. A refused guest stays connected but outside.
    const auto join = [&](const char* name, const std::vector<std::string>& expected) {
        Guest& guest = room.AddConnected(name);
        guest.told.clear();
        guest.Do([&](RoomClient& client) { client.JoinRoom("Private", expected); });
        room.Until([&] { return !guest.told.empty(); });
        return guest.told;
    };
    EXPECT_EQ(join("eve", {}), "JoinRoomFailed(32765) ");
    // Bob is expected himself, but dan would need a fourth place, so both are refused. Alone he
    // gets in on the next line.
    EXPECT_EQ(join("bob", {"dan-id"}), "JoinRoomFailed(32742) ");
    EXPECT_EQ(join("bob", {}), "JoinedRoom ");
    // join returns only the text, so bob is the guest added last. The list holds pointers, so the
    // reference stays good when eve is added later.
    Guest& bob = *room.guests.back();
    // Coming in doesn't take bob off the list of those expected.
    EXPECT_EQ(bob.Do([](RoomClient& client) { return client.CurrentRoom()->ExpectedUsers(); }),
              (std::vector<std::string>{"bob-id", "cat-id"}));
    ann.Do([](RoomClient& client) { client.CurrentRoom()->ClearExpectedUsers(); });
    ASSERT_TRUE(room.Until([&] {
        return bob.Do([](RoomClient& client) { return client.CurrentRoom()->ExpectedUsers().empty(); });
    }));
    EXPECT_EQ(join("eve", {}), "JoinedRoom ");
    // Ann is 1 and bob is 2. That eve is 3 shows that the refused attempts have used up no
    // numbers.
    EXPECT_EQ(ann.Do([](RoomClient& client) { return client.CurrentRoom()->FindPlayer("eve-id").Number(); }),
              3);
}

TEST(RoomClientTest, EverybodyEndsUpWithTheSameProperties) {
    TestRoom room(5, {.latency = 50, .jitter = 50, .loss = 0.1f});
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    Guest& cat = room.AddInRoom("cat");
    // Bob entered second, so he is player 2 for everybody.
    const auto score = [](RoomClient& client) {
        return client.CurrentRoom()->FindPlayer(2).Properties().Get("score", 0);
    };
    // The master and the player themselves write the same key at the same time.
    for (int i = 1; i < 100; ++i) {
        ann.Do(
            [&](RoomClient& client) { client.CurrentRoom()->FindPlayer(2).SetProperties({{"score", -i}}); });
        bob.Do([&](RoomClient& client) {
            client.LocalPlayer().SetProperties({{"score", i}});
            // A client sees its own write at once, before the hub has confirmed it, even while
            // Ann's writes to the same key come in.
            EXPECT_EQ(score(client), i);
        });
        room.Frame();
    }
    // Neither is anybody else's business.
    cat.Do([&](RoomClient& client) {
        // Cat is neither the master nor player 2. Her own copy takes the change at first, as the
        // 255 two lines on shows, and must give it up when the hub refuses.
        client.CurrentRoom()->FindPlayer(2).SetProperties({{"score", 1000}, {"mvp", 1}});
        client.CurrentRoom()->SetProperties({{"C2", uint8_t(255)}});
        EXPECT_EQ(client.CurrentRoom()->Properties().Get("C2", uint8_t(0)), 255);
    });
    // Long enough for lost messages to be sent again and for the refused writes to be taken back.
    room.Run(5000);
    const int final = ann.Do(score);
    EXPECT_EQ(bob.Do(score), final);
    EXPECT_EQ(cat.Do(score), final);
    // The last writes were -99 and 99. Which of them wins depends on the way there, but a smaller
    // number would mean that an old write won, and 1000 that cat's did.
    EXPECT_EQ(std::abs(final), 99);
    cat.Do([](RoomClient& client) {
        EXPECT_TRUE(client.CurrentRoom()->Properties().IsEmpty());
        EXPECT_FALSE(client.CurrentRoom()->FindPlayer(2).Properties().Has("mvp"));
    });
}

TEST(RoomClientTest, ATableHoldsWhatFitsAndNoMore) {
    Client server;
    Client::Scope scope(server);
    CapturedLog log;
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    // What ann and everybody else have after she has written.
    const auto write = [&](const RoomTable& changes) {
        ann.Do([&](RoomClient& client) { client.LocalPlayer().SetProperties(changes); });
        // Nobody may write so much all the time.
        room.Run(4000);
        const auto read = [](RoomClient& client) { return client.CurrentRoom()->FindPlayer(1).Properties(); };
        const RoomTable seen = bob.Do(read);
        EXPECT_EQ(ann.Do(read), seen);
        return seen;
    };
    // Fills the table beside her name, but for some bytes.
    const auto picture = [](size_t spare) {
        // An empty avatar already costs its key and its entry, so it is measured with the name.
        // What is left up to the limit is the length of the picture: picture(0) fills the table to
        // the last byte.
        const RoomTable others{{uint8_t(255), "ann"}, {"avatar", RoomBytes()}};
        return RoomBytes(maxPlayerProperties - others.Memory() - spare);
    };
    const size_t kills = RoomTable{{"kills", 1}}.Memory();
    EXPECT_TRUE(write({{"avatar", picture(0)}}).Has("avatar"));
    EXPECT_FALSE(write({{"kills", 1}}).Has("kills"));
    // One byte less than the entry needs is spared, so it is refused; the next line spares exactly
    // enough. Together they pin the limit to the byte.
    EXPECT_FALSE(write({{"avatar", picture(kills - 1)}, {"kills", 1}}).Has("kills"));
    EXPECT_TRUE(write({{"avatar", picture(kills)}, {"kills", 1}}).Has("kills"));
    // The refused text leaves the old number in place: 1 is read, and not the default 0, which
    // would mean the entry was lost.
    EXPECT_EQ(write({{"kills", "many"}}).Get("kills", 0), 1) << "takes some bytes more";
    // Writing null removes an entry, and the room it took is free for the next write.
    EXPECT_FALSE(write({{"avatar", nullptr}}).Has("avatar"));
    EXPECT_TRUE(write({{"kills", RoomBytes(1000)}}).Has("kills"));
    EXPECT_FALSE(write({{"empty", RoomList(500)}}).Has("empty"))
        << "though each takes but a byte on the wire";

    const auto writeRoom = [&](const RoomTable& changes) {
        ann.Do([&](RoomClient& client) { client.CurrentRoom()->SetProperties(changes); });
        room.Run(1000);
        return bob.Do([](RoomClient& client) { return client.CurrentRoom()->Properties(); });
    };
    RoomTable many;
    // The room counts entries as well as bytes. Exactly the limit is accepted and one more isn't.
    for (int i = 0; i < int(maxRoomEntries); ++i) many.Set(i, true);
    EXPECT_EQ(writeRoom(many).Size(), int(maxRoomEntries));
    EXPECT_FALSE(writeRoom({{"more", 1}}).Has("more"));
    // Key 0 goes and "more" comes in one write. It counts what the table holds after the whole
    // change, so the number stays at the limit.
    EXPECT_TRUE(writeRoom({{0, nullptr}, {"more", 1}}).Has("more"));

    Guest& cat = room.AddConnected("cat");
    cat.Do([](RoomClient& client) {
        // Outside a room nobody checks the table yet; it goes along with the join. The bytes alone
        // reach the limit, so with key and entry they are over it, and the hub refuses the join.
        client.LocalPlayer().SetProperties({{"avatar", RoomBytes(maxPlayerProperties)}});
        client.JoinRoom("Defuse_1");
    });
    EXPECT_TRUE(room.Until([&] { return cat.Has("JoinRoomFailed(32700)"); }));
    // The log covers the whole test, so this also says that none of the refused writes above was
    // treated as a bad message.
    EXPECT_EQ(log.Count("Dropped a bad message"), 1);
}

TEST(RoomClientTest, OnePlayerCannotCostTheOthersTheRoom) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do([](RoomClient& client) { client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion()); });
    bob.Do([](RoomClient& client) { client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion()); });
    // The ids show the owner: a thousand for each player number, then a count. Ann's first toy is
    // 1001 and bob's is 2001.
    ASSERT_TRUE(room.Until([&] { return ann.FindToy(2001) && bob.FindToy(1001); }));
    const std::string much(30000, 'x');
    for (int i = 0; i < 40; ++i) {
        // Forty texts of 30000 are 1,200,000 characters, more than the room will keep for those
        // who come later.
        ann.Do([&](RoomClient& client) { client.Objects().Find(1001)->CallBuffered("Say", {much}); });
        // What is kept for others counts more than once.
        room.Run(6000);
    }
    for (int i = 0; i < 60; ++i) {
        bob.Do([](RoomClient& client) { client.Objects().Find(2001)->CallBuffered("Say", {"hi"}); });
    }
    room.Run(1000);
    EXPECT_TRUE(bob.Do([](RoomClient& client) { return client.IsInRoom(); }));
    EXPECT_TRUE(bob.Story().ends_with("2:hi 2:hi "));
    // What she could not store nobody has heard.
    const std::string heard = bob.Story();
    // Fewer than 36 whole texts, so at least five of the forty were refused, and a refused call is
    // not passed on even to those present.
    EXPECT_LT(std::count(heard.begin(), heard.end(), 'x'), 36 * 30000);
}

// With a new connection each time, which may say much at once.
TEST(RoomClientTest, WhoComesAgainAndAgainLeavesLittleBehind) {
    TestRoom room;
    // Room for Ann and the three friends who come at the end, and for nobody else. A single place
    // still held by one of eve's visits would keep the last of them out.
    room.options.maxPlayers = 4;
    Guest& ann = room.AddInRoom("ann");
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    for (int i = 0; i < 40; ++i) {
        Guest& eve = room.AddConnected("eve");
        eve.Do([](RoomClient& client) { client.JoinRoom("Defuse_1"); });
        room.Until([&] { return eve.FindToy(1) || eve.Has("JoinRoomFailed"); });
        // Once the hub has had enough of eve it may refuse her. Such a round leaves nothing behind
        // and the next one tries again.
        if (!eve.FindToy(1)) continue;
        eve.Do([](RoomClient& client) {
            client.Objects().Find(1)->CallBuffered("Say", {std::string(30000, 'x')});
            client.LeaveRoom(false);
        });
        room.Run(50);
    }
    const std::string heard = ann.Story();
    // At most 19 whole texts out of 40 visits, so what she used up is remembered from one
    // connection to the next.
    EXPECT_LT(std::count(heard.begin(), heard.end(), 'x'), 20 * 30000);
    for (const char* friends : {"bob", "cat", "dan"})
        EXPECT_TRUE(room.AddInRoom(friends).Has("JoinedRoom")) << "she keeps nobody else out";
}

TEST(RoomClientTest, WhoComesBackMaySayNoMoreThanOthers) {
    Client server;
    Client::Scope scope(server);
    CapturedLog log;
    TestRoom room;
    // Keeps eve's place while she is disconnected, so that she returns as the same player each
    // time.
    room.options.playerTimeToLive = 25000;
    Guest& ann = room.AddInRoom("ann");
    Guest& eve = room.AddInRoom("eve");
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    ASSERT_TRUE(room.Until([&] { return bool(eve.FindToy(1)); }));
    for (int i = 0; i < 20; ++i) {
        eve.told.clear();
        eve.Do([](RoomClient& client) {
            for (int text = 0; text < 8; ++text)
                client.Objects().Find(1)->Call("Say", {std::string(3'000, 'x')});
            // Sends the texts now, as the connection is closed soon after and they should reach
            // the hub before that.
            client.SendNow();
        });
        room.Run(100);
        eve.Do([](RoomClient& client) { client.Disconnect(); });
        room.Until([&] { return eve.Has("Disconnected"); });
        eve.Do([](RoomClient& client) { client.ReconnectAndRejoin(); });
        room.Until([&] { return eve.Has("JoinedRoom") || eve.Has("ConnectionFailed"); });
        // Her first refusal ends the loop. That is why the log below holds the warning just once.
        if (!eve.Has("JoinedRoom")) break;
    }
    const std::string heard = ann.Story();
    // Each round carries 8 times 3000, so 24,000 characters, and twenty rounds would be 480,000.
    // The limit lets about four through.
    EXPECT_LT(std::count(heard.begin(), heard.end(), 'x'), 100'000);
    EXPECT_EQ(log.Count("sends too much"), 1);
    // But they aren't kept out for good.
    room.Run(5000);
    // The pause is far shorter than the time to live of 25000, so her place is still there to come
    // back to.
    eve.Do([](RoomClient& client) { client.ReconnectAndRejoin(); });
    room.Run(1000);
    EXPECT_TRUE(eve.Do([](RoomClient& client) { return client.IsInRoom(); }));
}

TEST(RoomClientTest, AFrameWorksOffOnlySoMuchOfOnePlayer) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    ASSERT_TRUE(room.Until([&] { return bool(bob.FindToy(1)); }));
    std::string expected = "+1 ";
    bob.Do([&](RoomClient& client) {
        for (int i = 0; i < 300; ++i) {
            // The calls reach Ann as "2:0 ", "2:1 " and so on, the number of the caller before the
            // text.
            client.Objects().Find(1)->Call("Say", {std::to_string(i)});
            expected += "2:" + std::to_string(i) + " ";
        }
        client.SendNow();
    });
    // Ann calls right after bob's calls were sent. Her own call must not run ahead with her: it
    // has to wait for its turn behind his 300.
    ann.Do([](RoomClient& client) { client.Objects().Find(1)->Call("Say", {"last"}); });
    size_t most = 0;
    EXPECT_TRUE(room.Until([&] {
        const size_t before = ann.Story().size();
        // The condition moves on a frame itself, to compare the length of the story right before
        // and after it.
        room.Frame();
        most = std::max(most, ann.Story().size() - before);
        return ann.Story().ends_with("last ");
    }));
    EXPECT_EQ(ann.Story(), expected + "1:last ") << "the order is that of the room";
    // "2:300 " has 6 characters, so a frame may add 360 at most. From call 100 on each takes 6,
    // which makes 60 calls a frame, and all 300 need five frames or more.
    EXPECT_LE(most, 60 * std::string("2:300 ").size());
}

TEST(RoomClientTest, AllPicturesFitIntoTheRoomAtTheEnd) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    RoomTable tables;
    // Eighteen pictures of 19 KB are about 350,000 bytes in one write. C2 travels in the same
    // write, so bob reading 201 in place of the default shows that it was accepted.
    for (int i = 0; i < 18; ++i) tables.Set(i, RoomTable{{"avatar", RoomBytes(19 * 1024)}});
    tables.Set("C2", 201);
    ann.Do([&](RoomClient& client) { client.CurrentRoom()->SetProperties(tables); });
    room.Run(2000);
    EXPECT_EQ(bob.Do([](RoomClient& client) { return client.CurrentRoom()->Properties().Get("C2", 0); }),
              201);
}

TEST(RoomClientTest, ARoomNeverRunsOutOfIdsForItsObjects) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    // Ids of the room's objects count from 1 and those of the first player begin at 1001. So 1200
    // toys fit only if the ids of destroyed ones are used again, while the Flag keeps 1.
    for (int i = 0; i < 1200; ++i) {
        ann.Do([](RoomClient& client) {
            const Ref<Object> made = client.Objects().InstantiateForRoom("Toy", Vector3::Zero, Quaternion());
            ASSERT_TRUE(made);
            client.Objects().Destroy(made);
        });
        room.Frame();
    }
    // The next master goes on from there.
    ann.Do([](RoomClient& client) { client.CurrentRoom()->SetMaster(client.CurrentRoom()->FindPlayer(2)); });
    room.Run(500);
    // Bob has made nothing so far, so his client must choose an id that is free in the room and
    // not start again at 1, where the Flag stands.
    const int id = bob.Do([](RoomClient& client) {
        return client.Objects()
            .InstantiateForRoom("Toy", Vector3::Zero, Quaternion())
            ->Find<RoomView>()
            ->Id();
    });
    room.Run(500);
    EXPECT_TRUE(ann.FindToy(id));
    EXPECT_TRUE(ann.FindToy(1)) << "and the first one is still there";
    EXPECT_TRUE(bob.FindToy(1));
}

TEST(RoomClientTest, WhatWasMadeInAnotherRoomDoesntCountInThisOne) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    const auto makeToys = [](RoomClient& client) {
        for (int i = 0; i < 3; ++i) client.Objects().InstantiateForRoom("Toy", Vector3::Zero, Quaternion());
    };
    ann.Do(makeToys);
    // Ann leaves for good and was alone, so the next AddInRoom starts with an empty Defuse_1.
    ann.Do([](RoomClient& client) { client.LeaveRoom(false); });
    ASSERT_TRUE(room.Until([&] { return ann.Has("LeftRoom ConnectedToMaster"); }));
    Guest& bob = room.AddInRoom("bob");
    bob.Do(makeToys);
    bob.Do(makeToys);
    ann.Do([&](RoomClient& client) { client.JoinOrCreateRoom("Defuse_1", room.options); });
    // Bob made three toys twice, so 6 is the last id. It would be another one if Ann's three from
    // the earlier room still counted.
    ASSERT_TRUE(room.Until([&] { return bool(ann.FindToy(6)); }));
    // The role goes to Ann and back.
    for (Guest* master : {&bob, &ann}) {
        // With two players the next one is always the other, so bob hands the role to Ann and she
        // hands it back.
        master->Do(
            [](RoomClient& client) { client.CurrentRoom()->SetMaster(client.CurrentRoom()->NextPlayer()); });
        room.Run(500);
    }
    for (int id = 1; id <= 6; ++id) EXPECT_TRUE(ann.FindToy(id)) << id;
}

TEST(RoomClientTest, WhoHandsOverWhileDestroyingGetsTheObjectBack) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do([](RoomClient& client) {
        client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion());
        client.Objects().Find(1)->CallBuffered("Say", {"mine"});
    });
    // The object and its buffered call must have reached the hub and bob before Ann gives up the
    // role.
    ASSERT_TRUE(room.Until([&] { return bob.Story().ends_with("mine "); }));
    ann.Do([](RoomClient& client) {
        // The order matters: the hub handles the change of master first, so the destruction comes
        // from somebody who no longer may do it.
        client.CurrentRoom()->SetMaster(client.CurrentRoom()->FindPlayer(2));
        client.Objects().Destroy(&client.Objects().Find(1)->GetObject());
    });
    room.Run(500);
    EXPECT_TRUE(bob.FindToy(1));
    EXPECT_TRUE(ann.FindToy(1));
    // Ann's own copy went at once, as -1 shows. The refusal brings it back as +1, and the buffered
    // call is played again so that nothing of its state is missing.
    EXPECT_TRUE(ann.Story().ends_with("-1 +1 1:mine "));
}

TEST(RoomClientTest, ALostRoomIsNoticedWhileCallbacksWait) {
    TestRoom room;
    room.options.playerTimeToLive = 25000;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    RoomPlayer kept;
    bob.Do([&](RoomClient& client) {
        // The first list holds groups to leave and the second groups to enter, so bob enters 7.
        client.ChangeGroups({}, {7});
        kept = client.CurrentRoom()->FindPlayer(1);
        client.SetQueueRunning(false);
    });
    room.Run(500);
    room.network.Cut("bob");
    // The state of the client changes although its callbacks are held back. ConnectionFailed is
    // told only after the queue runs again.
    EXPECT_TRUE(room.Until([&] { return bob.Do([](RoomClient& client) { return !client.IsInRoom(); }); }));
    EXPECT_FALSE(bob.Has("ConnectionFailed"));
    bob.Do([](RoomClient& client) { client.SetQueueRunning(true); });
    ASSERT_TRUE(room.Until([&] { return bob.Has("Disconnected"); }));

    room.network.Restore("bob");
    bob.told.clear();
    bob.Do([](RoomClient& client) { EXPECT_TRUE(client.ReconnectAndRejoin()); });
    ASSERT_TRUE(room.Until([&] { return bob.Has("JoinedRoom"); }));
    // A player that was kept is still the same, and so are the groups.
    ann.Do([](RoomClient& client) {
        client.LocalPlayer().SetProperties({{"kills", 5}});
        const Ref<RoomView> view =
            client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion(), 7)->Find<RoomView>();
        view->SetMode(RoomView::Mode::Unreliable);
    });
    room.Run(1000);
    // The handle was taken before the connection was lost, yet it shows a change made after the
    // return.
    EXPECT_EQ(kept.Properties().Get("kills", 0), 5);
    // The toy sends in group 7 only, so states arrive just if bob's groups were restored with him.
    // About 15 are sent in the second that passed.
    EXPECT_GT(bob.FindToy(1001)->statesRead, 5);
}

TEST(RoomClientTest, StatesReachTheirGroupOnly) {
    TestRoom room(3, {.latency = 40, .jitter = 30, .loss = 0.05f, .reordering = 0.2f});
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    Guest& cat = room.AddInRoom("cat");
    room.Run(500);
    ann.Do([](RoomClient& client) {
        const Ref<RoomView> view =
            client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion())->Find<RoomView>();
        view->SetMode(RoomView::Mode::Unreliable);
    });
    room.Run(10000);
    // Ten seconds give about 150 states, so 15 a second. The counts below follow from this rate.
    EXPECT_NEAR(ann.FindToy(1001)->state, 150, 2);
    EXPECT_GT(bob.FindToy(1001)->statesRead, 100)
        << "lost ones are not sent again, and late ones don't count";
    // Staying below 148 shows that lost states really are missing, while the next check shows that
    // bob still has a recent one.
    EXPECT_LT(bob.FindToy(1001)->statesRead, 148);
    EXPECT_GT(bob.FindToy(1001)->state, 145);
    EXPECT_EQ(bob.FindToy(1001)->statesBack, 0);
    EXPECT_EQ(ann.FindToy(1001)->statesRead, 0);

    // Bob enters the group the toy is about to use and cat leaves it.
    bob.Do([](RoomClient& client) { client.ChangeGroups({45}, {46}); });
    cat.Do([](RoomClient& client) { client.ChangeGroups({46}, {45}); });
    ann.Do([](RoomClient& client) { client.Objects().Find(1001)->SetGroup(46); });
    // A second for the new groups to take hold and for states already under way to arrive, so that
    // the counts taken next are steady.
    room.Run(1000);
    const int before = cat.FindToy(1001)->statesRead;
    const int bobBefore = bob.FindToy(1001)->statesRead;
    room.Run(2000);
    EXPECT_EQ(cat.FindToy(1001)->statesRead, before);
    // Some 30 states are sent in these two seconds, so more than 15 must arrive even with losses.
    EXPECT_GT(bob.FindToy(1001)->statesRead, bobBefore + 15);
}

// Two that reach the hub at once may change places on their way from there.
TEST(RoomClientTest, StatesNeverGoBack) {
    // The jitter of 100 is longer than the 67 or so between two states, so a later one can
    // overtake an earlier one.
    TestRoom room(1, {.latency = 20, .jitter = 100});
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do([](RoomClient& client) {
        const Ref<RoomView> view =
            client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion())->Find<RoomView>();
        view->SetMode(RoomView::Mode::Unreliable);
        // Each in a packet of its own.
        view->Find<Toy>()->ballast = RoomBytes(1200);
    });
    // Two minutes are about 1800 states, enough for many to change places. Late ones are dropped,
    // so only over 1000 are asked for.
    room.Run(120000);
    EXPECT_GT(bob.FindToy(1001)->statesRead, 1000);
    EXPECT_EQ(bob.FindToy(1001)->statesBack, 0);
}

TEST(RoomClientTest, TellsTheHubsEventsFromThoseOfPlayers) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    std::string events;
    bob.Do([&](RoomClient& client) {
        client.EventRaised.Add([&](const RoomEvent& event) {
            // Both events carry the code 10, so only isFromHub tells them apart. The sender is
            // asked for its name just when there is a player behind the event.
            events += std::to_string(event.code) +
                      (event.isFromHub ? " hub " : " " + event.sender.Nickname() + " ") +
                      event.content.TypeName() + ";";
        });
    });
    ann.Do([](RoomClient& client) { client.RaiseEvent(10, nullptr); });
    room.Run(1000);
    EXPECT_TRUE(room.hub.RaiseEvent("Defuse_1", 10, RoomList{1, 0, nullptr, 2001}));
    // The hub reports an unknown room to its caller, and nobody in Defuse_1 hears of it.
    EXPECT_FALSE(room.hub.RaiseEvent("Nowhere", 10, nullptr));
    room.Run(1000);
    EXPECT_EQ(events, "10 ann none;10 hub list;");
}

TEST(RoomClientTest, ObjectsComeAndGoWithPoolAndScene) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do([&](RoomClient& client) {
        CapturedLog log;
        EXPECT_FALSE(client.Objects().Instantiate("None", Vector3::Zero, Quaternion()));
        EXPECT_EQ(log.Count("There is no object with a view for None"), 1);
        EXPECT_TRUE(client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion()));
        // The failed attempt for None has used up 1001, so the toy is 1002.
        const Ref<Object> copy = client.Objects().Find(1002)->GetObject().Clone();
        EXPECT_EQ(copy->Find<RoomView>()->Observed()[0], Ref<RoomStreamer>(copy->Find<Toy>()))
            << "its own component";
        // A clone isn't known to the room, so it has no id, and bob's story below doesn't mention
        // it.
        EXPECT_EQ(copy->Find<RoomView>()->Id(), 0);
        // As when the scene goes: nobody asks the room.
        Object::Destroy(&client.Objects().Find(1002)->GetObject());
    });
    bob.Do([&](RoomClient& client) {
        CapturedLog log;
        EXPECT_FALSE(client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()));
        EXPECT_EQ(log.Count("Can't instantiate Flag: not the master client"), 1);
    });
    room.Run(1000);
    // The toy was destroyed without Objects().Destroy, yet the others are told of it as well.
    EXPECT_EQ(bob.Story(), "+1002 -1002 ");
    ann.Do([](RoomClient& client) { EXPECT_FALSE(client.Objects().Find(1002)); });
}

TEST(RoomClientTest, HasTheSameTimeEverywhere) {
    TestRoom room(9, {.latency = 80, .jitter = 40, .loss = 0.1f});
    Guest& ann = room.AddInRoom("ann");
    // Bob comes long after Ann, so a clock that counted from a client's own start would be off by
    // thousands.
    room.Run(12345);
    Guest& bob = room.AddInRoom("bob");
    room.Run(5000);
    const uint32_t time = room.network.Now();
    for (Guest* guest : {&ann, &bob}) {
        guest->Do([&](RoomClient& client) {
            EXPECT_NEAR(double(client.Timestamp()), double(time), 40);
            // The way there and back takes at least twice 80, so 160, and at most twice 120, so
            // 240. The rest up to 260 is for the frames in between.
            EXPECT_GT(client.RoundTripTime(), 160);
            EXPECT_LT(client.RoundTripTime(), 260);
            EXPECT_EQ(client.PlayersInRooms(), 2);
        });
    }
}

// The seed decides everything, so that a whole match can be played again.
TEST(RoomClientTest, TheSameSeedGivesTheSameMatch) {
    // Plays a match of 2000 frames in which each guest reacts only to the state of its own client,
    // and returns all that was told and seen as one text.
    const auto play = [](uint32_t seed) {
        TestRoom room(seed, {.latency = 40, .jitter = 60, .loss = 0.1f, .reordering = 0.1f, .life = 20000});
        room.options.playerTimeToLive = 10000;
        std::string story;
        for (const char* name : {"ann", "bob", "cat"}) room.AddConnected(name);
        for (int i = 0; i < 2000; ++i) {
            for (const auto& guest : room.guests) {
                guest->Do([&](RoomClient& client) {
                    // In a room a guest makes a toy every 50 frames. When disconnected it tries to
                    // return to its room and connects anew if that is refused. Otherwise it asks
                    // for a room in each frame, which is refused until the client is ready.
                    if (client.IsInRoom() && i % 50 == 0) {
                        const Ref<Object> toy =
                            client.Objects().Instantiate("Toy", Vector3::Zero, Quaternion());
                        toy->Find<RoomView>()->CallBuffered("Say", {std::to_string(i)});
                    } else if (client.PeerState() == RoomPeerState::Disconnected &&
                               !client.ReconnectAndRejoin()) {
                        client.Connect("local:hub", 5055, "", "1.0");
                    } else if (!client.IsInRoom()) {
                        client.JoinOrCreateRoom("Defuse_1", room.options);
                    }
                });
            }
            room.Frame();
        }
        // The guests are taken in the order they were added, so the texts can be compared as a
        // whole.
        for (const auto& guest : room.guests) story += guest->told + guest->Story();
        return story;
    };
    const std::string first = play(1);
    EXPECT_EQ(first, play(1));
    EXPECT_NE(first, play(2));
    // Makes sure that the match did lose connections, so that returning and reconnecting are
    // covered by the comparison too.
    EXPECT_NE(first.find("ConnectionFailed"), std::string::npos);
}

}  // namespace
}  // namespace game
