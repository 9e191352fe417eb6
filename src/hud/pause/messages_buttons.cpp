#include "hud/pause/messages_buttons.h"

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(MessagesPauseButton);
REGISTER_CLASS(MessagesButton);

static void ShowCount(int count, const Text& text, const Image& picture, const Image& otherwise) {
    text.GetObject().SetActive(count > 0);
    picture.GetObject().SetActive(count > 0);
    otherwise.GetObject().SetActive(count <= 0);
}

void MessagesPauseButton::SetMessageCount(int count) {
    _messagesCountText->SetText(std::to_string(count));
    ShowCount(count, *_messagesCountText, *_messagesImage, *_pauseImage);
}

void MessagesPauseButton::OnCreate() {
    SetMessageCount(0);
}

void MessagesPauseButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_messagesCountText));
    visit(FIELD(_messagesImage));
    visit(FIELD(_pauseImage));
}

void MessagesButton::SetMessageCount(int count) {
    _messagesCountText->SetText(std::to_string(count));
    ShowCount(count, *_messagesCountText, *_messagesImage, *_defaultImage);
}

void MessagesButton::OnCreate() {
    SetMessageCount(0);
    Hide();
}

void MessagesButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_messagesCountText));
    visit(FIELD(_messagesImage));
    visit(FIELD(_defaultImage));
}

}  // namespace game
