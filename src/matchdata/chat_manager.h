#pragma once

#include <deque>
#include <set>
#include <string>

#include "core/rooms/call_bound.h"
#include "core/rooms/scene_photon_behavior.h"
#include "core/world/team.h"
#include "engine/base/event.h"
#include "room/room_calls.h"

namespace game {

// A chat message as it was when it arrived. Nobody has taken marks out of its texts.
struct ChatRecord {
    std::string senderName;
    Team team;
    std::string text;
};

// The chat of a match: what its players write to each other. Every message goes to every client, which
// decides by itself whether its player may read it: the living don't hear the dead until the match is over,
// teams keep to themselves, and the player can mute others for this match.
class ChatManager : public ScenePhotonBehavior<ChatManager>, public RoomCallTarget {
public:
    // How many messages each of the two histories keeps.
    static constexpr int MaxMessages = 30;
    // What is received of a message: as much as fits into the fields in which players write.
    static constexpr int MaxLength = 120;

    // Sends a message, which comes back to the sender like to everybody else.
    void SendToAll(const std::string& text);
    void SendToTeam(const std::string& text);

    // Called with the sender, the text, and whether it was for everybody.
    using MessageReceivedHandler = Action<const RoomPlayer&, const std::string&, bool>;
    Event<const RoomPlayer&, const std::string&, bool> MessageReceived;
    // The messages that were received, the oldest first. The team's are forgotten when the player changes
    // sides.
    const std::deque<ChatRecord>& AllMessages() const { return allMessages; }
    const std::deque<ChatRecord>& TeammatesMessages() const { return teammatesMessages; }

    // Mutes a player by their user id. Whoever leaves the room is forgotten.
    void MutePlayer(const RoomPlayer& player);
    void UnmutePlayer(const RoomPlayer& player);
    bool IsPlayerMuted(const RoomPlayer& player) const { return mutedUserIds.contains(player.UserId()); }
    // Raised by each of these calls, also when nothing has changed.
    Event<const RoomPlayer&, bool> PlayerMuteStateChanged;

    const RoomCalls& Calls() const override;
    void OnPlayerLeft(const RoomPlayer& player) override { mutedUserIds.erase(player.UserId()); }
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) override;
    void OnAdded() override;
    void OnRemoved() override;

private:
    void SendToAllViaServer(const std::string& text, const RoomMessageInfo& info);
    void SendToTeamViaServer(const std::string& text, const RoomMessageInfo& info);
    void Receive(const RoomPlayer& sender, const std::string& sent, bool toAll);

    // Nobody types faster. More would push what others write, and who killed whom, out of sight.
    CallBound typed{20};
    std::set<std::string> mutedUserIds;
    std::deque<ChatRecord> allMessages;
    std::deque<ChatRecord> teammatesMessages;
};

}  // namespace game
