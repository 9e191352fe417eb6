#pragma once

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <deque>
#include <map>
#include <random>
#include <thread>
#include <vector>

namespace game {

// Carries packets between clients and a hub, takes its time for each, and loses some, in both directions.
class LossyLine {
public:
    LossyLine(int hubPort, double loss, int milliseconds = 0)
        : hub(Place(hubPort)), loss(loss), delay(milliseconds), door(Open()) {
        thread = std::thread([this] { Carry(); });
    }
    ~LossyLine() {
        isEnding = true;
        thread.join();
        close(door);
        for (const auto& [port, end] : ends) close(end);
    }
    // Changes the loss from now on.
    void SetLoss(double part) { loss = part; }
    int Port() const {
        sockaddr_in place{};
        socklen_t size = sizeof place;
        getsockname(door, reinterpret_cast<sockaddr*>(&place), &size);
        return ntohs(place.sin_port);
    }

private:
    using Clock = std::chrono::steady_clock;
    struct Packet {
        Clock::time_point due;
        int from;
        sockaddr_in to;
        std::vector<char> bytes;
    };

    static sockaddr_in Place(int port) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(uint16_t(port));
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return place;
    }
    static int Open() {
        const int end = socket(AF_INET, SOCK_DGRAM, 0);
        const sockaddr_in place = Place(0);
        bind(end, reinterpret_cast<const sockaddr*>(&place), sizeof place);
        return end;
    }
    void Carry() {
        std::vector<pollfd> sources;
        while (!isEnding) {
            sources.assign(1, {door, POLLIN, 0});
            for (const auto& [port, end] : ends) sources.push_back({end, POLLIN, 0});
            poll(sources.data(), sources.size(), underWay.empty() ? 10 : 1);
            for (const auto& [port, end] : ends) Take(end, port);
            Take(door, 0);
            for (; !underWay.empty() && underWay.front().due <= Clock::now(); underWay.pop_front()) {
                const Packet& packet = underWay.front();
                sendto(packet.from, packet.bytes.data(), packet.bytes.size(), 0,
                       reinterpret_cast<const sockaddr*>(&packet.to), sizeof packet.to);
            }
        }
    }
    // What waits at an end; it goes to the client at that port, or from any client to the hub.
    void Take(int end, int port) {
        char bytes[2000];
        sockaddr_in from{};
        socklen_t size = sizeof from;
        ssize_t length;
        while ((length = recvfrom(end, bytes, sizeof bytes, MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&from),
                                  &size)) >= 0) {
            if (std::bernoulli_distribution(loss)(random)) continue;
            int other = door;
            if (port == 0) {
                int& own = ends.try_emplace(ntohs(from.sin_port), -1).first->second;
                if (own < 0) own = Open();
                other = own;
            }
            underWay.push_back(
                {Clock::now() + delay, other, port == 0 ? hub : Place(port), {bytes, bytes + length}});
        }
    }

    const sockaddr_in hub;
    std::atomic<double> loss;
    const std::chrono::milliseconds delay;
    const int door;
    std::mt19937 random{1};
    // The hub's sides of the line, by the port of the client.
    std::map<int, int> ends;
    std::deque<Packet> underWay;
    std::atomic<bool> isEnding{false};
    std::thread thread;
};

}  // namespace game
