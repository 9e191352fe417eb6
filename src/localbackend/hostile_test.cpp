#include <filesystem>
#include <fstream>
#include <random>
#include <regex>
#include <sstream>

#include "backend/rpc/binary_value_message.h"
#include "backend/rpc/remote/clan_remote_service.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/game_server_player_remote_service.h"
#include "backend/rpc/remote/handshake_remote_service.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/remote/marketplace_remote_service.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/rpc/remote/orvex_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/rpc/remote/test_auth_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "backend/rpc/rpc_value.h"
#include "backend/rpc/tcp_socket.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "localbackend/bad_link.h"
#include "localbackend/limits.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

struct Method {
    std::string service, name;
    int params;
};

// All that the tables of the services name, so that none is forgotten.
std::vector<Method> AllMethods() {
    std::vector<Method> methods;
    for (const auto& file : std::filesystem::directory_iterator("src/backend/rpc/remote")) {
        std::ostringstream stream;
        stream << std::ifstream(file.path()).rdbuf();
        const std::string text = stream.str();
        std::smatch service;
        if (!std::regex_search(text, service, std::regex("RpcService\\(\"(\\w+)\""))) continue;
        const std::regex method("RpcMethod<[^{]*\\{\\s*this,\\s*\"(\\w+)\"\\}");
        for (std::sregex_iterator each(text.begin(), text.end(), method), end; each != end; ++each) {
            const std::string declared = each->str();
            const size_t open = declared.find('('), close = declared.rfind(')');
            const std::string inside = declared.substr(open + 1, close - open - 1);
            // Templates with a comma don't occur.
            const int params = inside.empty() ? 0 : 1 + int(std::count(inside.begin(), inside.end(), ','));
            methods.push_back({service[1], (*each)[1], params});
        }
    }
    return methods;
}

TEST(LocalBackEnd, EveryMethodIsAnsweredWhateverItsArguments) {
    Client client;
    Client::Scope scope(client);
    const BackgroundBackEnd backEnd(TestBackEnd());
    TestPlayer other(backEnd.Port(), "other");
    auto player = std::make_unique<TestPlayer>(backEnd.Port(), "alice");
    std::mt19937 random(1);
    const std::vector<BinaryValue> values{
        BinaryValue::Null(),
        {},
        RpcValue<int32_t>::Encode(0),
        RpcValue<int32_t>::Encode(1),
        RpcValue<int32_t>::Encode(-1),
        RpcValue<int32_t>::Encode(INT32_MIN),
        RpcValue<int32_t>::Encode(INT32_MAX),
        RpcValue<int64_t>::Encode(INT64_MIN),
        RpcValue<std::string>::Encode("1000001"),
        RpcValue<std::string>::Encode("1000002"),
        RpcValue<std::string>::Encode("1"),
        RpcValue<std::string>::Encode("' OR 1 = 1 --"),
        RpcValue<std::string>::Encode(std::string("\0", 1)),
        RpcValue<std::vector<std::string>>::Encode({"1000001", "", "2"}),
        RpcValue<std::vector<int32_t>>::Encode({1, 1, 5}),
        {.array = {"", "\x08\x01", "\x08\x02\x18\x01"}},
        {.one = "\xff\xff\xff"},
    };
    const std::vector<Method> methods = AllMethods();
    EXPECT_EQ(methods.size(), 166u);
    for (int round = 0; round < 8; ++round) {
        for (const Method& method : methods) {
            std::vector<BinaryValue> params;
            for (int i = 0; i < method.params; ++i) params.push_back(values[random() % values.size()]);
            const std::string call = method.service + "." + method.name;
            try {
                player->Connection().Call(method.service, method.name, params);
            } catch (const RpcNotFoundException&) {
                ADD_FAILURE() << call << " has no answer";
            } catch (const InternalRpcException&) {
                ADD_FAILURE() << call;
            } catch (const RpcException&) {
            }
            // Some of these end the session, as they should.
            if (method.name == "logout") player = std::make_unique<TestPlayer>(backEnd.Port(), "alice");
        }
    }
}

