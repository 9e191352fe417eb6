/*
 * Tests ClientService over real sockets against a ScriptedPeer in the same process, which answers,
 * stays silent, sends raw bytes or cuts the link as told. The fixture connects the two and
 * collects the log, where the tests look for failures that no caller gets to see. Since the peer,
 * the connection and the test run side by side, a test waits with WaitUntil for what the peer has
 * seen before it takes the next step. Settings count for connections made later, so they are
 * changed before Connect.
 */
#include "backend/rpc/client_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <random>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/log_lines.h"
#include "backend/rpc/rpc_error.h"
#include "backend/rpc/scripted_peer.h"

// From the sanitizers' runtime, where there is one.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace game {
namespace {

using std::chrono::milliseconds;
using std::chrono::steady_clock;
using testing::ElementsAre;
using testing::HasSubstr;

// The weak symbol is null when no sanitizer is linked in. The result is 0 then, before and after,
// so the memory limits below hold without having measured anything.
size_t AllocatedBytes() {
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : 0;
}

// Members are destroyed in reverse order: the service disconnects first, while the peer, the log
// and the client's scope still exist.
class ClientServiceTest : public testing::Test {
protected:
    ClientServiceTest() { Logger::SetStream(log); }

    void Connect() {
        const int before = peer.Connections();
        const bool isNew = service.State() != ConnectionState::Connected;
        service.Connect("127.0.0.1", peer.Port());
        // The client can be connected before the peer has counted it. One more connection is
        // expected only if there was none: from 0 to 1 at first, but still 1 when Connect is
        // called on a link that is up.
        ASSERT_TRUE(peer.WaitUntil([&] { return peer.Connections() == before + isNew; }));
    }
    BinaryValue Call(const std::string& method, const std::string& argument = "") {
        return service.Call("Echo", method, {BinaryValue{.isNull = false, .array = {}, .one = argument}});
    }
    // What a call made now ends with.
    std::string OutcomeOf(const std::string& method, const std::string& argument = "") {
        try {
            return Call(method, argument).one;
        } catch (const Exception& error) {
            return DescribeFailure(error);
        }
    }

    Client client;
    Client::Scope scope{client};
    std::shared_ptr<LogLines> log = std::make_shared<LogLines>();
    ScriptedPeer peer;
    ClientService service;
};

void Echo(const ScriptedPeer::Request& request, ScriptedPeer::Response& response) {
    *response.mutable_return_() = request.params(0);
}

// What a call ends with both when there is no connection and when the link goes down under it.
constexpr const char* notConnected = "ConnectionFailedException: Not connected to the back end";

TEST_F(ClientServiceTest, ACallSendsOneFrameAndGivesTheValueOfItsAnswer) {
    peer.Answer("Echo.same", Echo);
    Connect();
    const BinaryValue sent{.isNull = false, .array = {"a", "", "b"}, .one = "c"};
    const BinaryValue value = service.Call("Echo", "same", {sent});
    EXPECT_EQ(value.array, sent.array);
    EXPECT_EQ(value.one, "c");
    EXPECT_FALSE(value.isNull);
    // The peer has no answer scripted for this method; such a call ends with a null value, and
    // other tests use it as a plain round trip.
    EXPECT_TRUE(Call("nothing").isNull);

    schema::rpc::RpcRequest request;
    const std::string received = peer.Received();
    // A frame is a length of four bytes, high byte first, and then the body. This request is
    // shorter than 128 bytes, so the fourth byte alone holds its length.
    ASSERT_TRUE(request.ParseFromString(received.substr(4, size_t(received[3]))));
    EXPECT_THAT(request.id(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}"));
    EXPECT_EQ(request.servicename() + "." + request.methodname(), "Echo.same");
}

TEST_F(ClientServiceTest, AnErrorOfTheServerIsThrownWithItsDetails) {
    peer.Answer("Echo.same", [](const auto&, auto& response) {
        response.mutable_exception()->set_id(5);
        response.mutable_exception()->set_code(9999);
        auto* detail = response.mutable_exception()->add_params();
        detail->set_key("reason");
        detail->set_value("cheating");
    });
    Connect();
    try {
        Call("same");
        FAIL();
    } catch (const PlayerIsBannedRpcException& error) {
        // The numbers and the key and value pairs of the answer must survive in the exception,
        // whose type the caller can catch on its own.
        EXPECT_EQ(error.Id(), 5);
        EXPECT_EQ(error.GetReason(), "cheating");
    }
}

TEST_F(ClientServiceTest, AnswersFindTheirCallsInAnyOrder) {
    std::vector<ScriptedPeer::Response> answers;
    peer.Answer("Echo.later", [&](const auto& request, auto& response) {
        Echo(request, response);
        // The copy keeps the id of its call, to be sent later; the response itself is left without
        // one, so it can't end the call now.
        answers.push_back(response);
        response.clear_id();
    });
    Connect();
    std::vector<Task<std::string>> calls;
    for (const char* text : {"one", "two", "three"}) {
        calls.push_back(Task<std::string>::Run([this, text] { return Call("later", text).one; }));
    }
    // The calls start in any order, and before the last has arrived there are fewer than three
    // answers to send back.
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() == 3; }));
    ScriptedPeer::Response stranger;
    // No call has this id, so the answer must be passed over without harm to the others.
    stranger.set_id("nobody waits for this");
    peer.SendResponse(stranger);
    for (auto answer = answers.rbegin(); answer != answers.rend(); ++answer) {
        peer.SendResponse(*answer);
        // The first one counts.
        answer->mutable_return_()->set_one("second answer");
        peer.SendResponse(*answer);
    }
    // Every call gave its own text, so an answer handed to the wrong caller, or a second one that
    // replaces the first, changes the joined string.
    EXPECT_EQ(calls[0].Result() + calls[1].Result() + calls[2].Result(), "onetwothree");
}

