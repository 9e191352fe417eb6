#pragma once

#include "backend/services/messages/orvex_messages_service.h"
#include "core/texts/date_time_formatter.h"
#include "engine/widgets/input_field.h"
#include "social/actions/friend_action_popup_menu.h"
#include "social/messages/chat_list.h"
#include "ui/lists/paging_scroll_view.h"

namespace game {

using MessageRef = std::shared_ptr<OrvexUserMessage>;

// A message: what somebody wrote, and when; the oldest of a day has that day above it.
class ChatMessageRowView : public View {
public:
    // Shows a message. An empty day isn't shown.
    void SetMessage(const OrvexUserMessage& message, const LocalTime& time, const std::string& day);
    void Clear() { _messageText->SetText(""); }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<AvatarImage> _avatarImage;
    Ref<Text> _nameText;
    Ref<Text> _dateText;
    Ref<Text> _messageText;
    Ref<Text> _dayMonthYearText;
};

// The messages of a chat. Number 0 is the newest one.
class ChatMessagesScrollView : public PagingScrollView<ChatMessageRowView, MessageRef> {
public:
    // Shows that the player is blocked, until another chat is shown.
    void ShowBlockedMessage() { _blockedMessage->SetActive(true); }

    void VisitFields(FieldVisitor& visit) override;

protected:
    void UpdateRow(RowData& row) override;
    void ClearRow(RowData& row) override { row.View->Clear(); }
    void OnRowSelected(RowData&, const PointerEvent*) override {}
    void OnRowUnselected(RowData&) override {}
    void ResetStateViews() override;

private:
    // Whether a message is the oldest one of its day. Not yet known of the oldest one that is loaded.
    bool BeginsDay(int index, const LocalTime& time) const;

    Ref<Object> _blockedMessage;
};

// The toolbar of a chat: the player with whom it is. A tap opens what can be done with them.
class ChatMessagesToolbar : public View, public PointerClickHandler {
public:
    using View::Show;
    void Show(const OrvexChat& chat);
    void Hide() override;
    const Ref<game::FriendActionPopupMenu>& FriendActionPopupMenu() const { return _friendActionPopupMenu; }

    void OnPointerClick(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<AvatarImage> _avatarImage;
    // Texts with places for the name, for what they are doing while they are online, and otherwise.
    Ref<Text> _nameAndStateTemplate;
    Ref<Text> _uidText;
    Ref<game::FriendActionPopupMenu> _friendActionPopupMenu;

    std::string nameFormat;
    std::shared_ptr<OrvexFriend> player;
};

// An invitation to the lobby above a chat. Every chat hides it today: invitations have notices of their own.
class LobbyInvitePanel : public View {};

namespace Social {

// A chat: with whom, what was said, and where the player writes.
class ChatMessagesView : public View {
public:
    // Called with what the player has written, without marks and with no more than 1000 characters.
    Action<const std::string&> SendMessageHandler;

    virtual void Init(const Ref<IPagedDataSource<MessageRef>>& source, int pageSize) {
        _messagesScrollView->Init(source, pageSize);
    }
    void SetActionListener(const Ref<FriendActionListener>& listener) {
        _toolbar->FriendActionPopupMenu()->SetListener(listener);
    }
    using View::Show;
    // Shows a chat. Loads the messages, unless they are there already. ArgumentNullException "chat".
    void Show(const ChatEntryRef& entry);
    void Hide() override;
    virtual void Reload() { _messagesScrollView->Reload(); }

    const Ref<ChatMessagesScrollView>& Messages() const { return _messagesScrollView; }
    // Gives the player back what couldn't be sent. False when they are writing something else.
    bool GiveBack(const std::string& text);
    // Empties the field in which the player writes, and gives what stood there.
    std::string TakeText();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnInputEndEdit(const std::string& text);

    Ref<LobbyInvitePanel> _lobbyInvitePanel;
    Ref<ChatMessagesToolbar> _toolbar;
    Ref<ChatMessagesScrollView> _messagesScrollView;
    Ref<InputField> _textField;

    ChatEntryRef shown;
};

}  // namespace Social
}  // namespace game
