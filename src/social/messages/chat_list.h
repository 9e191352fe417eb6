#pragma once

#include "backend/services/messages/orvex_chat.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/avatar_image.h"
#include "ui/lists/scroll_view.h"

namespace game {

// A chat in the list of the messages screen. The back end's service may make another object of the same chat:
// entries are equal when their chats are with the same player or group.
class ChatEntry {
public:
    // ArgumentNullException "chat".
    explicit ChatEntry(std::shared_ptr<OrvexChat> chat);

    const std::shared_ptr<OrvexChat>& Chat() const { return chat; }
    const std::string& Id() const { return chat->Id(); }
    bool operator==(const ChatEntry& other) const { return Id() == other.Id(); }
    // Equal entries have the same one; it is 0 without an id.
    int GetHashCode() const { return Id().empty() ? 0 : int(std::hash<std::string>()(Id())); }

private:
    std::shared_ptr<OrvexChat> chat;
};
using ChatEntryRef = std::shared_ptr<const ChatEntry>;

// A row of the list: with whom the chat is, what was said last and when, and how much is unread.
class ChatRowView : public View {
public:
    virtual void SetChat(const ChatEntry& entry);
    void SetSelected(bool selected) {
        _backgroundImage->SetColour(selected ? _selectedColor : _unselectedColor);
    }

    void OnCreate() override { SetSelected(false); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _nameText;
    Ref<AvatarImage> _avatarImage;
    Ref<Image> _avatarStatusImage;
    Ref<Text> _lastMessageText;
    Colour _oldMessageColor = Colour::White;
    Colour _newMessageColor = Colour::White;
    Ref<Text> _dateTimeText;
    Ref<Text> _unreadMessageCount;
    Ref<Image> _backgroundImage;
    Colour _selectedColor = Colour::White;
    Colour _unselectedColor = Colour::White;
    Colour _inGameColor = Colour::White;
    Colour _offlineColor = Colour::White;
};

class ChatScrollView : public ScrollView<ChatRowView, ChatEntryRef> {
protected:
    void UpdateRow(RowData& row) override;
    void OnRowSelected(RowData& row, const PointerEvent*) override { row.View->SetSelected(true); }
    void OnRowUnselected(RowData& row) override { row.View->SetSelected(false); }
};

}  // namespace game