TEST_F(ClientServiceTest, AnswersThatComeTogetherReachAllTheirCallers) {
    std::string together;
    peer.Answer("Echo.later", [&](const auto& request, auto& response) {
        Echo(request, response);
        schema::rpc::ResponseMessage message;
        *message.mutable_rpcresponse() = response;
        // Framed as it would travel, but kept back, so that twenty answers go out in one piece
        // with a length of -1 behind them.
        together += ScriptedPeer::Frame(message.SerializeAsString());
        response.clear_id();
    });
    Connect();
    std::vector<Task<std::string>> calls;
    for (int i = 0; i < 20; ++i)
        calls.push_back(Task<std::string>::Run([&] { return Call("later", "x").one; }));
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() == 20; }));
    // What ends the link right behind them takes none of them away.
    peer.SendBytes(together + "\xff\xff\xff\xff");
    for (const Task<std::string>& call : calls) EXPECT_EQ(call.Result(), "x");
}

TEST_F(ClientServiceTest, ACallEndsWhenItsTimeIsUpOrItIsCancelled) {
    service.Settings.RequestTimeout = 60;
    Connect();
    peer.SetSilent(true);
    EXPECT_EQ(OutcomeOf("same"), "RequestTimeoutException: Превышено время ожидания Echo.same");

    // The short timeout belongs to the connection that was made with it; only a new one takes the
    // long one.
    service.Disconnect();
    service.Settings.RequestTimeout = 60000;
    Connect();
    CancellationSource cancellation;
    Task<> call = Task<>::Run([&] { service.Call("Echo", "same", {}, cancellation.Token()); });
    // The call that timed out counts as well: a silent peer still notes what it receives. Waiting
    // for the second makes sure that the cancellation hits a call under way.
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() == 2; }));
    EXPECT_FALSE(call.IsCompleted());
    cancellation.Cancel();
    EXPECT_THROW(call.Result(), CanceledException);
}

TEST_F(ClientServiceTest, LargeValuesTravelBothWays) {
    peer.Answer("Echo.same", Echo);
    Connect();
    // More than the system's buffers take, while small calls go on.
    const std::string large(8 << 20, 'x');
    // Runs in a task of its own, so that the small calls share the connection with 8 MiB in each
    // direction and must get their answers meanwhile.
    Task<bool> call = Task<bool>::Run([&] { return Call("same", large).one == large; });
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Call("same", "small").one, "small");
    EXPECT_TRUE(call.Result());
}

