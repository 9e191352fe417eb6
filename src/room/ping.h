#pragma once

#include <atomic>
#include <memory>
#include <string>

namespace game {

// Measures in the background how long a hub's answer takes. Copies share it; with the last one the
// measurement ends.
//
//     Ping ping("fra.example.com");
//     ...
//     if (ping.IsDone() && ping.Time() >= 0) Show(ping.Time());
class Ping {
public:
    explicit Ping(const std::string& address, int port = 5055);

    bool IsDone() const { return *time != underWay; }
    // Milliseconds; negative when there was no answer within a few seconds.
    int Time() const { return *time; }

private:
    static constexpr int underWay = -2;
    std::shared_ptr<std::atomic<int>> time = std::make_shared<std::atomic<int>>(underWay);
};

}  // namespace game
