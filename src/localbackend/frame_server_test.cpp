#include "localbackend/frame_server.h"

#include <gtest/gtest.h>

#include "localbackend/limits.h"

namespace game {
namespace {

// A client that sends what it likes.
class Caller {
public:
    explicit Caller(int port) : socket(TcpSocket::Connect("127.0.0.1", port, Soon(), WakeUp())) {}

    // So many frames of one character at once.
    void Send(char body, int count) {
        std::string frames;
        for (int i = 0; i < count; ++i) frames += {0, 0, 0, 1, body};
        socket.Send(frames.data(), frames.size());
    }
    // The server has ended the connection.
    bool IsCutOff() {
        char byte;
        try {
            return socket.Receive(&byte, 1) == 0;
        } catch (const SocketException&) {
            return true;
        }
    }

private:
    static TcpSocket::Deadline Soon() { return std::chrono::steady_clock::now() + std::chrono::seconds(10); }
    TcpSocket socket;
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

}  // namespace
}  // namespace game