TEST(LocalBackEnd, NamesCanBeSeen) {
    for (const char* name : {"ann", "Zo\u00EB", "\u30A2\u30F3 2", "<b>", "\U0001F600"})
        EXPECT_TRUE(IsName(name, 20)) << name;
    const char* const refused[] = {"",          "  ",      "\u00A0\u3000", "a\nb", "ann\u200B",
                                   "\u202Enna", "\u2066a", "\u3164",       "\xFF", "a name that is too long"};
    for (const char* name : refused) EXPECT_FALSE(IsName(name, 20)) << name;
}

TEST(LocalBackEnd, WhoNeverSignsInIsCutOff) {
    Client client;
    Client::Scope scope(client);
    const BackgroundBackEnd backEnd(TestBackEnd());
    const WakeUp never;
    const TcpSocket::Deadline deadline = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    TcpSocket stranger = TcpSocket::Connect("127.0.0.1", backEnd.Port(), deadline, never);
    TestPlayer player(backEnd.Port(), "alice");
    char byte;
    // Waits until the connection has ended, some seconds.
    EXPECT_THROW(stranger.Receive(&byte, 1), std::exception);
    EXPECT_NO_THROW(PlayerRemoteService(&player.Connection()).GetCurrentPlayer());
}

TEST(LocalBackEnd, WhoSendsNoRequestsIsCutOff) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    TestPlayer player(backEnd.Port(), "alice");
    const WakeUp never;
    for (const std::string& bytes :
         {std::string("\xff\xff\xff\xff"), std::string("\0\0\0\x04junk", 8), std::string(17 << 20, '\x7f')}) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        TcpSocket socket = TcpSocket::Connect("127.0.0.1", backEnd.Port(), deadline, never);
        const auto talk = [&] {
            for (size_t sent = 0; sent < bytes.size(); socket.WaitToSend(deadline)) {
                sent += socket.Send(bytes.data() + sent, bytes.size() - sent);
            }
            char answer[100];
            for (;;) socket.Receive(answer, sizeof(answer));
        };
        EXPECT_THROW(talk(), SocketException);
    }
    player.Do([] { return OrvexPlayerService::Instance()->SetName("still here"); });
}

// Signed in, but sends what it likes and reads only when told.
class RawPlayer {
public:
    RawPlayer(int port, const std::string& ticket)
        : socket(TcpSocket::Connect("127.0.0.1", port, Deadline(), WakeUp())) {
        Add(&HandshakeRemoteService::Handshake, ticket);
    }

    template <class Remote, class Result, class... Params>
    void Add(RpcMethod<Result(Params...)> Remote::* method, const std::type_identity_t<Params>&... params) {
        const Remote table(nullptr);
        schema::rpc::RpcRequest request;
        request.set_id("id");
        request.set_servicename(table.Name());
        request.set_methodname((table.*method).Name());
        for (BinaryValue& param : EncodeRpcValues<Params...>(params...))
            ToMessage(std::move(param), *request.add_params());
        const std::string body = schema::Encode(request);
        const auto size = uint32_t(body.size());
        frames += {char(size >> 24), char(size >> 16), char(size >> 8), char(size)};
        frames += body;
    }
    // All that was added, at once.
    void Send() {
        for (size_t sent = 0; sent < frames.size(); socket.WaitToSend(Deadline()))
            sent += socket.Send(frames.data() + sent, frames.size() - sent);
        frames.clear();
    }
    // Whether so many bytes come before the end.
    bool Receives(size_t size) {
        std::vector<char> bytes(1 << 20);
        try {
            for (size_t received = 0; received < size;)
                received += socket.Receive(bytes.data(), bytes.size());
            return true;
        } catch (const SocketException&) {
            return false;
        }
    }

private:
    static TcpSocket::Deadline Deadline() {
        return std::chrono::steady_clock::now() + std::chrono::seconds(10);
    }
    TcpSocket socket;
    std::string frames;
};

class HostilePlayerTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    const BackgroundBackEnd backEnd{TestBackEnd()};
    TestPlayer alice{backEnd.Port(), "alice"};
    RpcClient* const link = &alice.Connection();

    std::string TicketOf(const std::string& name) {
        return TestAuthRemoteService(link).Auth("shooter", "1.0", schema::common::Android, "secret." + name);
    }
};

