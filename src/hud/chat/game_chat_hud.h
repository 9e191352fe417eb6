#pragma once

#include <map>
#include <memory>

#include "engine/maths/colour.h"
#include "hud/chat/chat_lines.h"
#include "room/room_player.h"
#include "ui/hud.h"
#include "ui/lists/view_pool.h"

namespace game {

class ChatPlayerView;
class CloseButton;
class InputField;
class PlayerActionPopupMenu;
class SimpleTabButton;
class Text;

// The chat of a running match: what was said to everybody, or to the team, and with whom.
class GameChatHud : public Hud<GameChatHud> {
public:
    // The most players that are listed.
    static constexpr int MaxPlayers = 9;

    void Init() override;
    // Called when players have come, gone, or changed sides. Does nothing while the chat is closed.
    void Refresh();

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void InitPlayers();
    void SelectTab(bool all);
    void AddRows(const std::vector<RoomPlayer>& players);
    ChatLines Lines() const { return {_ctColor, _trColor, _textColor}; }
    void OnMessageReceived(const RoomPlayer& sender, const std::string& text, bool toAll);
    void OnPlayerMuteStateChanged(const RoomPlayer& player, bool muted) { RefreshRow(player); }
    void RefreshRow(const RoomPlayer& player);

    Ref<SimpleTabButton> _allButton;
    Ref<SimpleTabButton> _teammatesButton;
    Ref<CloseButton> _closeButton;
    // Closes the chat by a tap beside it.
    Ref<CloseButton> _closeZone;
    Ref<Text> _contentText;
    Ref<ChatPlayerView> _playerView;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    Colour _textColor = Colour::White;
    Ref<InputField> _field;
    Ref<PlayerActionPopupMenu> _popupMenu;

    bool allSelected = true;
    std::unique_ptr<ViewPool<ChatPlayerView>> playerRows;
    std::map<RoomPlayer, Ref<ChatPlayerView>> rowsByPlayer;
};

}  // namespace game
