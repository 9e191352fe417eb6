#include "localbackend/frame_server.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include "localbackend/limits.h"

namespace game {
namespace {

// A client that sends what it likes, from 127.0.0.1 or another address of this computer.
class Caller {
public:
    explicit Caller(int port, uint32_t host = 1) : socket(::socket(AF_INET, SOCK_STREAM, 0)) {
        const sockaddr_in from = Address(host, 0), to = Address(1, port);
        bind(socket.Get(), reinterpret_cast<const sockaddr*>(&from), sizeof(from));
        connect(socket.Get(), reinterpret_cast<const sockaddr*>(&to), sizeof(to));
    }

    // So many frames of one character at once.
    void Send(char body, int count) {
        std::string frames;
        for (int i = 0; i < count; ++i) frames += {0, 0, 0, 1, body};
        send(socket.Get(), frames.data(), frames.size(), MSG_NOSIGNAL);
    }
    // The server has ended the connection.
    bool IsCutOff() {
        char byte;
        return recv(socket.Get(), &byte, 1, 0) <= 0;
    }

private:
    static sockaddr_in Address(uint32_t host, int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(port));
        address.sin_addr.s_addr = htonl(127 << 24 | host);
        return address;
    }
    Descriptor socket;
};

class FrameServerTest : public testing::Test, public FrameServer::Listener {
protected:
    void OnFrame(FrameServer::ConnectionId from, std::string_view body) override {
        said += body;
        if (onFrame) onFrame(from);
    }
    void OnClosed(FrameServer::ConnectionId) override { ++closed; }
    void Run() { server.Run(*this, isEnding); }

    FrameServer server{"127.0.0.1", 0};
    std::atomic<bool> isEnding{false};
    std::string said;
    std::function<void(FrameServer::ConnectionId)> onFrame;
    int closed = 0;
};

TEST_F(FrameServerTest, ClientsTakeTurnsHoweverMuchOneAsks) {
    Caller greedy(server.Port()), modest(server.Port());
    greedy.Send('g', 100);
    onFrame = [&](FrameServer::ConnectionId) {
        if (said == "g") modest.Send('m', 2);
        if (said.size() == 102) isEnding = true;
    };
    Run();
    EXPECT_LT(said.rfind('m'), 6u) << said;
}

TEST_F(FrameServerTest, ManyClientsFromOneAddressKeepNobodyElsewhereWaiting) {
    std::vector<std::unique_ptr<Caller>> greedy;
    for (int i = 0; i < 20; ++i)
        greedy.emplace_back(std::make_unique<Caller>(server.Port(), 2))->Send('g', 10);
    Caller modest(server.Port(), 1), neighbour(server.Port(), 2);
    onFrame = [&](FrameServer::ConnectionId) {
        if (said == "g") {
            modest.Send('m', 5);
            neighbour.Send('n', 1);
        }
        if (said.size() == 206) isEnding = true;
    };
    Run();
    EXPECT_LT(said.rfind('m'), 12u) << said;
    // Who is at the same address waits for one request of each of them.
    EXPECT_LT(said.find('n'), 30u) << said;
}

// All of them are from here.
constexpr size_t placesOfAddress = maxConnections / 2;

TEST_F(FrameServerTest, WhenItIsFullTheOldestStrangerGivesWay) {
    std::vector<std::unique_ptr<Caller>> callers;
    const auto call = [&] { callers.push_back(std::make_unique<Caller>(server.Port())); };
    // The first one is known; then strangers come, one more than there are places.
    call();
    callers[0]->Send('.', 1);
    onFrame = [&](FrameServer::ConnectionId from) {
        if (callers.size() == 1) server.SetKnown(from);
        if (callers.size() > placesOfAddress) isEnding = true;
        // The system keeps some dozens until they are taken.
        for (int i = 0; i < 25 && callers.size() <= placesOfAddress; ++i) call();
        callers.back()->Send('.', 1);
    };
    Run();
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(callers[1]->IsCutOff());
}

TEST_F(FrameServerTest, OneAddressLeavesPlacesForOthers) {
    std::vector<std::unique_ptr<Caller>> callers;
    const auto call = [&] {
        callers.push_back(std::make_unique<Caller>(server.Port()));
        callers.back()->Send('.', 1);
    };
    call();
    onFrame = [&](FrameServer::ConnectionId from) {
        server.SetKnown(from);
        isEnding = callers.size() > placesOfAddress;
        if (isEnding) return;
        call();
        if (callers.size() > placesOfAddress) callers[0]->Send('!', 1);
    };
    Run();
    EXPECT_EQ(said, std::string(placesOfAddress, '.') + "!") << "the last one isn't heard";
}

TEST_F(FrameServerTest, TwoAddressesWithAllPlacesMakeOneForAThird) {
    std::vector<std::unique_ptr<Caller>> callers;
    const auto call = [&] {
        const size_t host = 1 + callers.size() / placesOfAddress;
        callers.push_back(std::make_unique<Caller>(server.Port(), host));
        callers.back()->Send('.', 1);
    };
    call();
    onFrame = [&](FrameServer::ConnectionId from) {
        server.SetKnown(from);
        isEnding = callers.size() > maxConnections;
        if (isEnding) return;
        call();
        if (callers.size() > maxConnections) callers[1]->Send('!', 1);
    };
    Run();
    EXPECT_EQ(said, std::string(maxConnections, '.') + "!.") << "the last one isn't heard";
}

TEST_F(FrameServerTest, WhoReadsNothingWithManyConnectionsHasNobodyElseCutOff) {
    Caller ann(server.Port(), 1), eve1(server.Port(), 2), eve2(server.Port(), 2), eve3(server.Port(), 2);
    for (Caller* each : {&ann, &eve1, &eve2, &eve3}) each->Send('.', 1);
    std::vector<FrameServer::ConnectionId> all;
    onFrame = [&](FrameServer::ConnectionId from) {
        // Strangers are cut off after some seconds, which pass on a busy computer.
        server.SetKnown(from);
        all.push_back(from);
        isEnding = all.size() == 4;
        if (!isEnding) return;
        for (const auto to : all) server.Send(to, std::string(maxOutputBytes / (to == all[0] ? 3 : 4), 'x'));
    };
    Run();
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(ann.IsCutOff());
}

}  // namespace
}  // namespace game