TEST_F(HostilePlayerTest, MoneyIsSpentOnceHoweverManyAskAtOnce) {
    const std::string ticket = TicketOf("bob");
    RawPlayer first(backEnd.Port(), ticket), second(backEnd.Port(), ticket);
    for (RawPlayer* each : {&first, &second}) {
        each->Add(&InventoryRemoteService::GetPlayerInventory);
        for (int i = 0; i < 20; ++i) each->Add(&InventoryRemoteService::BuyInventoryItem, 301, 1, 102, true);
        each->Add(&PlayerRemoteService::SetPlayerName, "done");
    }
    first.Send();
    second.Send();
    // Signing in once more would end what they still ask for.
    while (FriendsRemoteService(link).GetPlayersCount("done") == 0) std::this_thread::yield();
    TestPlayer bob(backEnd.Port(), "bob");
    const auto all = InventoryRemoteService(&bob.Connection()).GetPlayerInventory();
    int cases = 0;
    for (const auto& item : all.inventoryitems()) cases += item.itemdefinitionid() == 301;
    EXPECT_EQ(cases, 1 + 3);
    EXPECT_EQ(all.currencies(1).value(), 200 - 3 * 60);
    // Whoever was signed in before has been cut off.
    EXPECT_FALSE(first.Receives(SIZE_MAX));
    EXPECT_FALSE(second.Receives(SIZE_MAX));
}

TEST_F(HostilePlayerTest, WhoReadsNothingIsCutOffBeforeMemoryRunsOut) {
    constexpr size_t size = 180 * 1024, count = 200;
    std::vector<std::unique_ptr<RawPlayer>> greedy;
    for (int i = 0; i < 4; ++i) {
        RawPlayer& player =
            *greedy.emplace_back(std::make_unique<RawPlayer>(backEnd.Port(), TicketOf(std::to_string(i))));
        player.Add(&StorageRemoteService::WriteFile, "file", std::vector<uint8_t>(size));
        for (size_t k = 0; k < count; ++k) player.Add(&StorageRemoteService::ReadAllFiles);
        player.Send();
    }
    alice.Do([] { return OrvexPlayerService::Instance()->SetName("still here"); });
    const auto served = std::count_if(greedy.begin(), greedy.end(),
                                      [](const auto& player) { return player->Receives(size * count); });
    EXPECT_GE(served, 1);
    EXPECT_LT(served, 4);
}

// Who floods somebody on a slow line waits for them.
TEST_F(HostilePlayerTest, NobodyIsCutOffForWhatOthersSendThem) {
    MatchmakingRemoteService lobbies(link);
    const std::string lobby = lobbies.CreateLobby("party", schema::matchmaking::PUBLIC, 5).id();
    RawPlayer bob(backEnd.Port(), TicketOf("bob"));
    bob.Add(&MatchmakingRemoteService::JoinLobby, lobby);
    bob.Send();
    while (lobbies.GetLobbyMembers(lobby).size() < 2) std::this_thread::yield();
    schema::common::Dictionary data;
    data.add_content()->set_key("key");
    data.mutable_content(0)->set_value(std::string(60000, 'x'));
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(3);
    // More than the back end keeps for all together.
    size_t sent = 0;
    for (; sent < 2000 && std::chrono::steady_clock::now() < end; ++sent) lobbies.SetLobbyData(data);
    EXPECT_TRUE(bob.Receives(sent * 60000));
}