TEST_F(ClientServiceTest, ALinkThatIsBusyWithALargeRequestIsAlive) {
    peer.Answer("Echo.size", [](const auto& request, auto& response) {
        response.mutable_return_()->set_one(std::to_string(request.params(0).one().size()));
    });
    // At 5120 bytes per millisecond the 12 MiB below, 12,582,912 bytes, take about 2460 ms, more
    // than twice the Timeout of 1000.
    peer.SetBytesPerMillisecond(5 << 10);
    service.Settings.Timeout = 1000;
    service.Settings.RequestTimeout = 60000;
    Connect();
    // Nothing comes back until all of it has arrived.
    const std::string large(12 << 20, 'x');
    const auto start = steady_clock::now();
    EXPECT_EQ(OutcomeOf("size", large), std::to_string(large.size()));
    // Guards the test itself: a faster transfer could succeed without having outlasted the
    // timeout.
    EXPECT_GT(steady_clock::now() - start, 2 * milliseconds(service.Settings.Timeout));
}

TEST_F(ClientServiceTest, ConnectingFailsInTimeAndWithItsReason) {
    // Nothing has been connected yet, so the call fails at once instead of waiting.
    EXPECT_EQ(OutcomeOf("same"), notConnected);
    // The port of a peer that has been destroyed: it was free to use a moment ago, and nobody
    // listens there now.
    int free;
    {
        ScriptedPeer gone;
        free = gone.Port();
    }
    const auto outcome = [&](const std::string& host, int port) {
        try {
            service.Connect(host, port);
            return std::string("connected");
        } catch (const ConnectionFailedException& error) {
            return error.Message() + " because " + DescribeFailure(error.Inner());
        }
    };
    EXPECT_THAT(outcome("127.0.0.1", free),
                HasSubstr("Can't connect to 127.0.0.1:" + std::to_string(free) + " because "));
    EXPECT_THAT(outcome("no such host", 1), HasSubstr("Can't connect to no such host:1 because "));
    EXPECT_EQ(service.State(), ConnectionState::ConnectionFailed);
    EXPECT_THAT(log->Text(), HasSubstr("SocketException"));

    // A listener whose queue is full answers nobody.
    const int deaf = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    socklen_t size = sizeof(address);
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    ASSERT_EQ(bind(deaf, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(deaf, 0), 0);
    getsockname(deaf, reinterpret_cast<sockaddr*>(&address), &size);
    // On Linux a backlog of 0 still has room for one connection that waits for accept. This one
    // takes it and is never accepted, so the attempts that follow get no answer.
    const int first = socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(connect(first, reinterpret_cast<sockaddr*>(&address), size), 0);
    service.Settings.ConnectionTimeout = 100;
    EXPECT_THAT(outcome("127.0.0.1", ntohs(address.sin_port)), HasSubstr("Nobody answers"));

    // Disconnecting doesn't wait for an attempt: it ends it.
    service.Settings.ConnectionTimeout = 60000;
    Task<std::string> attempt =
        Task<std::string>::Run([&] { return outcome("127.0.0.1", ntohs(address.sin_port)); });
    // A Disconnect that comes before the attempt has begun finds nothing to call off, so it is
    // repeated until the task ends. With a timeout of a minute, it is this that ends it.
    while (!attempt.IsCompleted()) {
        service.Disconnect();
        std::this_thread::sleep_for(milliseconds(1));
    }
    EXPECT_THAT(attempt.Result(), HasSubstr("given up"));
    close(first);
    close(deaf);
}

TEST_F(ClientServiceTest, ALostLinkEndsCallsAtOnceAndIsReportedOnce) {
    std::atomic<int> failures = 0, disconnects = 0;
    service.ConnectionFailed.Add([&] { ++failures; });
    service.Disconnected.Add([&] { ++disconnects; });
    peer.Answer("Echo.same", Echo);
    Connect();
    // The link is up, so this does nothing, and the peer goes on counting one connection.
    Connect();
    EXPECT_EQ(peer.Connections(), 1);
    peer.CutAfter(1);
    EXPECT_EQ(OutcomeOf("same"), notConnected);
    EXPECT_EQ(OutcomeOf("same"), notConnected);
    // Closing a link that is already lost changes neither the state nor the count of disconnects.
    // It does wait for the connection's listeners, so failures is final when it is compared.
    service.Disconnect();
    EXPECT_EQ(service.State(), ConnectionState::ConnectionFailed);
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(disconnects, 0);

    Connect();
    EXPECT_EQ(Call("same", "again").one, "again");
    peer.SetSilent(true);
    Task<std::string> call = Task<std::string>::Run([&] { return OutcomeOf("same"); });
    // The third one is this call, after the one that was cut off and "again"; the call made on the
    // lost link didn't get to the peer.
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() == 3; }));
    service.Disconnect();
    EXPECT_EQ(call.Result(), notConnected);
    EXPECT_EQ(service.State(), ConnectionState::Disconnected);
    EXPECT_EQ(failures, 1);
    // This time the link was up: Disconnect raises its own event, and the calls it ends aren't
    // reported as a lost link.
    EXPECT_EQ(disconnects, 1);
}

