/*
 * Fills the rows of a list of chats. The scroll view hands each row its chat and then whether it
 * is selected, and the row sets its texts, colours and counter anew from the chat each time.
 */
#include "social/messages/chat_list.h"

#include "core/texts/date_time_formatter.h"
#include "core/texts/rich_text_filter.h"

namespace game {

REGISTER_CLASS(ChatRowView);
REGISTER_CLASS(ChatScrollView);

ChatEntry::ChatEntry(std::shared_ptr<OrvexChat> chat) : chat(std::move(chat)) {
    // The parameter hides the member of the same name and has been moved from, so only this->
    // reaches the stored chat.
    if (!this->chat) throw ArgumentNullException("chat");
}

void ChatRowView::SetChat(const ChatEntry& entry) {
    const OrvexChat& chat = *entry.Chat();
    const OrvexFriend& player = *chat.Friend;
    _nameText->SetText(player.Name);
    _avatarImage->SetPlayer(chat.Friend);
    // Any status other than StateOnline gets the offline colour.
    _avatarStatusImage->SetColour(player.OnlineStatus() == OnlineStatus::StateOnline ? _inGameColor
                                                                                     : _offlineColor);
    const int unread = chat.UnreadMsgsCount;
    // Tags in a message would otherwise change how the row looks.
    _lastMessageText->SetText(RichTextFilter::StripTags(chat.Message.Get()));
    _lastMessageText->SetColour(unread > 0 ? _newMessageColor : _oldMessageColor);
    // With 3 unread the counter shows 3, with none it is hidden and emptied, so no count stays
    // from before.
    _unreadMessageCount->GetObject().SetActive(unread > 0);
    _unreadMessageCount->SetText(unread > 0 ? std::to_string(unread) : "");
    _dateTimeText->SetText(DateTimeFormatter::FormatDate(chat.Timestamp));
}

void ChatRowView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_avatarImage));
    visit(FIELD(_avatarStatusImage));
    visit(FIELD(_lastMessageText));
    visit(FIELD(_oldMessageColor));
    visit(FIELD(_newMessageColor));
    visit(FIELD(_dateTimeText));
    visit(FIELD(_unreadMessageCount));
    visit(FIELD(_backgroundImage));
    visit(FIELD(_selectedColor));
    visit(FIELD(_unselectedColor));
    visit(FIELD(_inGameColor));
    visit(FIELD(_offlineColor));
}

void ChatScrollView::UpdateRow(RowData& row) {
    row.View->SetChat(*row.Model);
    row.View->SetSelected(row.Selected);
}

}  // namespace game
