#include "menu/sidebar.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/assets/assets.h"
#include "engine/assets/localization.h"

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

void Sidebar::AddScreen(const Tab& tab, const Ref<ITabController>& screen) {
    const auto need = [&](const auto& found, const std::string& what) {
        if (!found) throw Exception(std::string(tab.name) + " needs " + what);
        return found;
    };
    const std::string icon = std::string("UI/Icons/") + tab.icon;
    const Ref<Sprite> picture = need(Assets::Load<Sprite>(icon), icon);
    const Ref<Object> button =
        need(Assets::Load<Object>(tab.look), tab.look)->Clone(Ref<Object>(&GetObject()));
    button->SetName(tab.name);
    need(button->FindDeep("Icon"), std::string("an Icon in ") + tab.look)->Find<Image>()->SetSprite(picture);
    need(button->FindDeep("Text"), std::string("a Text in ") + tab.look)
        ->Find<Text>()
        ->SetText(need(Localization::Find(tab.term), std::string("a text ") + tab.term).value());
    Add(GetRequiredComponent<TabButton>(*button), need(screen, "a screen"));
    // Buttons get lower once there are more of them than fit.
    const float room = RectPlacement::Of(*this).Height() / float(GetObject().ChildCount());
    for (const Ref<Object>& each : GetObject().Children()) {
        RectPlacement& placement = RectPlacement::Of(*each);
        placement.SetHeight(std::min(placement.Height(), room));
    }
}

}  // namespace game