TEST_F(ClientServiceTest, PingsFindADeadLink) {
    std::atomic<int> failures = 0;
    service.ConnectionFailed.Add([&] { ++failures; });
    service.Settings.Timeout = 50;
    Connect();
    // One frame with a body of a single byte. The length is given because the literal starts with
    // zeros, which would end it.
    const std::string ping("\0\0\0\1\1", 5);
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Received().size() >= 4 * ping.size(); }));
    // No call has been made on this connection, so pings are the first bytes that the peer gets.
    EXPECT_EQ(peer.Received().substr(0, 2 * ping.size()), ping + ping);
    EXPECT_EQ(service.State(), ConnectionState::Connected);
    peer.SetSilent(true);
    // Any byte is a sign of life: here those of one long frame.
    peer.SendBytes(std::string("\0\0\1\0", 4));
    // Thirty bytes at least 10 ms apart take 300 ms or more, six times the Timeout of 50. The
    // frame has announced 256 bytes, so it stays incomplete, and only the single bytes can keep
    // the link alive.
    for (int i = 0; i < 30; ++i) {
        std::this_thread::sleep_for(milliseconds(10));
        peer.SendBytes("x");
    }
    EXPECT_EQ(service.State(), ConnectionState::Connected);
    // With no more bytes coming, the timeout runs out. The count must be exactly one.
    ASSERT_TRUE(peer.WaitUntil([&] { return failures == 1; }));
    EXPECT_EQ(service.State(), ConnectionState::ConnectionFailed);
}

TEST_F(ClientServiceTest, ABadFrameIsSkippedAndANegativeLengthEndsTheLink) {
    peer.Answer("Echo.same", Echo);
    Connect();
    peer.SendBytes(ScriptedPeer::Frame("") + ScriptedPeer::Frame("x") +
                   ScriptedPeer::Frame("\x0a\xff\xff not a message"));
    // This one can be parsed, but holds neither a response nor a command, which gives the second
    // log line below. The explicit length keeps the zero byte in the string.
    peer.SendBytes(ScriptedPeer::Frame(std::string("\x1a\0", 2)));
    // An answer to a later call shows that the link has outlived the bad frames.
    EXPECT_EQ(Call("same", "fine").one, "fine");
    EXPECT_THAT(log->Text(), HasSubstr("FormatException"));
    EXPECT_THAT(log->Text(), HasSubstr("Invalid response message, response and command is null"));

    std::string id;
    peer.Answer("Echo.damaged",
                [&](const auto& request, auto& response) { id.swap(*response.mutable_id()); });
    const auto call = Task<std::string>::Run([this] { return OutcomeOf("damaged"); });
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().back() == "Echo.damaged"; }));
    // 0x24 is 36, the length of the id, and 0x28 is 40: the two bytes before it, the id and the
    // two behind it. The last byte promises 127 more that don't come. The id can still be read, so
    // its call ends with the error instead of waiting for its timeout.
    peer.SendBytes(ScriptedPeer::Frame("\x0a\x28\x0a\x24" + id + "\x1a\x7f"));
    EXPECT_THAT(call.Result(), HasSubstr("FormatException"));

    // Read as a signed number, this length is -1. No next frame can be found after it, so the link
    // ends.
    peer.SendBytes("\xff\xff\xff\xff");
    ASSERT_TRUE(peer.WaitUntil([&] { return service.State() == ConnectionState::ConnectionFailed; }));
}

