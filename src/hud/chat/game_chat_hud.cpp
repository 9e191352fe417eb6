#include "hud/chat/game_chat_hud.h"

#include "engine/assets/device_info.h"
#include "engine/widgets/input_field.h"
#include "hud/chat/chat_player_view.h"
#include "hud/pause/player_action_popup_menu.h"
#include "matchdata/chat_manager.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/voice/voice_manager.h"
#include "room/room_client.h"
#include "ui/close_button.h"
#include "ui/sound/sound_manager.h"
#include "ui/tabs/tab_button.h"

namespace game {

REGISTER_CLASS(GameChatHud);

void GameChatHud::Init() {
    Hud::Init();
    _allButton->GetButton()->Clicked.Add([this] { SelectTab(true); });
    _teammatesButton->GetButton()->Clicked.Add([this] { SelectTab(false); });
    _closeButton->CloseHandler = {this, &GameChatHud::Close};
    _closeZone->CloseHandler = {this, &GameChatHud::Close};
    _contentText->SetText("");
    _field->ValueChanged.Add([](const std::string&) { SoundManager::Instance()->PlayInputKey(); });
    _field->EditEnded.Add([this](const std::string& text) { ChatLines::Send(*_field, text, allSelected); });
    // The field was ready from the start, so that it's the chat that the player wants to leave.
    _field->Cancelled.Add([this] { Close(); });
    InitPlayers();
}

void GameChatHud::InitPlayers() {
    playerRows = std::make_unique<ViewPool<ChatPlayerView>>(_playerView, MaxPlayers);
    for (const Ref<ChatPlayerView>& row : playerRows->GetItems(MaxPlayers)) {
        row->ClickHandler = [this, point = row->PopupPoint()](const RoomPlayer& player) {
            const Vector3 place = point->Position();
            _popupMenu->Show(player, {place.x, place.y}, false);
        };
    }
    playerRows->HideAll();
}

void GameChatHud::SelectTab(bool all) {
    allSelected = all;
    Refresh();
}

void GameChatHud::Refresh() {
    if (!IsOpen() || !ChatManager::IsInitialized()) return;
    _allButton->SetSelected(allSelected);
    _teammatesButton->SetSelected(!allSelected);
    _contentText->SetText(Lines().GetHistory(allSelected));

    playerRows->Reset();
    rowsByPlayer.clear();
    using Get = PlayerPropertiesExtensions;
    const RoomClient& client = RoomClient::Current();
    if (allSelected) {
        AddRows(Get::GetByTeam(client.Players(), Team::Ct, true));
        AddRows(Get::GetByTeam(client.Players(), Team::Tr, true));
    } else {
        AddRows(Get::GetByTeam(client.Players(), Get::GetTeam(client.LocalPlayer()), true));
    }
    playerRows->HideUnused();
}

void GameChatHud::AddRows(const std::vector<RoomPlayer>& players) {
    for (const RoomPlayer& player : players) {
        if (!playerRows->HasFree()) return;
        const Ref<ChatPlayerView> row = playerRows->Get();
        row->Show(player);
        rowsByPlayer[player] = row;
    }
}

void GameChatHud::OnOpen() {
    Hud::OnOpen();
    if (!ChatManager::IsInitialized()) return;
    Refresh();
    // Who has keys types at once; on a phone a tap brings its keyboard.
    if (!DeviceInfo::Current().isMobile) _field->StartEditing();
    ChatManager& chat = *ChatManager::Instance();
    chat.MessageReceived.Add(this, &GameChatHud::OnMessageReceived);
    chat.PlayerMuteStateChanged.Add(this, &GameChatHud::OnPlayerMuteStateChanged);
    VoiceManager::Instance()->PlayerStartedSpeaking.Add(this, &GameChatHud::RefreshRow);
    VoiceManager::Instance()->PlayerStoppedSpeaking.Add(this, &GameChatHud::RefreshRow);
}

void GameChatHud::OnClose() {
    Hud::OnClose();
    if (ChatManager::IsInitialized()) {
        ChatManager& chat = *ChatManager::Instance();
        chat.MessageReceived.Remove(this, &GameChatHud::OnMessageReceived);
        chat.PlayerMuteStateChanged.Remove(this, &GameChatHud::OnPlayerMuteStateChanged);
        VoiceManager::Instance()->PlayerStartedSpeaking.Remove(this, &GameChatHud::RefreshRow);
        VoiceManager::Instance()->PlayerStoppedSpeaking.Remove(this, &GameChatHud::RefreshRow);
    }
    playerRows->HideAll();
    _contentText->SetText("");
}

void GameChatHud::OnMessageReceived(const RoomPlayer& sender, const std::string& text, bool toAll) {
    if (toAll != allSelected) return;
    const Team team = PlayerPropertiesExtensions::GetTeam(sender);
    const std::string line = Lines().GetLine(sender.Nickname(), team, text, toAll);
    _contentText->SetText(ChatLines::Append(_contentText->GetText(), line));
}

void GameChatHud::RefreshRow(const RoomPlayer& player) {
    const auto row = rowsByPlayer.find(player);
    if (row != rowsByPlayer.end()) row->second->Show(player);
}

void GameChatHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_allButton));
    visit(FIELD(_teammatesButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_closeZone));
    visit(FIELD(_contentText));
    visit(FIELD(_playerView));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_textColor));
    visit(FIELD(_field));
    visit(FIELD(_popupMenu));
}

}  // namespace game
