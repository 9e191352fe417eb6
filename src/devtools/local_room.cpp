/*
 * Plays several clients against one hub within the process. Enter and AddOther both point the
 * current client at the shared network under its own name. Enter also hooks Step into that
 * client's loop, and this alone drives the network and the frames of the others.
 */
#include "devtools/local_room.h"

#include <cmath>

#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"
#include "room/room_client.h"

namespace game {

static constexpr const char* address = "local:hub";

LocalRoom& LocalRoom::Get() {
    static LocalRoom room;
    return room;
}

void LocalRoom::Connect(const std::string& name) {
    RoomClient::Current().SetLocalNetwork(&network, name);
    RoomClient::Current().SetSettings(address, RoomClient::defaultPort, "");
    // For those who search.
    Options::Set("room-server", address);
}

void LocalRoom::Enter(const std::string& name) {
    Connect(name);
    Loop::Add(FramePhase::Input, [this] { Step(Time::UnscaledDelta()); });
}

void LocalRoom::AddOther(const std::function<void(const std::string& name)>& begin) {
    // The new client is current only until this method returns; then the caller's is again.
    Client::Scope scope(*others.emplace_back(std::make_unique<Client>()));
    const std::string name = "other" + std::to_string(others.size());
    Connect(name);
    RoomClient::Current().RunInLoop();
    begin(name);
}

void LocalRoom::Step(float seconds) {
    // Advance takes whole milliseconds, so the fraction is carried: with frames of 16.7 the first
    // passes 16 and keeps 0.7, the next passes 17 and keeps 0.4.
    behind += seconds * 1000;
    network.Advance(uint32_t(behind));
    behind -= std::floor(behind);
    for (const std::unique_ptr<Client>& other : others) {
        Client::Scope scope(*other);
        Loop::Step(seconds);
    }
}

SpawnPoint ReadPlace(const std::string& text) {
    std::vector<float> numbers;
    for (const std::string& part : SplitText(text, ','))
        numbers.push_back(ParseFloatInvariant(part).value_or(NAN));
    // The count is tested first, which keeps the indexing in range; one NAN makes the whole sum
    // NAN.
    if (numbers.size() != 4 || std::isnan(numbers[0] + numbers[1] + numbers[2] + numbers[3]))
        throw ArgumentException("There is no place " + text);
    return {{numbers[0], numbers[1], numbers[2]}, Quaternion::Euler({0, numbers[3], 0})};
}

}  // namespace game