TEST_F(ClientServiceTest, DamagedFramesNeitherCrashNorBloatIt) {
    Connect();
    schema::rpc::ResponseMessage event;
    event.mutable_eventresponse()->set_listenername("Doors");
    event.mutable_eventresponse()->set_eventname("onOpened");
    for (int i = 0; i < 4; ++i) event.mutable_eventresponse()->add_params()->set_one(std::string(40, 'p'));
    schema::rpc::ResponseMessage answer;
    answer.mutable_rpcresponse()->set_id("a");
    answer.mutable_rpcresponse()->mutable_exception()->add_params()->set_key("k");
    const std::string frames[] = {ScriptedPeer::Frame(event.SerializeAsString()),
                                  ScriptedPeer::Frame(answer.SerializeAsString())};
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(1);
    const size_t before = AllocatedBytes();
    // Rounds 0 and 1 of every four damage the event and the answer behind their first four bytes,
    // rounds 2 and 3 anywhere, so both frames get both kinds of damage.
    for (int round = 0; round < 3000; ++round) {
        std::string bytes = frames[round % 2];
        // Half of them keep their length, so that the body is looked at.
        for (int i = 0; i < 3; ++i)
            bytes[round % 4 < 2 ? 4 + random() % (bytes.size() - 4) : random() % bytes.size()] =
                char(random());
        peer.SendBytes(bytes);
        // A damaged length can end the link; the next frames need a live one to be of use.
        if (service.State() != ConnectionState::Connected) Connect();
    }
    // This frame claims 2 GB; what follows is taken for a part of it.
    service.Disconnect();
    service.Settings.RequestTimeout = 100;
    Connect();
    peer.SendBytes("\x7f\xff\xff\xff and so on");
    // The peer's answer arrives, but counts as part of the unfinished frame, so the call can only
    // time out.
    EXPECT_THAT(OutcomeOf("nothing"), HasSubstr("RequestTimeoutException"));
    // Far less than the 2 GB claimed: memory may grow with the bytes that have come, not with the
    // length that was announced.
    EXPECT_LT(AllocatedBytes(), before + (16 << 20));
}

// A listener for one event with one parameter, which notes the doors that were opened. Events
// arrive on another thread than the test's, hence the mutex around the list. With isTwice it names
// the same event twice, which AddEventListener must refuse.
struct Doors : RpcEventListener {
    std::mutex mutex;
    std::vector<std::string> opened;
    std::function<void(const std::string&)> onOpened = [](const std::string&) {};
    bool isTwice = false;

    std::string_view ListenerName() const override { return "Doors"; }
    std::vector<EventMethod> EventMethods() override {
        EventMethod method{"onOpened", 1,
                           [this](const std::vector<BinaryValue>& params) -> std::function<void()> {
                               // Decoding comes first and gives back the function that handles the
                               // event. An exception here is therefore logged as a failure to
                               // parse, one from onOpened as a failed invocation.
                               if (params[0].one == "undecodable") throw FormatException("bad door");
                               return [this, door = params[0].one] {
                                   // Runs before the door is noted and without the lock: a handler
                                   // that throws leaves its door out of the list, and one that
                                   // waits for an answer doesn't block Opened.
                                   onOpened(door);
                                   std::lock_guard lock(mutex);
                                   opened.push_back(door);
                               };
                           }};
        if (isTwice) return {method, method};
        return {method};
    }
    std::vector<std::string> Opened() {
        std::lock_guard lock(mutex);
        return opened;
    }
};

