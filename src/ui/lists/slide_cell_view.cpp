/*
 * Hands each click to ClickHandler along with Model, then plays the click sound.
 */
#include "ui/lists/slide_cell_view.h"

#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(SlideCellView);

void SlideCellView::OnPointerClick(const PointerEvent& event) {
    ClickHandler(event, Model);
    SoundManager::Instance()->PlayClick();
}

}  // namespace game
