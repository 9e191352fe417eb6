#include "menu/sidebar.h"

#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(SidebarMessagesButton);
REGISTER_CLASS(Sidebar);

void SidebarMessagesButton::SetNotificationCount(int count) {
    _button->SetActive(count <= 0);
    _buttonWithNotification->SetActive(count > 0);
    if (count > 0) _notificationCountText->SetText(std::to_string(count));
}

Ref<Button> SidebarMessagesButton::GetButton() const {
    return GetRequiredComponent<Button>(*this);
}

void SidebarMessagesButton::VisitFields(FieldVisitor& visit) {
    TabButton::VisitFields(visit);
    visit(FIELD(_button));
    visit(FIELD(_buttonWithNotification));
    visit(FIELD(_notificationCountText));
}

void Sidebar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_playButton));
    visit(FIELD(_profileButton));
    visit(FIELD(_inventoryButton));
    visit(FIELD(_clanButton));
    visit(FIELD(_friendsButton));
    visit(FIELD(_settingsButton));
    visit(FIELD(_messagesButton));
}

}  // namespace game