TEST_F(ClientServiceTest, EventsReachTheirListenersInOrderWhateverGoesWrong) {
    Connect();
    const auto doors = std::make_shared<Doors>(), others = std::make_shared<Doors>();
    doors->onOpened = [&](const std::string& door) {
        if (door == "jammed") throw InvalidOperationException("jammed");
        // Handlers may wait for answers.
        Call("nothing");
    };
    service.AddEventListener(doors);
    // Adding the same listener again is only logged, while a second object with the same name is
    // accepted and gets the events too.
    service.AddEventListener(doors);
    service.AddEventListener(others);
    EXPECT_THAT(log->Text(), HasSubstr("RpcEvents.AddListener failed Doors"));
    const auto twice = std::make_shared<Doors>();
    twice->isTwice = true;
    EXPECT_THROW(service.AddEventListener(twice), InvalidOperationException);

    service.SetProcessEvents(false);
    peer.Push("Doors", "onOpened", {"first"});
    // Names are compared exactly: with a small letter this event belongs to no listener and must
    // not disturb the ones behind it.
    peer.Push("doors", "onOpened", {"of nobody"});
    peer.Push("Doors", "onOpened", {"jammed"});
    peer.Push("Doors", "onOpened", {"undecodable"});
    peer.Push("Doors", "onOpened", {"two", "params"});
    peer.Push("Doors", "onOpened", {"last"});
    // Its answer comes over the same link behind the six events, so they have arrived when it
    // returns. That the lists are still empty is then due to SetProcessEvents.
    Call("nothing");
    EXPECT_THAT(others->Opened(), ElementsAre());
    service.SetProcessEvents(true);
    // Of the five events for Doors, one can't be decoded and one has too many parameters, which
    // leaves three. The handler of doors throws for "jammed", so it notes two; the other listener
    // isn't affected by that.
    ASSERT_TRUE(peer.WaitUntil([&] { return doors->Opened().size() == 2 && others->Opened().size() == 3; }));
    EXPECT_THAT(doors->Opened(), ElementsAre("first", "last"));
    EXPECT_THAT(others->Opened(), ElementsAre("first", "jammed", "last"));
    EXPECT_THAT(log->Text(), HasSubstr("Event invocation failed, InvalidOperationException: jammed\n"));
    EXPECT_THAT(log->Text(), HasSubstr("Can't parse event parameter types, FormatException: bad door\n"));
    EXPECT_THAT(log->Text(),
                HasSubstr("Can't process event _listenerName: Doors, _eventName: onOpened, incorrect "
                          "arguments size. Expect 1, received 2\n"));

    service.RemoveEventListener(doors);
    peer.Push("Doors", "onOpened", {"after"});
    // The listener that stays shows when the event has been handled, as the removed one gives no
    // sign.
    ASSERT_TRUE(peer.WaitUntil([&] { return others->Opened().size() == 4; }));
    EXPECT_EQ(doors->Opened().size(), 2u);
}

// Throws where an error is to be logged, which makes the handling of events itself fail, but takes
// exceptions silently, so that this failure can still be reported.
struct BrokenLog : LogLines {
    void Error(const std::string&) override { throw InvalidOperationException("no log"); }
    void Exception(const std::exception_ptr&) override {}
};

TEST_F(ClientServiceTest, AConnectionThatCantDeliverEventsAnyMoreIsALostOne) {
    Connect();
    service.AddEventListener(std::make_shared<Doors>());
    Logger::SetStream(std::make_shared<BrokenLog>());
    // Two parameters where one is expected must be logged, and it is this logging that throws. The
    // link is fine, yet the service has to report it as lost rather than stay connected without
    // events.
    peer.Push("Doors", "onOpened", {"two", "params"});
    EXPECT_TRUE(peer.WaitUntil([&] { return service.State() == ConnectionState::ConnectionFailed; }));
}

// Counts the entries that Linux shows for this process. The descriptor that is open for reading
// the second folder is among them, in every call alike, so differences stay right.
int CountThreadsAndFiles() {
    int count = 0;
    for (const char* folder : {"/proc/self/task", "/proc/self/fd"}) {
        for ([[maybe_unused]] const auto& entry : std::filesystem::directory_iterator(folder)) ++count;
    }
    return count;
}

TEST_F(ClientServiceTest, ReconnectingAThousandTimesLeavesNothingBehind) {
    peer.Answer("Echo.same", Echo);
    const auto reconnect = [&](int i) {
        Connect();
        service.AddEventListener(std::make_shared<Doors>());
        ASSERT_EQ(Call("same", "here").one, "here");
        // Odd rounds end the connection from this side, even ones from the peer's, as the two
        // clean up in different ways.
        if (i % 2) {
            service.Disconnect();
        } else {
            peer.Cut();
            // Until the client has noticed the cut, the next Connect would take the link for a
            // live one and do nothing.
            ASSERT_TRUE(peer.WaitUntil([&] { return service.State() != ConnectionState::Connected; }));
        }
    };
    // Twenty rounds first, so that what is set up only once isn't taken for a leak.
    for (int i = 0; i < 20; ++i) reconnect(i);
    service.Disconnect();
    const int things = CountThreadsAndFiles();
    const size_t memory = AllocatedBytes();
    for (int i = 0; i < 1000; ++i) reconnect(i);
    service.Disconnect();
    // A single thread or file left behind per round would add up to 1000; one more is allowed for.
    EXPECT_LE(CountThreadsAndFiles(), things + 1);
    // 1 MiB over 1000 rounds is about 1 KiB for each, so a connection that isn't freed would soon
    // go beyond it.
    EXPECT_LT(AllocatedBytes(), memory + (1 << 20));
}

}  // namespace
}  // namespace game