// Each would be kept or sent on, to some of them once for every time that the player is seen.
TEST_F(HostilePlayerTest, NothingGrowsWithoutLimit) {
    const std::string large(200 * 1024, 'x');
    using Bytes = std::vector<uint8_t>;
    EXPECT_THROW(OrvexRemoteService(link).Subscribe(large), ConstraintViolationRpcException);
    EXPECT_THROW(PlayerRemoteService(link).SetPlayerAvatar(Bytes(300 * 1024)),
                 ConstraintViolationRpcException);
    EXPECT_THROW(TestAuthRemoteService(link).Auth("", large, schema::common::Android, "secret"),
                 WrongVersionRpcException);
    const Bytes bytes{1};
    TestPlayer named(backEnd.Port(),
                     std::make_shared<GameCenterCredential>("x", "x", "x", bytes, 5, bytes, large));
    EXPECT_THAT(PlayerRemoteService(&named.Connection()).GetCurrentPlayer().name(),
                testing::StartsWith("Player "));

    MatchmakingRemoteService lobbies(link);
    EXPECT_THROW(lobbies.CreateLobby(large, schema::matchmaking::PUBLIC, 5), IncorrectLobbyParamRpcException);
    lobbies.CreateLobby("party", schema::matchmaking::PUBLIC, 5);
    EXPECT_THROW(lobbies.SetLobbyName(large), IncorrectLobbyParamRpcException);
    EXPECT_THROW(lobbies.SendLobbyChatMsg(large), ConstraintViolationRpcException);
    schema::common::PhotonGame room;
    room.set_roomid(large);
    EXPECT_THROW(lobbies.SetLobbyPhotonGame(room), ConstraintViolationRpcException);
    schema::common::Dictionary data;
    data.add_content()->set_key("key");
    data.mutable_content(0)->set_value(std::string(1, '\0') + large.substr(0, 100 * 1024));
    EXPECT_THROW(lobbies.SetLobbyData(data), IncorrectLobbyParamRpcException);
    EXPECT_THROW(lobbies.RequestLobbyList({}, std::vector<schema::common::Filter>(1000)),
                 InvalidArgumentRpcException);

    StorageRemoteService files(link);
    const auto fill = [&] {
        for (int i = 0; i < 10; ++i) files.WriteFile(std::to_string(i), Bytes(900 * 1024));
    };
    EXPECT_THROW(fill(), ConstraintViolationRpcException);
    EXPECT_EQ(files.ReadAllFiles().size(), 9u);

    // Whoever has an account already still gets in.
    const auto signIn = [&](int number) {
        TestAuthRemoteService(link).Auth("", "1.0", schema::common::Android,
                                         "secret." + std::to_string(number));
    };
    const auto come = [&] {
        for (int i = 0; i < 1000; ++i) signIn(i);
    };
    EXPECT_THROW(come(), ConstraintViolationRpcException);
    EXPECT_NO_THROW(signIn(0));

    // Friends keep every picture.
    const auto change = [&] {
        for (int i = 0; i < 100; ++i) PlayerRemoteService(link).SetPlayerAvatar({uint8_t(i)});
    };
    EXPECT_THROW(change(), ConstraintViolationRpcException);
    // Pictures that nobody has any more go, the oldest first.
    ClanRemoteService clans(link);
    clans.CreateClan("Falcons", "FLC", schema::clan::OPEN);
    std::vector<std::string> pictures;
    for (int i = 0; i < 1200; ++i) pictures.push_back(clans.SetClanAvatar({uint8_t(i), uint8_t(i >> 8)}));
    EXPECT_EQ(FriendsRemoteService(link).GetAvatars({pictures.front(), pictures.back()}).size(), 1u);
}

TEST_F(HostilePlayerTest, NewcomersFromOneAddressKeepNobodyElseOut) {
    // How many can come from there.
    const auto come = [&](uint32_t host) {
        BadLink way(backEnd.Port(), host);
        int count = 0;
        try {
            TestPlayer first(way.Port(), std::to_string(host));
            for (TestAuthRemoteService accounts(&first.Connection());;) {
                const std::string name = std::to_string(host) + "-" + std::to_string(++count);
                accounts.Auth("", "1.0", schema::common::Android, "secret." + name);
            }
        } catch (const ConstraintViolationRpcException&) {
        }
        return count;
    };
    EXPECT_GT(come(2), 1);
    EXPECT_GT(come(3), 1);
    // All together can't come without end either.
    uint32_t host = 4;
    while (host < 20 && come(host) > 0) ++host;
    EXPECT_LT(host, 20u);
}

