/*
 * Feeds the room hub and the room client random, damaged and excessive packets over a link in
 * memory, and checks that they go on serving the others. A test shares a FarEnd with the
 * ScriptedLink that it hands to the peer: what the test queues in toPeer the peer receives, what
 * the peer sends gathers in fromPeer, and the end of the link shows in isReleased. Queued packets
 * wait until the test steps the hub or the client, so a test decides what arrives together.
 * Babbler makes the random content from a fixed seed.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <deque>
#include <random>

#include "room/room_protocol.h"
#include "room/test_room.h"

namespace game {
namespace {

// A short run each time; ROOM_FUZZ=1000000 ./test room -- --gtest_filter='*Fuzz*' for a long one.
int MessageCount() {
    // Text that is not a number counts as 0. The random loops then do no round, and their closing
    // checks on connections and joined rooms fail.
    const char* wanted = std::getenv("ROOM_FUZZ");
    return wanted ? std::atoi(wanted) : 20000;
}

struct Packet {
    std::vector<uint8_t> bytes;
    bool reliable;
};

// The far end of a link, in the hands of a test.
struct FarEnd {
    // Taken from the front, one packet for each Receive.
    std::deque<Packet> toPeer;
    // Grows until the test clears it, so a test that sums it up without clearing counts everything
    // since the connection began, the answers to the login included.
    std::vector<Packet> fromPeer;
    // The memory in which the peer took its last packet.
    size_t packetMemory = 0;
    // Set when the peer destroys its link, which is how a test sees that a connection was ended.
    bool isReleased = false;
};

// The peer owns the link, but the far end is shared, so a test can still read the answers and
// isReleased after the peer has dropped the link.
class ScriptedLink : public RoomLink {
public:
    explicit ScriptedLink(std::shared_ptr<FarEnd> far) : far(std::move(far)) {}
    ~ScriptedLink() override { far->isReleased = true; }
    // The link reports itself open and not silent whatever happens, so a peer has no lost
    // connection as a reason to let go of it.
    State GetState() override { return State::Open; }
    uint32_t Silence() override { return 0; }
    void Send(std::span<const uint8_t> packet, bool reliable) override {
        // Past 20000 packets the rest is dropped, which bounds the memory of a long run. Counts
        // taken from fromPeer are right below that number.
        if (far->fromPeer.size() < 20000) far->fromPeer.push_back({{packet.begin(), packet.end()}, reliable});
    }
    bool Receive(std::vector<uint8_t>& packet, bool& reliable) override {
        // Noted before the check for an empty queue, so a call that finds nothing also reports how
        // much memory the peer's buffer still holds from the packet before.
        far->packetMemory = packet.capacity();
        if (far->toPeer.empty()) return false;
        // The bytes are moved out first, but the packet has to stay in the queue until its flag
        // has been read too.
        packet = std::move(far->toPeer.front().bytes);
        reliable = far->toPeer.front().reliable;
        far->toPeer.pop_front();
        return true;
    }

private:
    std::shared_ptr<FarEnd> far;
};

// Says nearly sensible things, and nonsense.
class Babbler {
public:
    explicit Babbler(uint32_t seed) : random(seed) {}

    // From 0 to count - 1. The count must be positive, as 0 would divide by zero; callers that
    // pass a size check for empty first.
    int Below(int count) { return int(random() % uint32_t(count)); }

    // A message to the hub as a client would send it, with any content.
    std::vector<uint8_t> Message() {
        // Each kind is equally likely. One without a case below goes out with no content of its
        // own.
        const ToHub kind = ToHub(Below(int(ToHub::Count)));
        RoomMessage message(kind);
        // The shared tail of the three requests that create or join a room. The cast matters:
        // Fixed gets 64 bits here but 32 bits in Unreliable(), and the hub reads fields by
        // position.
        const auto entry = [&] {
            message.Table({{uint8_t(255), "mallory"}, {"kills", Value(0)}});
            message.Fixed(uint64_t(0));
        };
        const auto lobby = [&] {
            message.Text("");
            message.Bool(false);
        };
        switch (kind) {
            case ToHub::Login:
                message.Byte(roomProtocolVersion);
                for (const char* text : {"", "1.0", "mallory-id"}) message.Text(text);
                break;
            case ToHub::CreateRoom:
                message.Text(Name());
                message.Bool(Below(2));
                message.Bool(true);
                message.Byte(uint8_t(Below(20)));
                message.Number(uint32_t(Below(1000)));
                message.Number(uint32_t(Below(1000)));
                message.Bool(true);
                message.Table({{"C0", Value(0)}});
                message.Texts({"C0"});
                lobby();
                message.Texts({"ann-id"});
                entry();
                break;
            case ToHub::JoinRoom:
                message.Text(Name());
                message.Texts({});
                entry();
                break;
            case ToHub::JoinRandomRoom:
                message.Table({});
                message.Byte(0);
                message.Byte(uint8_t(Below(4)));
                lobby();
                // CreateRoom above lists C0 but not C1, so the filter also asks for a property
                // that these rooms don't list.
                message.Text(Below(2) ? "" : "C0=\"a\" AND C1 IN ('A')");
                message.Texts({});
                entry();
                break;
            case ToHub::RejoinRoom:
                message.Text(Name());
                message.Fixed(key);
                break;
            case ToHub::LeaveRoom:
            case ToHub::SetVisible:
                message.Bool(Below(2));
                break;
            case ToHub::SetPlayerProperties:
                message.Number(1);
                message.Int(Below(5));
                message.Table({{Name(), Value(0)}});
                break;
            case ToHub::SetRoomProperties:
                message.Number(1);
                message.Table({{Name(), Value(0)}, {Below(3), Value(0)}});
                break;
            case ToHub::SetMaster:
                message.Int(Below(5));
                break;
            case ToHub::SetGroups:
                message.Bytes(RoomBytes{45});
                message.Bytes(RoomBytes{46, 0});
                break;
            case ToHub::Instantiate:
                message.Int(View());
                message.Text("Toy");
                message.Vector({});
                message.Rotation({});
                message.Value(Value(0));
                break;
            case ToHub::Destroy:
                message.Int(View());
                break;
            case ToHub::Call:
                message.Int(View());
                message.Bool(Below(2));
                message.Text(Below(2) ? "Say" : "Give");
                // None to two arguments of any type, whichever of the two methods was named.
                for (int i = Below(3); i > 0; --i) message.Value(Value(0));
                break;
            case ToHub::RaiseEvent:
                message.Byte(10);
                message.Value(Value(0));
                break;
            default:
                break;
        }
        // Content() gives access to the message's own bytes. Moving them out saves a copy, and the
        // message isn't used again.
        return std::move(message.Content());
    }

    RoomValue Value(int depth) {
        // Lists, tables and null are the last three cases, so a depth above 2 leaves them out and
        // ends the recursion. Depths 0, 1 and 2 may nest, which makes at most three containers
        // around a plain value.
        switch (Below(depth > 2 ? 9 : 12)) {
            case 0:
                return Below(2) == 0;
            case 1:
                return uint8_t(Below(256));
            case 2:
                return int32_t(random());
            case 3:
                return float(Below(1000)) / 8;
            case 4:
                return double(Below(1000));
            case 5:
                return Name();
            case 6:
                return RoomBytes(size_t(Below(40)), 1);
            case 7:
                return RoomInts{1, 2};
            case 8:
                return RoomPlayerNumber{Below(5)};
            case 9:
                return RoomList{Value(depth + 1), Value(depth + 1)};
            case 10:
                // One key is text and the other a number, so tables with mixed keys come up as
                // well.
                return RoomTable{{Name(), Value(depth + 1)}, {Below(3), Value(depth + 1)}};
            default:
                return nullptr;
        }
    }
    // Only a to d, so that different connections often mean the same room or property and get in
    // each other's way.
    std::string Name() { return std::string(1, char('a' + Below(4))); }
    // One of 24 numbers: 0 to 3, 1000 to 1003 and so on up to 5003. Draws of 2 and 3 give 2003. So
    // few numbers make it likely that several messages name the same object.
    int View() { return Below(6) * 1000 + Below(4); }

    // Changes a few bytes, cuts some off or puts some in; often enough it changes nothing.
    void Spoil(std::vector<uint8_t>& bytes) {
        // Draws 0 to 3 changes. Cutting can leave nothing, and the check for empty then ends the
        // loop before Below would be called with 0.
        for (int changes = Below(4); changes > 0 && !bytes.empty(); --changes) {
            const size_t at = size_t(Below(int(bytes.size())));
            switch (Below(4)) {
                case 0:
                    bytes[at] ^= uint8_t(1 << Below(8));
                    break;
                case 1:
                    // Two times in three a random byte, otherwise the highest one.
                    bytes[at] = uint8_t(Below(3) ? random() : 0xFF);
                    break;
                case 2:
                    // Keeps the bytes before this place, which are none if it is the first.
                    bytes.resize(at);
                    break;
                default:
                    // Puts in 0 to 4 copies of one random byte, which shifts all that follows.
                    bytes.insert(bytes.begin() + long(at), size_t(Below(5)), uint8_t(random()));
            }
        }
    }
    std::vector<uint8_t> Noise() {
        std::vector<uint8_t> bytes(size_t(Below(60)));
        for (uint8_t& byte : bytes) byte = uint8_t(random());
        return bytes;
    }

    // A few states, or a question for the time.
    std::vector<uint8_t> Unreliable() {
        // A clock packet holds one random number, a states packet 0 to 3 states. Neither is
        // framed, unlike the messages that go out reliably.
        const bool isClock = Below(2) == 0;
        RoomMessage packet(isClock ? UnreliablePacket::Clock : UnreliablePacket::States);
        if (isClock) packet.Fixed(uint32_t(random()));
        for (int i = Below(4); i > 0 && !isClock; --i) {
            std::vector<uint8_t> values;
            // The value is written to a buffer of its own first, because the state carries it as
            // one block of bytes.
            RoomWriter(values).Value(Value(0));
            packet.Number(uint32_t(View()));
            packet.Byte(uint8_t(45 * Below(2)));
            packet.Number(uint32_t(Below(1000)));
            packet.Bytes(values);
        }
        return std::move(packet.Content());
    }

    // Every draw comes from this one generator, so adding or removing a single draw changes all
    // that follows from the same seed.
    std::mt19937 random;
    // The key of a player who has been in a room.
    uint64_t key = 1;
};

// A reliable packet can hold several messages one after another, so each is written as a block
// from which the reader can tell where it ends.
std::vector<uint8_t> Framed(const std::vector<uint8_t>& message) {
    std::vector<uint8_t> packet;
    RoomWriter(packet).Bytes(message);
    return packet;
}

// A new connection to the hub, already logged in.
std::shared_ptr<FarEnd> ConnectTo(RoomHub& hub) {
    // The login is merely queued. The hub reads it in its next step, ahead of anything a test
    // queues behind it, so tests can add requests at once without waiting for an answer.
    auto end = std::make_shared<FarEnd>();
    hub.Accept(std::make_unique<ScriptedLink>(end), "");
    RoomMessage login(ToHub::Login);
    login.Byte(roomProtocolVersion);
    for (const char* text : {"", "1.0", "mallory-id"}) login.Text(text);
    end->toPeer.push_back({Framed(login.Content()), true});
    return end;
}

TEST(RoomFuzzTest, TheHubStandsWhateverComes) {
    Client quiet;
    Client::Scope scope(quiet);
    Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    // The calls below go to object 1, so bob must have it before the strangers begin.
    ASSERT_TRUE(room.Until([&] { return bool(bob.FindToy(1)); }));

    Babbler babbler(1);
    // All four start as null and are connected when first drawn.
    std::vector<std::shared_ptr<FarEnd>> strangers(4);
    const int count = MessageCount();
    int connections = 0;
    for (int i = 0; i < count; ++i) {
        // A reference, so that a new connection takes the place of the released one in the list.
        std::shared_ptr<FarEnd>& stranger = strangers[size_t(babbler.Below(4))];
        if (!stranger || stranger->isReleased) {
            stranger = ConnectTo(room.hub);
            ++connections;
        }
        for (const Packet& answer : stranger->fromPeer) {
            std::span<const uint8_t> rest = answer.bytes;
            // The first message of each packet is looked at. In a Joined the key comes after a
            // Bool and an Int, which have to be read to get to it.
            RoomReader message(NextMessage(rest, maxMessageDown));
            if (message.Byte() != uint8_t(ToClient::Joined)) continue;
            message.Bool();
            message.Int();
            babbler.key = message.Fixed64();
        }
        stranger->fromPeer.clear();
        if (babbler.Below(5) == 0) {
            std::vector<uint8_t> states = babbler.Unreliable();
            if (babbler.Below(2)) babbler.Spoil(states);
            stranger->toPeer.push_back({std::move(states), false});
        }
        std::vector<uint8_t> message = babbler.Below(10) ? babbler.Message() : babbler.Noise();
        // Damage before framing leaves the frame whole, so it reaches the code that reads the
        // content. Damage to the packet further down can hit the frame itself.
        if (babbler.Below(2)) babbler.Spoil(message);
        // One in twenty goes out without a frame, and one in ten of all packets is marked
        // unreliable although it was made as a reliable one.
        std::vector<uint8_t> packet = babbler.Below(20) ? Framed(message) : message;
        if (babbler.Below(20) == 0) babbler.Spoil(packet);
        stranger->toPeer.push_back({packet, babbler.Below(10) != 0});
        if (i % 50 == 0) room.Frame();
        // The two go on as if nobody else was there.
        if (i % 5000 == 0) {
            ann.Do([&](RoomClient& client) { client.Objects().Find(1)->Call("Say", {std::to_string(i)}); });
            // For i = 5000 the story has to end in "1:5000 ". As it must be the very end, a call
            // from a stranger that got through after it would fail the test too.
            ASSERT_TRUE(room.Until([&] { return bob.Story().ends_with("1:" + std::to_string(i) + " "); }))
                << i;
        }
    }
    EXPECT_GT(connections, 4) << "who sends much nonsense is sent away";
    // Neither of the two was thrown out, and no stranger counts as a player in their room.
    EXPECT_EQ(bob.Do([](RoomClient& client) { return client.Players().size(); }), 2u);
    Log::SetListener(nullptr);
}

// What floods the hub, the others' devices or the memory, each way for itself: its sender is gone before
// others notice.
TEST(RoomFuzzTest, AFloodCostsItsSenderOnly) {
    Client quiet;
    Client::Scope scope(quiet);
    // In the room or outside of it: these messages again and again.
    struct Flood {
        const char* name;
        // Whether one join goes ahead of the flood; the count repeats the whole list of messages
        // behind it.
        bool isInRoom;
        int count;
        std::vector<std::vector<uint8_t>> messages;
    };
    const auto message = [](ToHub kind, const auto& write) {
        RoomMessage message(kind);
        write(message);
        return std::move(message.Content());
    };
    const auto join = message(ToHub::JoinRoom, [](RoomMessage& message) {
        message.Text("Defuse_1");
        message.Texts({});
        message.Table({});
        message.Fixed(uint64_t(0));
    });
    const auto leave = message(ToHub::LeaveRoom, [](RoomMessage& message) { message.Bool(false); });
    const auto call = message(ToHub::Call, [](RoomMessage& message) {
        message.Int(1);
        message.Bool(true);
        message.Text("Say");
        message.Value("x");
    });
    const Flood floods[] = {
        {"events",
         true,
         100,
         {message(ToHub::RaiseEvent,
                  [](RoomMessage& message) {
                      message.Byte(1);
                      message.Value(RoomBytes(50000, 1));
                  })}},
        {"calls", true, 2000, {call}},
        {"others' objects destroyed",
         true,
         8000,
         {message(ToHub::Destroy, [](RoomMessage& message) { message.Int(1); })}},
        {"others' properties",
         true,
         8000,
         {message(ToHub::SetRoomProperties,
                  [](RoomMessage& message) {
                      message.Number(1);
                      message.Table({{"much", nullptr}});
                  })}},
        {"entries", false, 20, {join, leave}},
    };
    for (const Flood& flood : floods) {
        SCOPED_TRACE(flood.name);
        CapturedLog log;
        TestRoom room;
        Guest& ann = room.AddInRoom("ann");
        // Sets up what the floods aim at: object 1, which they call and destroy, and the property
        // "much", which they set to null.
        ann.Do([](RoomClient& client) {
            client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion());
            client.CurrentRoom()->SetProperties({{"much", RoomBytes(10000)}});
            client.Objects().Find(1)->CallBuffered("Say", {std::string(1000, 'x')});
        });
        room.Run(1000);
        const std::shared_ptr<FarEnd> end = ConnectTo(room.hub);
        std::vector<uint8_t> packet;
        RoomWriter writer(packet);
        if (flood.isInRoom) writer.Bytes(join);
        for (int i = 0; i < flood.count; ++i) {
            for (const auto& message : flood.messages) writer.Bytes(message);
        }
        // One packet carries the whole flood, so the hub takes it in a single Receive. The events
        // alone make 100 times 50,000 bytes, or 5 MB.
        end->toPeer.push_back({packet, true});
        size_t answered = 0;
        room.Run(100);
        for (const Packet& answer : end->fromPeer) answered += answer.bytes.size();
        EXPECT_TRUE(end->isReleased);
        EXPECT_LT(answered, 500000u);
        // Exactly one line in the log: the sender is cut off at the first excess, and the rest of
        // its packet causes no further lines.
        EXPECT_EQ(log.Count("sends too much"), 1);
        EXPECT_TRUE(ann.Do([](RoomClient& client) { return client.IsInRoom(); }));
    }
}

// Enters a room of that name, which may have to be made.
std::vector<uint8_t> Entering(const std::string& name, const RoomTable& properties,
                              const std::vector<std::string>& listed = {}) {
    // Writes the same fields in the same order as Babbler's CreateRoom; a change to the format has
    // to be made in both. The result is framed already and can be queued as it is.
    RoomMessage create(ToHub::CreateRoom);
    create.Text(name);
    create.Bool(true);
    create.Bool(true);
    create.Byte(10);
    create.Number(60'000);
    create.Number(60'000);
    create.Bool(false);
    create.Table(properties);
    create.Texts(listed);
    create.Text("");
    create.Bool(false);
    create.Texts({});
    create.Table({});
    create.Fixed(uint64_t(0));
    return Framed(create.Content());
}

int CountOf(const FarEnd& end, ToClient kind) {
    int count = 0;
    for (const Packet& packet : end.fromPeer) {
        // Unreliable packets have no frames and are skipped. NextMessage takes one message off the
        // front of the rest, which ends the loop, and the first byte of each message is its kind.
        for (std::span<const uint8_t> rest = packet.bytes; packet.reliable && !rest.empty();)
            count += RoomReader(NextMessage(rest, maxMessageDown)).Byte() == uint8_t(kind);
    }
    return count;
}

// What others say waits behind it: 300 KB take a phone's line a quarter of a second.
TEST(RoomFuzzTest, NobodyFillsTheLinesOfOthers) {
    Client quiet;
    Client::Scope scope(quiet);
    const auto event = [](size_t size) {
        RoomMessage message(ToHub::RaiseEvent);
        message.Byte(1);
        message.Value(RoomBytes(size));
        return Packet{Framed(message.Content()), true};
    };
    RoomMessage picture(ToHub::SetPlayerProperties);
    picture.Number(1);
    picture.Int(1);
    picture.Table({{"avatar", RoomBytes(10'000)}});
    // Each case is 300 KB in all: one event, thirty events of 10 KB or thirty property writes of
    // 10 KB.
    const std::vector<Packet> cases[] = {{event(300'000)},
                                         std::vector<Packet>(30, event(10'000)),
                                         std::vector<Packet>(30, {Framed(picture.Content()), true})};
    for (const std::vector<Packet>& packets : cases) {
        CapturedLog log;
        RoomHub hub;
        const auto eve = ConnectTo(hub), ann = ConnectTo(hub);
        for (const auto& player : {eve, ann}) player->toPeer.push_back({Entering("Match", {}), true});
        hub.Step(10);
        eve->toPeer.insert(eve->toPeer.end(), packets.begin(), packets.end());
        hub.Step(20);
        size_t heard = 0;
        // Counts all that ann got, her own login and entry included, so the limit leaves room for
        // these.
        for (const Packet& packet : ann->fromPeer) heard += packet.bytes.size();
        EXPECT_LT(heard, 50'000u);
        // One event that is too large costs eve nothing but the event, while thirty in a row cost
        // her the connection.
        EXPECT_EQ(eve->isReleased, packets.size() > 1) << "a single one is refused";
    }
}

TEST(RoomFuzzTest, WhoKeepsTheHubBusyWaitsForThoseWhoPlay) {
    RoomHub hub;
    uint32_t now = 0;
    std::vector<std::shared_ptr<FarEnd>> busy(20);
    for (auto& eve : busy) {
        eve = ConnectTo(hub);
        // The time makes the names differ, from "Eve 0" to "Eve 190", so each of the twenty has a
        // room of its own.
        eve->toPeer.push_back({Entering("Eve " + std::to_string(now), {}), true});
        hub.Step(now += 10);
    }
    const auto ann = ConnectTo(hub);
    ann->toPeer.push_back({Entering("Match", {}), true});
    hub.Step(now += 10);

    constexpr int count = 300;
    RoomTable changes;
    // Fills the table up to maxRoomEntries, so that each write costs the hub as much work as the
    // number of entries can make it.
    for (int key = 0; key < int(maxRoomEntries); ++key) changes.Set(key, true);
    const auto write = [&](FarEnd& end, int times) {
        std::vector<uint8_t> packet;
        for (int i = 0; i < times; ++i) {
            RoomMessage message(ToHub::SetRoomProperties);
            message.Number(1);
            message.Table(changes);
            RoomWriter(packet).Bytes(message);
        }
        end.toPeer.push_back({std::move(packet), true});
    };
    // These 20 times 300 writes are queued before ann's single one, and all of them wait for the
    // same step.
    for (const auto& eve : busy) write(*eve, count);
    write(*ann, 1);
    hub.Step(now += 10);
    EXPECT_EQ(CountOf(*ann, ToClient::WriteDone), 1);
    // Shows that the step ended with work left over. Without this, ann's answer would prove
    // nothing about who goes first.
    EXPECT_LT(CountOf(*busy.back(), ToClient::WriteDone), count);
    for (int i = 0; i < 5000 && CountOf(*busy.back(), ToClient::WriteDone) < count; ++i) hub.Step(now += 10);
    // Being put off loses nothing: every write is answered exactly once in the end.
    for (const auto& eve : busy) EXPECT_EQ(CountOf(*eve, ToClient::WriteDone), count);
}

TEST(RoomFuzzTest, HoweverManySearchThoseWhoPlayDontWait) {
    RoomHub hub;
    uint32_t now = 0;
    // Searches take long where all of this has to be compared.
    std::vector<std::string> listed;
    RoomTable properties;
    for (char last = 'a'; last <= 'z'; ++last) {
        // The names differ in their last letter only, so comparing two of them has to go through a
        // hundred equal ones first.
        listed.push_back(std::string(100, 'a') + last);
        properties.Set(listed.back(), 1);
    }
    std::string filter = listed.back() + "=2";
    // Puts seven conditions that hold in each room before the one that fails, as the property is 1
    // and not 2. No room matches, and a search from left to right finds that out at the eighth
    // condition.
    for (int i = 1; i < 8; ++i) filter = listed.back() + "=1 AND " + filter;
    std::vector<std::shared_ptr<FarEnd>> playing(100), searching(200);
    for (auto& player : playing) {
        player = ConnectTo(hub);
        player->toPeer.push_back({Entering("Match " + std::to_string(now), properties, listed), true});
        hub.Step(now += 10);
    }

    RoomMessage search(ToHub::JoinRandomRoom);
    search.Table({});
    search.Byte(0);
    search.Byte(0);
    search.Text("");
    search.Bool(false);
    search.Text(filter);
    search.Texts({});
    search.Table({});
    search.Fixed(uint64_t(0));
    // No step in between, so all 200 logins and searches come in the same one. With 100 rooms and
    // 8 conditions that makes up to 160,000 comparisons.
    for (auto& eve : searching) {
        eve = ConnectTo(hub);
        eve->toPeer.push_back({Framed(search.Content()), true});
    }
    const auto answered = [&] {
        return std::ranges::count_if(
            searching, [](const auto& eve) { return CountOf(*eve, ToClient::RequestFailed) == 1; });
    };
    RoomMessage write(ToHub::SetRoomProperties);
    write.Number(1);
    write.Table({{"C2", 1}});
    playing.back()->toPeer.push_back({Framed(write.Content()), true});
    hub.Step(now += 10);
    EXPECT_EQ(CountOf(*playing.back(), ToClient::WriteDone), 1);
    // Some searches must still be open, which shows that the step broke off instead of finishing
    // them all before it returned.
    EXPECT_LT(answered(), 200) << "the next step comes soon";
    for (int i = 0; i < 5000 && answered() < 200; ++i) hub.Step(now += 10);
    EXPECT_EQ(answered(), 200);
}

// Each of thousands of connections could hold as much.
TEST(RoomFuzzTest, TheMemoryOfALongPacketIsGivenBack) {
    RoomHub hub;
    const auto eve = ConnectTo(hub);
    eve->toPeer.push_back({Entering("Match", {{"picture", RoomBytes(100'000)}}), true});
    // One step takes the long packet. The later ones call Receive again, and that is when the link
    // notes how large the buffer still is.
    for (uint32_t now = 10; now <= 30; now += 10) hub.Step(now);
    // The room exists, so the long packet was really taken in and not refused.
    EXPECT_EQ(hub.RoomCount(), 1);
    EXPECT_LT(eve->packetMemory, 10'000u);
}

// Lists of empty values take forty times as much memory as on the wire.
TEST(RoomFuzzTest, NobodyFillsTheMemoryWithRooms) {
    Client quiet;
    Client::Scope scope(quiet);
    Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
    constexpr size_t limit = 4 * 1024 * 1024, much = 200 * 1024;
    RoomHub hub({.roomMemory = limit});
    uint32_t now = 0;
    std::vector<std::shared_ptr<FarEnd>> players(10);
    for (auto& player : players) {
        player = ConnectTo(hub);
        player->toPeer.push_back({Entering("Match", {{"pictures", RoomBytes(much)}}), true});
        hub.Step(now += 10);
    }
    // Divides 200 KB of memory among 20 lists of empty values. If a RoomValue had 40 bytes, each
    // list would hold 204,800 / 20 / 40 = 256 of them.
    const RoomTable empties{{"a", RoomList(20, RoomList(much / 20 / sizeof(RoomValue)))}};
    for (int i = 0; i < 100; ++i) {
        // The variable ends with the round, but the link in the hub keeps the far end and the
        // connection going.
        const auto eve = ConnectTo(hub);
        eve->toPeer.push_back({Entering("Eve " + std::to_string(i), empties), true});
        hub.Step(now += 10);
        EXPECT_FALSE(eve->isReleased) << "Only others, who have as much, are";
        // Leaves out the room "Match". At 200 KB each, 4 MB has space for 20 of the others.
        EXPECT_LE(size_t(hub.RoomCount() - 1) * much, limit);
    }
    EXPECT_GT(hub.RoomCount(), 10);
    // The ten share one room and its 200 KB, so they must not be the ones who make way for
    // somebody with a whole room of that size.
    for (const auto& player : players) EXPECT_FALSE(player->isReleased);
    Log::SetListener(nullptr);
}

TEST(RoomFuzzTest, RoomsThatNobodyIsInGiveWayToAMatch) {
    constexpr size_t limit = 150'000;
    RoomHub hub({.roomMemory = limit});
    uint32_t now = 0;
    const auto ann = ConnectTo(hub);
    ann->toPeer.push_back({Entering("Match", {{"picture", RoomBytes(20'000)}}), true});
    RoomMessage leave(ToHub::LeaveRoom);
    leave.Bool(false);
    const std::vector<std::string> names(32, std::string(200, 'a'));
    for (int i = 0; i < 1000; ++i) {
        const auto eve = ConnectTo(hub);
        for (const std::string& room : {std::string("Match"), "Eve " + std::to_string(i)}) {
            // Each visitor enters and leaves ann's room, then makes one of its own and leaves that
            // too, so empty rooms pile up beside one in use.
            eve->toPeer.push_back({Entering(room, {}, names), true});
            eve->toPeer.push_back({Framed(leave.Content()), true});
        }
        hub.Step(now += 1000);
        // The listed names alone take 32 times 200 = 6400 bytes a room, so at most 23 rooms fit
        // into 150,000.
        EXPECT_LE(size_t(hub.RoomCount()) * 32 * 200, limit);
    }
    EXPECT_FALSE(ann->isReleased);
}

// Leads to a hub that is the test itself.
class FalseNetwork : public LocalNetwork {
public:
    // Makes a new far end each time, whatever the address. Packets still queued for the old one
    // are lost, so the test has to go through far again after each reconnect.
    std::unique_ptr<RoomLink> Connect(const std::string&, const std::string&) override {
        far = std::make_shared<FarEnd>();
        return std::make_unique<ScriptedLink>(far);
    }
    // Null until the client connects. The test uses it right after the first Connect, which
    // therefore has to make the link at once.
    std::shared_ptr<FarEnd> far;
};

TEST(RoomFuzzTest, TheClientStandsWhateverComes) {
    // What a real hub says to a client in a busy room.
    std::vector<Packet> sayings;
    {
        Client quiet;
        Client::Scope scope(quiet);
        Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
        Babbler babbler(2);
        // Far above what the four connections send here, so that the amount of their traffic
        // doesn't end them.
        RoomHub hub({.bytesPerSecond = 100000000});
        std::vector<std::shared_ptr<FarEnd>> ends(4);
        for (uint32_t i = 0; i < 20000; ++i) {
            std::shared_ptr<FarEnd>& end = ends[i % 4];
            if (!end || end->isReleased) {
                // Answers are collected when a connection has been released and is about to be
                // replaced.
                if (end) sayings.insert(sayings.end(), end->fromPeer.begin(), end->fromPeer.end());
                end = ConnectTo(hub);
            }
            end->toPeer.push_back({Framed(babbler.Message()), true});
            end->toPeer.push_back({babbler.Unreliable(), false});
            if (i % 8 == 0) hub.Step(i * 10);
        }
        Log::SetListener(nullptr);
    }
    // Has to stop the test here: with no sayings, Below would be called with 0 further down.
    ASSERT_GT(sayings.size(), 1000u);

    FalseNetwork network;
    Guest guest(network, "ann");
    guest.Do([](RoomClient&) { Log::SetListener([](LogLevel, std::string_view, std::string_view) {}); });
    Babbler babbler(3);
    const int count = MessageCount();
    int joined = 0;
    for (int i = 0; i < count; ++i) {
        guest.Do([&](RoomClient& client) {
            if (client.PeerState() == RoomPeerState::Disconnected)
                client.Connect("local:false", 5055, "", "1.0");
            if (client.PeerState() == RoomPeerState::Connected && !client.IsInRoom()) client.JoinRoom("a");
            // Leaving now and then makes the client enter again and again. The count goes up on
            // leaving, so a stay that Disconnect or a packet ends isn't counted.
            if (client.IsInRoom() && babbler.Below(200) == 0) {
                ++joined;
                client.LeaveRoom(true);
            }
            if (babbler.Below(2000) == 0) client.Disconnect();
        });
        // A copy, so that spoiling it leaves the collection intact for later rounds.
        Packet packet = sayings[size_t(babbler.Below(int(sayings.size())))];
        if (babbler.Below(3) == 0) babbler.Spoil(packet.bytes);
        if (babbler.Below(20) == 0) packet.bytes = babbler.Noise();
        // Sends a framed packet down the path for unframed ones, or the other way round.
        if (babbler.Below(20) == 0) packet.reliable = !packet.reliable;
        network.far->toPeer.push_back(std::move(packet));
        // Nobody reads what the client says here, so it is thrown away before it piles up.
        network.far->fromPeer.clear();
        if (i % 10 == 0) {
            // The network counts in milliseconds and the loop in seconds: both go on by the same
            // 16 ms. About ten packets wait for each such step.
            network.Advance(16);
            guest.Do([](RoomClient&) { Loop::Step(0.016f); });
            // What the guest was told and the story would otherwise grow for as long as a long run
            // lasts.
            guest.told.clear();
            guest.Do([](RoomClient&) { Toy::Story->clear(); });
        }
    }
    // The bound grows with the length of the run: more than 1 for 20000 rounds, more than 50 for a
    // million.
    EXPECT_GT(joined, count / 20000) << "it got as far as into rooms";
}

}  // namespace
}  // namespace game
