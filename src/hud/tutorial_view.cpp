#include "hud/tutorial_view.h"

#include <utility>

#include "engine/assets/local_store.h"
#include "engine/objects/loop.h"
#include "engine/widgets/button.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"
#include "hud/player_controls.h"

namespace game {

REGISTER_CLASS(TutorialView);

void TutorialView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_group));
    visit(FIELD(_thumbs));
    visit(FIELD(_keys));
}

void TutorialView::OnCreate() {
    _closeButton->Clicked.Add([this] { Close(); });
    GetObject().SetAsLastSibling();
    // With keys the mouse belongs to the player, who can't press a button.
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    hasKeys = controls && controls->SourceType() == InputSourceType::Keyboard;
    _closeButton->GetObject().SetActive(!hasKeys);
    _thumbs->SetActive(!hasKeys);
    _keys->SetActive(hasKeys);
}

void TutorialView::OnFrame() {
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    const bool isPlaying = controls && controls->GetPlayerController() && !controls->IsCovered();
    _group->SetAlpha(isPlaying ? 1 : 0);
    _group->SetBlocksPointer(isPlaying);
    if (!isPlaying) return;
    // Who left before they played will need it the next time.
    if (!std::exchange(isSeen, true)) {
        LocalStore::SetInt("tutorial", 1);
        LocalStore::Flush();
    }
    timeLeft -= Time::Delta();
    if (hasKeys && Input::WentDown(Key::Return)) {
        Input::Take(Key::Return);
        Close();
    } else if (timeLeft <= 0) {
        Close();
    }
}

void TutorialView::Close() {
    Object::Destroy(Ref<Object>(&GetObject()));
}

}  // namespace game
