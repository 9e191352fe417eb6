/*
 * Passes a click on to ClickHandler first and plays the tab sound after.
 */
#include "ui/lists/scroll_view_row.h"

#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(ScrollViewRow);

void ScrollViewRow::OnPointerClick(const PointerEvent& event) {
    ClickHandler(event);
    SoundManager::Instance()->PlayClickTab();
}

}  // namespace game
