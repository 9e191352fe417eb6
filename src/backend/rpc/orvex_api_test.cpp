/*
 * Drives the player and game-server APIs against a scripted peer: signing in, tickets, lost links,
 * simultaneous attempts, jobs and events. The fixture makes a player API with two small services
 * that note their life-cycle steps as strings, while the peer keeps a list of the calls it got;
 * the tests compare these records with the expected order. Much of the work runs on other threads,
 * so a test waits for a task or polls with peer.WaitUntil. OrvexEvent listeners wait in the
 * client's main queue, which a test has to run itself.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/rpc/client_service.h"
#include "backend/rpc/connection_error.h"
#include "backend/rpc/log_lines.h"
#include "backend/rpc/orvex_game_server_api.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/rpc_error.h"
#include "backend/rpc/scripted_peer.h"
#include "backend/schema/auth_message.pb.h"
#include "backend/schema/gameserver_message.pb.h"
#include "engine/base/main_queue.h"

namespace game {
namespace {

using std::chrono::milliseconds;
using std::chrono::steady_clock;
using testing::ElementsAre;
using testing::HasSubstr;

// What happened, from any thread.
struct Steps {
    std::mutex mutex;
    std::vector<std::string> all;
    void Add(const std::string& step) {
        std::lock_guard lock(mutex);
        all.push_back(step);
    }
    // Leaves the list empty, so that the next look gets only what has come since this one.
    std::vector<std::string> Take() {
        std::lock_guard lock(mutex);
        return std::exchange(all, {});
    }
};

struct NewsListener : RpcEventListener {
    explicit NewsListener(Steps& steps) : steps(steps) {}
    std::string_view ListenerName() const override { return "News"; }
    std::vector<EventMethod> EventMethods() override {
        // The handler works in two stages: the outer function gets the message, and the one it
        // returns records the step.
        return {{"onNews", 0, [this](const auto&) { return [this] { steps.Add("news"); }; }}};
    }
    Steps& steps;
};

// Two services of different classes; each loads with a remote call.
template <int number>
struct TestService : OrvexService<TestService<number>> {
    explicit TestService(Steps& steps) : steps(steps), listener(std::make_shared<NewsListener>(steps)) {}

    // Records the step before it may fail, so that a failing step shows in the list too: with
    // failing set to "unbind", service 1 adds "unbind1" and then throws with the same text.
    void Do(const std::string& step) {
        steps.Add(step + std::to_string(number));
        if (failing == step) throw InvalidOperationException(step + std::to_string(number));
    }
    // Records no step of its own; a load shows among the peer's calls. The call comes before the
    // failure, so it is made even when loading is set to fail.
    void Load() override {
        OrvexPlayerApi::Instance().ClientService().Call("Service" + std::to_string(number), "load", {});
        if (failing == "load") throw InvalidOperationException("load" + std::to_string(number));
    }
    void PostLoad() override { Do("postLoad"); }
    void BindEvents() override {
        Do("bind");
        // One of the two services listens, so that one pushed message gives one "news" and not
        // two.
        if (number == 1) OrvexPlayerApi::Instance().AddEventListener(listener);
    }
    void UnbindEvents() override { Do("unbind"); }
    void Unload() override { Do("unload"); }

    Steps& steps;
    // The name of the step that is to throw, such as "load" or "unbind".
    std::string failing;
    std::shared_ptr<NewsListener> listener;
};
using First = TestService<1>;
using Second = TestService<2>;

// Packs the ticket as a remote string result travels: a String message, whose serialized bytes
// become the return value of the response.
void GiveTicket(ScriptedPeer::Response& response, const std::string& ticket) {
    schema::rpc::String value;
    value.set_value(ticket);
    response.mutable_return_()->set_one(value.SerializeAsString());
}

class OrvexApiTest : public testing::Test {
protected:
    // The members are complete when this body runs, so Init finds the client of scope as the
    // current one. The services are added inside Init and so before any sign-in.
    OrvexApiTest() {
        Logger::SetStream(log);
        OrvexPlayerApi::Init("shooter", "1.2", Platform::Ios, [this](OrvexPlayerApi& api) {
            api.AddService<First>(steps);
            api.AddService<Second>(steps);
        });
        Api().Dns = "127.0.0.1";
        Api().Port = peer.Port();
        Api().ClientService().Settings.RequestTimeout = 10000;
        // Every authentication gives another ticket, "ticket1", then "ticket2", so the counter
        // tells whether a sign-in has authenticated or used the ticket it had.
        peer.Answer("TestAuthRemoteService.auth", [this](const auto&, auto& response) {
            GiveTicket(response, "ticket" + std::to_string(++tickets));
        });
    }

    static OrvexPlayerApi& Api() { return OrvexPlayerApi::Instance(); }
    static std::shared_ptr<ICredential> Token(const std::string& token = "me") {
        return std::make_shared<TokenCredential>(token);
    }
    // "done" or what it failed with.
    static std::string OutcomeOf(const Task<>& task) {
        // A failure is not thrown at the test but told as text, the exception's type and message,
        // so that one comparison serves success and failure alike.
        task.Wait();
        return task.IsFaulted() ? DescribeFailure(task.Failure()) : "done";
    }
    std::string SignIn(const std::string& token = "me") { return OutcomeOf(Api().SignInAsync(Token(token))); }
    // The calls since the last look.
    std::vector<std::string> NewCalls() {
        // The peer gives all its calls since the start, and those already seen are cut off the
        // front. With seenCalls at 4 and 6 calls in all, the last 2 remain and seenCalls becomes
        // 6.
        std::vector<std::string> calls = peer.Calls();
        calls.erase(calls.begin(), calls.begin() + seenCalls);
        seenCalls += calls.size();
        // The services load at the same time.
        if (calls.size() >= 2) std::sort(calls.end() - 2, calls.end());
        return calls;
    }
    // The test's own thread plays the main thread: what was posted to the queue stays there until
    // this runs it.
    void RunMainThread() { client.Queue().Run(); }

    std::shared_ptr<LogLines> log = std::make_shared<LogLines>();
    Steps steps;
    int tickets = 0;
    size_t seenCalls = 0;
    ScriptedPeer peer;
    // Declared after the log, the steps and the peer and so destroyed before them: the end of the
    // client destroys the API, whose services may still add steps while they unload.
    Client client;
    Client::Scope scope{client};
};

constexpr const char* notConnected = "ConnectionFailedException: Not connected to the back end";
constexpr const char* noTicket = "ArgumentNullException: ticket";

TEST_F(OrvexApiTest, SigningInLoadsTheServicesThenDeliversWhatWasPushedMeanwhile) {
    // The services don't record their loading, so the peer does it for the second one. This puts
    // "load" into the same list as the later steps.
    peer.Answer("Service2.load", [this](const auto&, auto&) { steps.Add("load"); });
    Task<> signingIn = Api().SignInAsync(Token());
    // Two calls mean that the handshake has reached the peer, so the push comes while the services
    // may still be loading.
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() >= 2; }));
    peer.Push("News", "onNews");
    EXPECT_EQ(OutcomeOf(signingIn), "done");
    EXPECT_TRUE(Api().IsConnectedAndReady());
    EXPECT_TRUE(Api().IsAuthenticated());
    EXPECT_THAT(NewCalls(), ElementsAre("TestAuthRemoteService.auth", "HandshakeRemoteService.protoHandshake",
                                        "Service1.load", "Service2.load"));
    peer.Push("News", "onNews");
    // Take empties the list, so the steps are gathered over several looks. Six are compared, since
    // the second news may or may not have arrived by then.
    std::vector<std::string> all;
    ASSERT_TRUE(peer.WaitUntil([&] {
        for (std::string& step : steps.Take()) all.push_back(std::move(step));
        return all.size() >= 6 && all.back() == "news";
    }));
    EXPECT_THAT(std::vector(all.begin(), all.begin() + 6),
                ElementsAre("load", "postLoad1", "postLoad2", "bind1", "bind2", "news"));

    EXPECT_EQ(OutcomeOf(Api().LogoutAsync()), "done");
    EXPECT_FALSE(Api().IsConnectedAndReady());
    EXPECT_FALSE(Api().IsAuthenticated());
    // A late "news" may stand among these, so only the presence of the four steps is asked for.
    EXPECT_THAT(steps.Take(), testing::IsSupersetOf({"unbind1", "unbind2", "unload1", "unload2"}));
    // The logout has cleared the ticket and reconnecting doesn't ask for another, so the handshake
    // has none to show.
    EXPECT_EQ(OutcomeOf(Api().ReconnectAsync()), noTicket);
}

TEST_F(OrvexApiTest, WhatIsPushedWithTheSignInWaitsForItsListeners) {
    std::string id;
    // The id is kept and taken out of the automatic answer, so that the handshake stays unanswered
    // until the test sends a response with that id.
    peer.Answer("HandshakeRemoteService.protoHandshake", [&](const auto&, auto& response) {
        id = response.id();
        response.clear_id();
    });
    const Task<> signingIn = Api().SignInAsync(Token());
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() >= 2; }));
    peer.Push("News", "onNews");
    // Gives the push time to arrive ahead of the handshake's answer, when no service has bound its
    // listener yet.
    std::this_thread::sleep_for(milliseconds(20));
    ScriptedPeer::Response answer;
    answer.set_id(id);
    peer.SendResponse(answer);
    EXPECT_EQ(OutcomeOf(signingIn), "done");
    std::vector<std::string> all;
    EXPECT_TRUE(peer.WaitUntil([&] {
        for (std::string& step : steps.Take()) all.push_back(std::move(step));
        return !all.empty() && all.back() == "news";
    }));
}

TEST_F(OrvexApiTest, EachCredentialGetsItsTicketFromItsOwnService) {
    const std::vector<uint8_t> signature = {1, 2}, salt;
    // Each case names the call that must be made and the texts that must be among its parameters.
    // The peer gives the call's own name as the ticket, so the ticket seen in the handshake tells
    // which service it came from.
    struct {
        std::shared_ptr<ICredential> credential;
        const char* call;
        std::vector<std::string> texts;
    } cases[] = {
        {std::make_shared<GoogleCredential>("code"), "GoogleAuthRemoteService.protoAuth", {"code"}},
        {std::make_shared<GameCenterCredential>("id", "bundle", "url", signature, 5, salt, "name"),
         "GameCenterAuthRemoteService.auth",
         {"id", "bundle", "url", "name"}},
        {std::make_shared<FacebookCredential>("token"), "FacebookAuthRemoteService.protoAuth", {"token"}},
        {Token("secret"), "TestAuthRemoteService.auth", {"secret"}},
    };
    for (const auto& test : cases) {
        std::string sent, ticket;
        peer.Answer(test.call, [&](const auto& request, auto& response) {
            // The parameters are joined as raw bytes. Texts can be found in them even inside a
            // serialized message, as protobuf stores strings unchanged.
            for (const auto& param : request.params()) sent += param.one();
            GiveTicket(response, test.call);
        });
        peer.Answer("HandshakeRemoteService.protoHandshake", [&](const auto& request, auto&) {
            schema::auth::Handshake handshake;
            ASSERT_TRUE(handshake.ParseFromString(request.params(0).one()));
            ticket = handshake.ticket();
        });
        EXPECT_EQ(OutcomeOf(Api().SignInAsync(test.credential)), "done");
        // This keeps the ticket, yet the next round authenticates again, because its credential is
        // a different one.
        Api().DisconnectImmediate();
        EXPECT_EQ(ticket, test.call);
        for (const std::string& text : test.texts) EXPECT_THAT(sent, HasSubstr(text));
        EXPECT_THAT(sent, testing::AllOf(HasSubstr("shooter"), HasSubstr("1.2")));
    }
    // RequestTicket has no branch for this credential and returns an empty ticket, which Handshake
    // rejects before it calls the peer.
    EXPECT_EQ(OutcomeOf(Api().SignInAsync(std::make_shared<CustomCredential>("login", "pass", 1))), noTicket);
    EXPECT_THROW(Api().SignInAsync(nullptr), ArgumentNullException);
    EXPECT_THROW(GoogleCredential(""), ArgumentNullException);
    // Caught by hand and not with EXPECT_THROW, to see which parameter the error names.
    try {
        GameCenterCredential("", "bundle", "url", signature, 5, salt, "");
        FAIL();
    } catch (const ArgumentNullException& error) {
        EXPECT_EQ(error.Parameter(), "playerId");
    }
}

TEST_F(OrvexApiTest, ATicketServesItsOwnCredentialUntilItIsRefused) {
    EXPECT_EQ(SignIn(), "done");
    // DisconnectImmediate ends the session but keeps the ticket, where Disconnect would clear it.
    Api().DisconnectImmediate();
    EXPECT_EQ(SignIn(), "done");
    Api().DisconnectImmediate();
    EXPECT_EQ(OutcomeOf(Api().ReconnectAsync()), "done");
    // Two sign-ins and a reconnection have all used "ticket1".
    EXPECT_EQ(tickets, 1);
    Api().DisconnectImmediate();
    EXPECT_EQ(SignIn("somebody else"), "done");
    EXPECT_EQ(tickets, 2);

    // The first three codes make the client drop its ticket, so the sign-in after the refused one
    // authenticates again; 500 leaves the ticket in place. The count goes from 2 to 3, 4 and 5 and
    // then stays at 5. The comparison with 500 adds this as 1 or 0.
    for (const int code : {2003, 3103, 401, 500}) {
        Api().DisconnectImmediate();
        peer.Answer("HandshakeRemoteService.protoHandshake",
                    [code](const auto&, auto& response) { response.mutable_exception()->set_code(code); });
        const int before = tickets;
        EXPECT_THAT(SignIn("somebody else"), HasSubstr("Exception"));
        EXPECT_EQ(Api().IsAuthenticated(), code == 500);
        peer.Answer("HandshakeRemoteService.protoHandshake", [](const auto&, auto&) {});
        const int refused = peer.Connections();
        EXPECT_EQ(SignIn("somebody else"), "done");
        EXPECT_EQ(peer.Connections(), refused + 1) << "The back end is about to cut off whom it has refused";
        EXPECT_EQ(tickets, before + (code != 500));
    }
    // Nothing of it is in the log.
    EXPECT_THAT(log->Text(), testing::Not(testing::AnyOf(HasSubstr("ticket"), HasSubstr("somebody"))));
}

TEST_F(OrvexApiTest, TheFirstServiceThatFailsDecides) {
    First::Instance()->failing = Second::Instance()->failing = "load";
    // Both loads fail, in whatever order their threads get there, and the error told is that of
    // the service added first.
    EXPECT_EQ(SignIn(), "InvalidOperationException: load1");
    EXPECT_FALSE(Api().IsConnectedAndReady());
    // A failed load is followed by no postLoad or bind, and services that never got that far
    // aren't unbound or unloaded either.
    EXPECT_THAT(steps.Take(), ElementsAre());
    First::Instance()->failing = Second::Instance()->failing = "";
    EXPECT_EQ(SignIn(), "done");
    // Signing in on top of a ready session is an error and leaves that session as it is.
    EXPECT_EQ(SignIn(), "OrvexException: Job already running");
    EXPECT_TRUE(Api().IsConnectedAndReady());
}

TEST_F(OrvexApiTest, AServiceThatCantUnloadKeepsNobodyFromTheNextSession) {
    int failures = 0;
    Api().ConnectionFailedEvent.AddListener([&] { ++failures; });
    First::Instance()->failing = "unbind";
    EXPECT_EQ(SignIn(), "done");
    steps.Take();
    EXPECT_THROW(Api().Disconnect(), InvalidOperationException);
    // The failure reaches the caller only after every service has been visited: unbind1 throws,
    // and the three steps behind it still run.
    EXPECT_THAT(steps.Take(), ElementsAre("unbind1", "unbind2", "unload1", "unload2"));
    EXPECT_EQ(SignIn(), "done");
    peer.Cut();
    // The event only waits in the queue, so each poll first runs the queue and then looks at the
    // count. A cut link has no caller to throw at, which is why the failed unbinding is looked for
    // in the log.
    ASSERT_TRUE(peer.WaitUntil([&] { return RunMainThread(), failures == 1; }));
    EXPECT_THAT(log->Text(), HasSubstr("InvalidOperationException: unbind1"));
    EXPECT_EQ(OutcomeOf(Api().ReconnectAsync()), "done");
}

TEST_F(OrvexApiTest, ALinkCutAtAnyStepEndsInAnErrorAndTheNextSignInWorks) {
    int failures = 0;
    Api().ConnectionFailedEvent.AddListener([&] { ++failures; });
    for (int round = 0; round < 20; ++round) {
        for (int step = 1; step <= 4; ++step) {
            // Steps 1 to 4 stand for the calls of a sign-in: authentication, handshake and the two
            // loads. Each step has a player of its own, such as player11 for step 3 of round 2.
            peer.CutAfter(step);
            EXPECT_EQ(SignIn("player" + std::to_string(round * 4 + step)), notConnected) << step;
            EXPECT_FALSE(Api().IsConnectedAndReady());
            EXPECT_EQ(SignIn("player" + std::to_string(round * 4 + step)), "done") << step;
            EXPECT_TRUE(Api().IsConnectedAndReady());
            // And in a running session.
            peer.CutAfter(1);
            EXPECT_EQ(OutcomeOf(Api().Subscribe("news")), notConnected);
            EXPECT_FALSE(Api().IsConnectedAndReady());
            // The ticket has outlived the lost link, so this needs no authentication. The
            // Disconnect after it clears the ticket for the next step.
            EXPECT_EQ(OutcomeOf(Api().ReconnectAsync()), "done");
            Api().Disconnect();
        }
    }
    // The events of all rounds have waited for this one run: 20 rounds of 4 steps, each losing one
    // running session, give 80.
    RunMainThread();
    // A sign-in that fails tells it itself.
    EXPECT_EQ(failures, 80);
}

TEST_F(OrvexApiTest, WhoeverReconnectsAtTheSameTimeSharesTheSession) {
    EXPECT_EQ(SignIn(), "done");
    peer.Cut();
    // Reconnecting makes sense only once the client has noticed the cut.
    ASSERT_TRUE(peer.WaitUntil([&] { return !Api().IsConnectedAndReady(); }));
    // The slow handshake keeps one reconnection under way while the other begins, so that the two
    // overlap.
    peer.Answer("HandshakeRemoteService.protoHandshake",
                [](const auto&, auto&) { std::this_thread::sleep_for(milliseconds(100)); });
    const Task<> one = Api().ReconnectAsync(), other = Api().ReconnectAsync();
    EXPECT_EQ(OutcomeOf(one), "done");
    EXPECT_EQ(OutcomeOf(other), "done");
    EXPECT_TRUE(Api().IsConnectedAndReady());
}

TEST_F(OrvexApiTest, AnAttemptThatWasEndedLeavesTheNextSessionAlone) {
    for (int round = 0; round < 50; ++round) {
        const size_t before = peer.Calls().size();
        peer.SetSilent(true);
        std::vector<Task<>> ended;
        // Each call takes its Attempt on this thread, before the Disconnect below, so all eight
        // are over by then, even those whose worker has hardly started.
        for (int i = 0; i < 8; ++i) ended.push_back(Api().SignInAsync(Token()));
        ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() > before; }));
        std::this_thread::sleep_for(milliseconds(2));
        Api().Disconnect();
        peer.SetSilent(false);
        // This attempt began after the ending and must succeed while the old ones may still be
        // winding up; none of them may close or take over its session.
        EXPECT_EQ(SignIn(), "done");
        for (const Task<>& attempt : ended) EXPECT_NE(OutcomeOf(attempt), "done");
        EXPECT_TRUE(Api().IsConnectedAndReady()) << round;
        Api().Disconnect();
    }
}

TEST_F(OrvexApiTest, TheAddressIsTriedAfterTheName) {
    // This name can't be resolved, so the sign-in succeeds through Ip, which still has its default
    // 127.0.0.1.
    Api().Dns = "no such host";
    EXPECT_EQ(SignIn(), "done");
    Api().Disconnect();
    Api().Ip = "also none";
    EXPECT_THAT(SignIn(), HasSubstr("Can't connect to also none:"));
    // A second attempt may succeed where the first one has just failed, also when both are the same.
    Api().Dns = Api().Ip;
    log->Take();
    EXPECT_NE(SignIn(), "done");
    // One line for each of the two tries; the Take before the sign-in has removed what was logged
    // earlier.
    EXPECT_EQ(log->Take().size(), 2u);
}

TEST_F(OrvexApiTest, JobsRunWhileASessionIsLoaded) {
    // Atomic, as the job thread counts while the test reads.
    std::atomic<int> runs = 0;
    const Action<> job = [&] { ++runs; };
    Api().JobIntervalMilliseconds = 1;
    // Added first, so that its failure comes before the counting job in every pass and must not
    // stop it.
    Api().AddJob([] { throw InvalidOperationException("bad job"); });
    Api().AddJob(job);
    Api().AddJob(job);
    EXPECT_EQ(SignIn(), "done");
    ASSERT_TRUE(peer.WaitUntil([&] { return runs >= 3; }));
    EXPECT_THAT(log->Text(), HasSubstr("InvalidOperationException: bad job"));
    Api().Disconnect();
    // No pass may still be running once Disconnect has returned. At an interval of 1 ms, the 20 ms
    // below would leave time for several more.
    const int after = runs;
    std::this_thread::sleep_for(milliseconds(20));
    EXPECT_EQ(runs, after);
}

TEST_F(OrvexApiTest, TheMainThreadNeverWaitsForTheBackEnd) {
    Task<> call, signingIn;
    // The peer is silent whenever this is used, so an action that waited for an answer would
    // overrun the limit.
    const auto quick = [&](const char* what, const std::function<void()>& action) {
        const auto start = steady_clock::now();
        action();
        EXPECT_LT(steady_clock::now() - start, milliseconds(2000)) << what;
    };
    peer.SetSilent(true);
    signingIn = Api().SignInAsync(Token());
    ASSERT_TRUE(peer.WaitUntil([&] { return peer.Calls().size() == 1; }));
    quick("asking", [&] { EXPECT_FALSE(Api().IsConnectedAndReady()); });
    quick("disconnecting", [&] { Api().Disconnect(); });
    // Disconnect doesn't wait for the worker, which ends with this error on its own.
    EXPECT_EQ(OutcomeOf(signingIn), notConnected);

    peer.SetSilent(false);
    EXPECT_EQ(SignIn(), "done");
    peer.SetSilent(true);
    call = Api().Subscribe("news");
    quick("destroying", [&] { OrvexPlayerApi::Destroy(); });
    // The task can still be asked after its API has gone: destroying the API ended the call with
    // an error.
    EXPECT_EQ(OutcomeOf(call), notConnected);
    EXPECT_FALSE(First::Instance());
    EXPECT_FALSE(OrvexPlayerApi::IsInitialized());
    EXPECT_THROW(OrvexPlayerApi::Instance(), OrvexException);

    // The end of the client does the same.
    quick("ending", [&] {
        // While the scope stands, Api() means the API of this second client. Both objects go at
        // the end of the block, with the sign-in still under way, and that is what is being timed.
        Client other;
        Client::Scope scope(other);
        OrvexPlayerApi::Init("shooter", "1.2", Platform::Unknown);
        EXPECT_THROW(OrvexPlayerApi::Init("shooter", "1.2", Platform::Unknown), OrvexException);
        Api().Port = peer.Port();
        signingIn = Api().SignInAsync(Token());
    });
    // Asked without waiting: the work has ended by the time its client is gone.
    EXPECT_TRUE(signingIn.IsFaulted());
}

// Listens to events and awaits work at once; the order in heard shows which of them came first.
struct Panel : RefTarget {
    std::vector<std::string> heard;
    void OnNews(const std::string& text) { heard.push_back(text); }
    Task<> Await(Task<> work) {
        co_await work;
        heard.push_back("continued");
    }
};

TEST_F(OrvexApiTest, EventsReachTheMainThreadBeforeWhoeverAwaitsTheirWork) {
    OrvexEvent<const std::string&> newsEvent;
    Ref<Panel> panel = MakeRef<Panel>();
    // Declared before it gets its value, because the function captures it by reference to remove
    // itself.
    OrvexEvent<const std::string&>::Listener onlyOnce;
    onlyOnce = [&](const std::string&) {
        // A listener may remove itself while it is called, since Invoke goes through a copy of the
        // list. The throw after it must not keep the panel from the same news.
        newsEvent.RemoveListener(onlyOnce);
        throw InvalidOperationException("once");
    };
    newsEvent.AddListener(onlyOnce);
    newsEvent.AddListener(panel.Get(), &Panel::OnNews);
    // The same target and method make an equal listener, so this one is logged and not added, and
    // the panel hears each news once.
    newsEvent.AddListener(panel.Get(), &Panel::OnNews);
    EXPECT_THAT(log->Text(), testing::MatchesRegex("EventListener \\(.*\\) already added\n"));
    // Both events are posted from the worker before its work ends, so they stand in the queue
    // ahead of the panel's continuation.
    Task<> waiting = panel->Await(Api().Async([&] {
        newsEvent.Invoke("one");
        newsEvent.Invoke("two");
    }));
    ASSERT_TRUE(peer.WaitUntil([&] { return RunMainThread(), waiting.IsCompleted(); }));
    EXPECT_THAT(panel->heard, ElementsAre("one", "two", "continued"));
    EXPECT_THAT(log->Text(), HasSubstr("failed. InvalidOperationException: once\n"));

    // Now the listeners run inside Invoke on the calling thread, so the text is there without
    // running the queue.
    Api().SyncContextEnabled = false;
    newsEvent.Invoke("at once");
    EXPECT_EQ(panel->heard.back(), "at once");
}

TEST_F(OrvexApiTest, AGameServerShowsItsKey) {
    OrvexGameServerApi::Init("shooter", "key", "1.3");
    OrvexGameServerApi& server = OrvexGameServerApi::Instance();
    server.Port = peer.Port();
    std::string key;
    peer.Answer("GameServerRemoteService.serverHandshake", [&](const auto& request, auto&) {
        schema::gameserver::ServerHandshake handshake;
        handshake.ParseFromString(request.params(0).one());
        // Joined as key, game id and version, "key", "shooter" and "1.3" give the text compared
        // below.
        key = handshake.apikey() + handshake.gameid() + handshake.version();
    });
    EXPECT_EQ(OutcomeOf(server.ConnectToServerAsync()), "done");
    EXPECT_EQ(key, "keyshooter1.3");
    EXPECT_TRUE(server.IsConnectedAndReady());
    OrvexGameServerApi::Destroy();
    EXPECT_FALSE(OrvexGameServerApi::IsInitialized());
}

TEST_F(OrvexApiTest, TheClockCountsLocalMillisecondsSinceYearOne) {
    const int64_t before = OrvexPlayerApi::GetTimeInMilliseconds();
    // A day has 86'400'000 ms, so this is the number of whole days since 1 January of year 1.
    const int64_t days = before / 86'400'000;
    const time_t now = time(nullptr);
    tm local{};
    localtime_r(&now, &local);
    // tm_wday counts from Sunday and days % 7 from Monday: a Sunday is 0 in the one and (0 + 6) %
    // 7 = 6 in the other.
    EXPECT_EQ(days % 7, (local.tm_wday + 6) % 7);  // 1 January of year 1 was a Monday.
    const std::chrono::year_month_day date =
        std::chrono::sys_days(std::chrono::year(1) / 1 / 1) + std::chrono::days(days);
    EXPECT_EQ(int(date.year()), local.tm_year + 1900);
}

}  // namespace
}  // namespace game
