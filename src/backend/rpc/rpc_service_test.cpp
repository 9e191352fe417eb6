#include "backend/rpc/rpc_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/rpc/remote/clans_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/handshake_remote_service.h"
#include "backend/rpc/remote/matchmaking_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/rpc/remote/storage_remote_service.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::string Bytes(std::initializer_list<uint8_t> bytes) {
    return std::string(bytes.begin(), bytes.end());
}

template <class T>
void ExpectBytes(const T& value, const std::string& bytes) {
    const BinaryValue encoded = RpcValue<T>::Encode(value);
    EXPECT_FALSE(encoded.isNull);
    EXPECT_THAT(encoded.array, IsEmpty());
    EXPECT_EQ(encoded.one, bytes);
    EXPECT_EQ(RpcValue<T>::Decode(encoded), value);
    EXPECT_EQ(RpcValue<std::optional<T>>::Decode(encoded), value);
    EXPECT_EQ(RpcValue<std::optional<T>>::Decode(BinaryValue::Null()), std::nullopt);
}

TEST(RpcValueTest, WrapsPlainValuesAndTheirArrays) {
    ExpectBytes<int32_t>(0, "");
    ExpectBytes<int32_t>(300, Bytes({0x08, 0xAC, 0x02}));
    ExpectBytes<int64_t>(-1, Bytes({0x08, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0x01}));
    ExpectBytes<float>(1.5f, Bytes({0x0D, 0, 0, 0xC0, 0x3F}));
    ExpectBytes<double>(-0.0, "");
    ExpectBytes<bool>(true, Bytes({0x08, 1}));
    ExpectBytes<uint8_t>(0, Bytes({0x0A, 1, 0}));
    ExpectBytes<std::string>("", "");
    ExpectBytes<std::string>("ab",
                             "\x0A\x02"
                             "ab");
    ExpectBytes<std::vector<int32_t>>({}, "");
    ExpectBytes<std::vector<int32_t>>({1, 300}, Bytes({0x0A, 3, 1, 0xAC, 0x02}));
    ExpectBytes<std::vector<int64_t>>({5}, Bytes({0x0A, 1, 5}));
    ExpectBytes<std::vector<float>>({1.5f}, Bytes({0x0A, 4, 0, 0, 0xC0, 0x3F}));
    ExpectBytes<std::vector<double>>({0}, Bytes({0x0A, 8, 0, 0, 0, 0, 0, 0, 0, 0}));
    ExpectBytes<std::vector<bool>>({true, false}, Bytes({0x0A, 2, 1, 0}));
    ExpectBytes<std::vector<uint8_t>>({0, 255}, Bytes({0x0A, 2, 0, 0xFF}));
    ExpectBytes<std::vector<std::string>>({"", "a"}, Bytes({0x0A, 0, 0x0A, 1, 'a'}));
    ExpectBytes(schema::friends::Friend, Bytes({0x08, 3}));
    ExpectBytes(schema::friends::RelationshipStatus(77), Bytes({0x08, 77}));
}

TEST(RpcValueTest, TellsNullFromEmpty) {
    using Names = std::optional<std::vector<std::string>>;
    EXPECT_TRUE(RpcValue<Names>::Encode(std::nullopt).isNull);
    EXPECT_FALSE(RpcValue<Names>::Encode(std::vector<std::string>()).isNull);
    EXPECT_EQ(RpcValue<Names>::Decode(BinaryValue()), std::vector<std::string>());

    EXPECT_EQ(RpcValue<std::string>::Decode(BinaryValue::Null()), "");
    EXPECT_THROW(RpcValue<int32_t>::Decode(BinaryValue::Null()), NullReferenceException);
    EXPECT_THROW(RpcValue<std::vector<std::string>>::Decode(BinaryValue::Null()), NullReferenceException);
    EXPECT_THROW(RpcValue<schema::player::Player>::Decode(BinaryValue::Null()), NullReferenceException);
    EXPECT_THROW(RpcValue<std::vector<schema::player::Player>>::Decode(BinaryValue::Null()),
                 NullReferenceException);
}

TEST(RpcValueTest, RefusesBytesOfAnotherType) {
    EXPECT_THROW(RpcValue<uint8_t>::Decode(BinaryValue()), FormatException);
    EXPECT_THROW(RpcValue<int32_t>::Decode({.one = "\x0A\x05"}), FormatException);
    EXPECT_THROW(RpcValue<std::vector<schema::player::Player>>::Decode({.array = {"", "\x0A"}}),
                 FormatException);
}

// Keeps the last call and gives the result that is set.
struct FakeClient : RpcClient {
    std::string called;
    std::vector<BinaryValue> params;
    BinaryValue result = BinaryValue::Null();

