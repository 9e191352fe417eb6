#include "matchdata/chat_manager.h"

#include "core/rooms/photon_network_extension.h"
#include "engine/text/utf.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"

namespace game {

void ChatManager::OnAdded() {
    PhotonNetworkExtension::Listeners->Add(this);
}

void ChatManager::OnRemoved() {
    ScenePhotonBehavior::OnRemoved();
    PhotonNetworkExtension::Listeners->Remove(this);
}

void ChatManager::SendToAll(const std::string& text) {
    CallAll(&ChatManager::SendToAllViaServer, text);
}

void ChatManager::SendToTeam(const std::string& text) {
    CallAll(&ChatManager::SendToTeamViaServer, text);
}

const RoomCalls& ChatManager::Calls() const {
    static const RoomCalls calls{
        {"SendToAllViaServer", &ChatManager::SendToAllViaServer, RoomSender::Anybody},
        {"SendToTeamViaServer", &ChatManager::SendToTeamViaServer, RoomSender::Anybody},
    };
    return calls;
}

void ChatManager::SendToAllViaServer(const std::string& text, const RoomMessageInfo& info) {
    if (info.sender && typed.Count(info)) Receive(info.sender, text, true);
}

void ChatManager::SendToTeamViaServer(const std::string& text, const RoomMessageInfo& info) {
    using Get = PlayerPropertiesExtensions;
    if (info.sender && typed.Count(info) &&
        Get::GetTeam(info.sender) == Get::GetTeam(RoomClient::Current().LocalPlayer()))
        Receive(info.sender, text, false);
}

void ChatManager::Receive(const RoomPlayer& sender, const std::string& sent, bool toAll) {
    const bool isOver =
        RoomPropertiesExtensions::GetGameState(*RoomClient::Current().CurrentRoom()) >= GameStateId::Winners;
    if (!isOver && PlayerProperties::IsDead(sender) &&
        !PlayerProperties::IsDead(RoomClient::Current().LocalPlayer()))
        return;
    if (IsPlayerMuted(sender)) return;
    const std::string text = CutLine(sent, MaxLength);
    std::deque<ChatRecord>& messages = toAll ? allMessages : teammatesMessages;
    messages.push_back({sender.Nickname(), PlayerPropertiesExtensions::GetTeam(sender), text});
    if (int(messages.size()) > MaxMessages) messages.pop_front();
    MessageReceived(sender, text, toAll);
}

void ChatManager::MutePlayer(const RoomPlayer& player) {
    mutedUserIds.insert(player.UserId());
    PlayerMuteStateChanged(player, true);
}

void ChatManager::UnmutePlayer(const RoomPlayer& player) {
    mutedUserIds.erase(player.UserId());
    PlayerMuteStateChanged(player, false);
}

void ChatManager::OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) {
    if (player.IsLocal() && changes.Has("team")) teammatesMessages.clear();
}

}  // namespace game
