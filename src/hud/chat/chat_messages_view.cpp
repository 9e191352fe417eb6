#include "hud/chat/chat_messages_view.h"

#include "engine/widgets/input_field.h"
#include "matchdata/chat_manager.h"
#include "matchdata/player_properties_extensions.h"

namespace game {

REGISTER_CLASS(ChatMessagesView);

void ChatMessagesView::OnCreate() {
    _field->EditEnded.Add([this](const std::string& text) { ChatLines::Send(*_field, text, TargetAll); });
}

void ChatMessagesView::Show() {
    if (IsVisible()) return;
    View::Show();
    if (!ChatManager::IsInitialized()) return;
    _contentText->SetText(Lines().GetHistory(TargetAll));
    ChatManager::Instance()->MessageReceived.Add(this, &ChatMessagesView::OnMessageReceived);
}

void ChatMessagesView::Hide() {
    if (!IsVisible()) return;
    if (ChatManager::IsInitialized())
        ChatManager::Instance()->MessageReceived.Remove(this, &ChatMessagesView::OnMessageReceived);
    View::Hide();
}

void ChatMessagesView::Append(const std::string& line) {
    _contentText->SetText(ChatLines::Append(_contentText->GetText(), line));
}

void ChatMessagesView::AddErrorMessage(const std::string& message) {
    Append(ChatLines::GetColoured(message, _errorColor) + "\r\n");
}

void ChatMessagesView::OnMessageReceived(const RoomPlayer& sender, const std::string& text, bool toAll) {
    if (toAll != TargetAll) return;
    Append(Lines().GetLine(sender.Nickname(), PlayerPropertiesExtensions::GetTeam(sender), text, toAll));
}

void ChatMessagesView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_contentText));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_textColor));
    visit(FIELD(_errorColor));
    visit(FIELD(_field));
}

}  // namespace game