TEST_F(HostilePlayerTest, WhatIsAskedForAgainAndAgainComesOnce) {
    const std::string avatar = PlayerRemoteService(link).SetPlayerAvatar(std::vector<uint8_t>(1000));
    EXPECT_EQ(FriendsRemoteService(link).GetAvatars(std::vector<std::string>(10000, avatar)).size(), 1u);

    InventoryRemoteService inventory(link);
    const auto isSkin = [](const auto& item) { return item.itemdefinitionid() == 44003; };
    const auto find = [&] {
        const auto all = inventory.GetPlayerInventory();
        return *std::find_if(all.inventoryitems().begin(), all.inventoryitems().end(), isSkin);
    };
    schema::inventory::InventoryItemProperties changes;
    changes.set_id(find().id());
    auto& change = *changes.add_properties();
    change.set_key("stattrack_value");
    change.mutable_value()->set_intvalue(1101);
    change.mutable_value()->set_stringvalue(std::string(100000, 'x'));
    inventory.SetInventoryItemsProperties({changes});
    EXPECT_EQ(find().properties(0).value().intvalue(), 1101);
    EXPECT_EQ(find().properties(0).value().stringvalue(), "");

    MarketplaceRemoteService market(link);
    schema::marketplace::CreateSaleRequestArgs sale;
    sale.set_itemid(find().id());
    sale.set_price(5);
    market.CreateSaleRequest(sale);
    schema::marketplace::GetTradesArgs trades;
    for (int i = 0; i < 10000; ++i) trades.add_itemdefinitionids(44003);
    EXPECT_EQ(market.GetTrades(trades).size(), 1u);
}

TEST_F(HostilePlayerTest, AnInvitationCannotKeepAnotherPlayerOut) {
    const std::string id = PlayerRemoteService(link).GetCurrentPlayer().id();
    TestPlayer bob(backEnd.Port(), "bob");
    MatchmakingRemoteService lobbies(&bob.Connection());
    lobbies.CreateLobby("party", schema::matchmaking::PUBLIC, 5);
    EXPECT_THROW(lobbies.InvitePlayerToLobbyAs(id, schema::matchmaking::LobbyPlayerType(7)),
                 IncorrectLobbyParamRpcException);
    TestPlayer again(backEnd.Port(), "alice");
}

// The owner needs the rest of what a lobby keeps.
TEST_F(HostilePlayerTest, AMemberCannotFillTheLobby) {
    MatchmakingRemoteService lobbies(link);
    const std::string lobby = lobbies.CreateLobby("party", schema::matchmaking::PUBLIC, 5).id();
    TestPlayer bob(backEnd.Port(), "bob");
    MatchmakingRemoteService guest(&bob.Connection());
    guest.JoinLobby(lobby);
    const std::string id = PlayerRemoteService(&bob.Connection()).GetCurrentPlayer().id();
    const auto write = [&](const std::string& key, size_t size) {
        schema::common::Dictionary data;
        data.add_content()->set_key(key + id);
        data.mutable_content(0)->set_value(std::string(size, 'x'));
        guest.SetLobbyData(data);
    };
    write("one", maxMemberBytes / 2);
    EXPECT_THROW(write("two", maxMemberBytes / 2), IncorrectLobbyParamRpcException);
    EXPECT_EQ(lobbies.GetLobby(lobby).data_size(), 1);
    guest.LeaveLobby();
    EXPECT_EQ(lobbies.GetLobby(lobby).data_size(), 0);
}

// Friends follow a player into the room that the back end names.
TEST_F(HostilePlayerTest, TellsOnlyWhereTheyPlayThemselves) {
    TestPlayer mallory(backEnd.Port(), "mallory");
    GameServerPlayerRemoteService own(link), strange(&mallory.Connection());
    PlayerRemoteService players(link);
    const std::string id = players.GetCurrentPlayer().id();
    const auto room = [&] {
        return players.GetCurrentPlayer().playerstatus().playingame().photongame().roomid();
    };
    schema::common::PhotonGame yard, trap, large;
    yard.set_roomid("yard");
    trap.set_roomid("trap");
    large.set_roomid(std::string(200 * 1024, 'x'));
    own.SetPhotonGame(id, yard);
    EXPECT_THROW(strange.SetPhotonGame(id, trap), UnauthorizedException);
    EXPECT_THROW(strange.SetPhotonGame(id, std::nullopt), UnauthorizedException);
    EXPECT_THROW(own.SetPhotonGame(id, large), ConstraintViolationRpcException);
    EXPECT_EQ(room(), "yard");
    FriendsRemoteService stranger(&mallory.Connection());
    EXPECT_TRUE(stranger.GetPlayer(id).playerstatus().has_playingame());
    FriendsRemoteService(link).BlockFriend(
        PlayerRemoteService(&mallory.Connection()).GetCurrentPlayer().id());
    EXPECT_FALSE(stranger.GetPlayer(id).playerstatus().has_playingame());
    own.SetPhotonGame(id, std::nullopt);
    EXPECT_EQ(room(), "");
}

}  // namespace
}  // namespace game
