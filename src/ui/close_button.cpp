/*
 * Leads pointer clicks, and those of a Button beside it, to the same handler.
 */
#include "ui/close_button.h"

#include "engine/widgets/control.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(CloseButton);

void CloseButton::OnStart() {
    // Looked up once at the start, so a Button added later isn't heard.
    if (const Ref<Button> button = Find<Button>()) button->Clicked.Add(this, &CloseButton::Close);
}

void CloseButton::OnPointerClick(const PointerEvent&) {
    Close();
    SoundManager::Instance()->PlayClose();
}

}  // namespace game