    BinaryValue Call(std::string_view service, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken& token) override {
        token.ThrowIfCancellationRequested();
        called = std::string(service) + "." + std::string(method);
        this->params = std::move(params);
        return result;
    }
    void AddEventListener(const std::shared_ptr<RpcEventListener>&) override {}
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>&) override {}
};

TEST(RpcServiceTest, ACallSendsItsParametersInOrderAndReadsTheResult) {
    FakeClient client;
    const FriendsRemoteService friends(&client);
    client.result = {.array = {Bytes({0x10, 3}), ""}};
    const auto found = friends.GetPlayerFriends({schema::friends::Friend}, 0, 2147483647);
    EXPECT_EQ(client.called, "FriendsRemoteService.getPlayerFriends");
    ASSERT_EQ(client.params.size(), 3u);
    EXPECT_THAT(client.params[0].array, ElementsAre(Bytes({0x08, 3})));
    EXPECT_EQ(client.params[1].one, "");
    EXPECT_EQ(client.params[2].one, Bytes({0x08, 0xFF, 0xFF, 0xFF, 0xFF, 0x07}));
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0].relationshipstatus(), schema::friends::Friend);

    const MatchmakingRemoteService matchmaking(&client);
    matchmaking.RequestInternetServerList("", std::nullopt, 4, true);
    ASSERT_EQ(client.params.size(), 4u);
    EXPECT_TRUE(client.params[1].isNull);
    EXPECT_EQ(client.params[2].one, Bytes({0x0A, 1, 4}));

    client.result = BinaryValue::Null();
    HandshakeRemoteService(&client).ProtoHandshake({});
    EXPECT_EQ(client.called, "HandshakeRemoteService.protoHandshake");
    EXPECT_EQ(StorageRemoteService(&client).ReadFile("a"), std::nullopt);
    EXPECT_THROW(friends.GetPlayersCount("a"), NullReferenceException);

    CancellationSource cancelled;
    cancelled.Cancel();
    EXPECT_THROW(friends.RemoveFriend("a", cancelled.Token()), CanceledException);
    EXPECT_THROW(FriendsRemoteService(nullptr).RemoveFriend("a"), ArgumentNullException);
}

TEST(RpcServiceTest, TheBackEndAnswersByTheSameTable) {
    FakeClient client;
    const StorageRemoteService table(nullptr);
    StorageRemoteService(&client).WriteFile("a", {1, 2});
    std::string written;
    const BinaryValue nothing =
        table.WriteFile.Answer(client.params, [&](const std::string& name, const std::vector<uint8_t>& file) {
            written = name + std::to_string(file.size());
        });
    EXPECT_EQ(written, "a2");
    EXPECT_TRUE(nothing.isNull);

    client.result = table.ReadFile.Answer({{}}, [](const std::string&) { return std::vector<uint8_t>{7}; });
    EXPECT_EQ(StorageRemoteService(&client).ReadFile("a"), std::vector<uint8_t>{7});
    EXPECT_THROW(table.DeleteFile.Answer({}, [](const std::string&) {}), ArgumentException);
}

TEST(RemoteEventTest, HandlersGetWhatTheBackEndSends) {
    MatchmakingRemoteEventListener listener;
    std::string heard;
    listener.OnLobbyChatMessage = [&](const std::string& playerId, const std::string& message) {
        heard = playerId + ": " + message;
    };
    listener.OnLobbyGameServerChanged = [&](const std::optional<schema::common::GameServer>& server) {
        heard = server ? server->ip() : "none";
    };
    EXPECT_EQ(listener.ListenerName(), "MatchmakingRemoteEventListener");

    const std::vector<EventMethod> methods = listener.EventMethods();
    ASSERT_EQ(methods.size(), 2u);
    EXPECT_EQ(methods[0].name, "onLobbyChatMessage");
    EXPECT_EQ(methods[0].paramCount, 2);
    const MatchmakingRemoteEventListener sender;
    const std::function<void()> deliver = methods[0].decode(sender.OnLobbyChatMessage.Encode("7", "hello"));
    EXPECT_EQ(heard, "");
    deliver();
    EXPECT_EQ(heard, "7: hello");
    methods[1].decode(sender.OnLobbyGameServerChanged.Encode(std::nullopt))();
    EXPECT_EQ(heard, "none");
    EXPECT_THROW(methods[0].decode({{}, {.one = "\x0A"}}), FormatException);
}

TEST(RemoteEventTest, ClanEventsKeepTheirCapitals) {
    const ClansRemoteEventListener clans;
    EXPECT_STREQ(clans.OnJoinRequestTaken.Name(), "OnJoinRequestTaken");
    EXPECT_STREQ(clans.OnKickedEvent.Name(), "onKickedEvent");
    EXPECT_EQ(clans.OnKickedEvent.Listener().ListenerName(), "ClansRemoteEventListener");
}

}  // namespace
}  // namespace game
