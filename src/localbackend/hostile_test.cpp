#include <filesystem>
#include <fstream>
#include <random>
#include <regex>
#include <sstream>

#include "backend/rpc/rpc_error.h"
#include "backend/rpc/rpc_value.h"
#include "backend/rpc/tcp_socket.h"
#include "backend/services/player/orvex_player_service.h"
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
        const std::regex method("RpcMethod<[^{]*\\{this, \"(\\w+)\"\\}");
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

}  // namespace
}  // namespace game
