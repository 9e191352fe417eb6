#include "play/sidebar_button.h"

#include "core/world/component_extensions.h"
#include "play/play_button.h"
#include "play/play_screen.h"

namespace game {

REGISTER_CLASS(PlayState);
REGISTER_CLASS(SidebarButton);

void PlayState::Show() {
    View::Show();
    _animator->SetTrigger("play");
}

void PlayState::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_animator));
}

void SidebarButton::SetSelected(bool selected) {
    _glowImage->SetColour(selected ? _selectedColor : _backgroundColor);
}

void SidebarButton::SetNotificationCount(int count) {
    if (!_notificationText) return;
    _notificationText->GetObject().SetActive(count > 0);
    _notificationText->SetText(std::to_string(count));
}

Ref<Button> SidebarButton::GetButton() const {
    return GetRequiredComponent<Button>(*this);
}

void SidebarButton::SetTabController(const Ref<ITabController>& controller) {
    TabButton::SetTabController(controller);
    const auto* screen = dynamic_cast<const IPlayScreen*>(controller.OrNull());
    if (!screen) return;
    _inPlayIndicator->Hide();
    screen->GetPlayButton()->PlayStateChanged = Action<bool>(this, &SidebarButton::ShowSearch);
}

void SidebarButton::VisitFields(FieldVisitor& visit) {
    TabButton::VisitFields(visit);
    visit(FIELD(_glowImage));
    visit(FIELD(_iconImage));
    visit(FIELD(_notificationIconColor));
    visit(FIELD(_backgroundColor));
    visit(FIELD(_selectedColor));
    visit(FIELD(_notificationText));
    visit(FIELD(_inPlayIndicator));
}

}  // namespace game
