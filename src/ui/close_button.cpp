#include "ui/close_button.h"

#include "engine/widgets/control.h"
#include "engine/widgets/input.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(CloseButton);

void CloseButton::OnStart() {
    ownerTab = GetObject().FindInParents<ITabController>();
    if (const Ref<Button> button = Find<Button>()) button->Clicked.Add(this, &CloseButton::Close);
}

void CloseButton::OnPointerClick(const PointerEvent&) {
    Close();
    SoundManager::Instance()->PlayClose();
}

void CloseButton::OnFrame() {
    if (Input::WentUp(Key::Escape) && (!ownerTab || ownerTab->IsCanvasGroupVisible())) Close();
}

}  // namespace game
