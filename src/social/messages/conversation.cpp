#include "social/messages/conversation.h"

#include "backend/services/player/orvex_player_service.h"
#include "core/texts/rich_text_filter.h"
#include "engine/text/format_text.h"
#include "social/friends/player_status_text.h"

namespace game {

REGISTER_CLASS(ChatMessageRowView);
REGISTER_CLASS(ChatMessagesScrollView);
REGISTER_CLASS(ChatMessagesToolbar);

void ChatMessageRowView::SetMessage(const OrvexUserMessage& message, const LocalTime& time,
                                    const std::string& day) {
    const std::shared_ptr<OrvexPlayer> sender =
        message.Sender ? message.Sender : OrvexPlayerService::Instance()->Player.Get();
    _avatarImage->SetPlayer(sender);
    _nameText->SetText(message.Sender ? sender->Name.Get() : LocalizedTexts::Common::You());
    _dateText->SetText(DateTimeFormatter::FormatTime(time));
    _messageText->SetText(RichTextFilter::StripTagsAndTruncate(message.Message));
    _dayMonthYearText->GetObject().SetActive(!day.empty());
    _dayMonthYearText->SetText(day);
}

void ChatMessageRowView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_nameText));
    visit(FIELD(_dateText));
    visit(FIELD(_messageText));
    visit(FIELD(_dayMonthYearText));
}

void ChatMessagesScrollView::UpdateRow(RowData& row) {
    const LocalTime time = DateTimeFormatter::FromUnixMilliseconds(row.Model->Timestamp);
    row.View->SetMessage(*row.Model, time,
                         BeginsDay(row.Index, time) ? DateTimeFormatter::FormatDay(time) : "");
}

bool ChatMessagesScrollView::BeginsDay(int index, const LocalTime& time) const {
    const size_t older = size_t(index) + 1;
    if (older >= Content().size()) return FullyLoaded();
    return !DateTimeFormatter::IsSameDay(
        time, DateTimeFormatter::FromUnixMilliseconds(Content()[older]->Timestamp));
}

void ChatMessagesScrollView::ResetStateViews() {
    PagingScrollView::ResetStateViews();
    _blockedMessage->SetActive(false);
}

void ChatMessagesScrollView::VisitFields(FieldVisitor& visit) {
    PagingScrollView::VisitFields(visit);
    visit(FIELD(_blockedMessage));
}

void ChatMessagesToolbar::Show(const OrvexChat& chat) {
    View::Show();
    if (nameFormat.empty()) nameFormat = _nameAndStateTemplate->GetText();
    player = chat.Friend;
    _avatarImage->SetPlayer(player);
    const std::string status = PlayerStatusText::GetStatusText(*player);
    const bool isOnline = player->OnlineStatus() == OnlineStatus::StateOnline;
    _nameAndStateTemplate->SetText(FormatText(nameFormat, RichTextFilter::StripTags(player->Name.Get()),
                                              isOnline ? status : "", isOnline ? "" : status));
    _uidText->SetText("ID " + player->Uid);
}

void ChatMessagesToolbar::Hide() {
    View::Hide();
    player = nullptr;
    _friendActionPopupMenu->Hide();
}

void ChatMessagesToolbar::OnPointerClick(const PointerEvent& event) {
    _friendActionPopupMenu->Show(player, event.position);
}

void ChatMessagesToolbar::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_nameAndStateTemplate));
    visit(FIELD(_uidText));
    visit(FIELD(_friendActionPopupMenu));
}

namespace Social {

REGISTER_CLASS(LobbyInvitePanel);
REGISTER_CLASS(ChatMessagesView);

void ChatMessagesView::OnCreate() {
    _textField->EditEnded.Add(this, &ChatMessagesView::OnInputEndEdit);
}

void ChatMessagesView::OnInputEndEdit(const std::string& text) {
    const std::string typed = RichTextFilter::StripTagsAndTruncate(text);
    _textField->SetText("");
    if (!typed.empty()) SendMessageHandler(typed);
}

bool ChatMessagesView::GiveBack(const std::string& text) {
    if (_textField->IsEditing() || !_textField->GetText().empty()) return false;
    _textField->SetText(text);
    return true;
}

std::string ChatMessagesView::TakeText() {
    std::string text = _textField->GetText();
    _textField->SetText("");
    return text;
}

void ChatMessagesView::Show(const ChatEntryRef& entry) {
    if (!entry) throw ArgumentNullException("chat");
    View::Show();
    const bool isOther = !shown || *shown != *entry;
    shown = entry;
    if (isOther) Reload();
    _toolbar->Show(*entry->Chat());
    _lobbyInvitePanel->Hide();
}

void ChatMessagesView::Hide() {
    View::Hide();
    _messagesScrollView->SetContent({});
    shown = nullptr;
    _toolbar->Hide();
}

void ChatMessagesView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_lobbyInvitePanel));
    visit(FIELD(_toolbar));
    visit(FIELD(_messagesScrollView));
    visit(FIELD(_textField));
}

}  // namespace Social
}  // namespace game
