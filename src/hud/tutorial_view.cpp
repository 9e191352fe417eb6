#include "hud/tutorial_view.h"

#include <algorithm>
#include <utility>

#include "engine/assets/local_store.h"
#include "engine/objects/loop.h"
#include "engine/widgets/button.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"
#include "engine/widgets/rect_placement.h"
#include "hud/boards/statistics_view.h"
#include "hud/boards/winners_view.h"
#include "hud/game_hud.h"
#include "hud/player_controls.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(TutorialView);

namespace {

constexpr float secondsForKeys = 25;
constexpr float secondsForStep = 12;
// A step stays so long after it was done, so that the player sees what it was about.
constexpr float secondsAfterDoing = 0.8f;

// What the player does in a step, which is called after it.
bool Does(const std::string& step, const PlayerInputs& inputs) {
    if (step == "Move") return inputs.Horizontal != 0 || inputs.Vertical != 0;
    if (step == "Look") return inputs.AimDelta != Vector2{};
    if (step == "Shoot") return inputs.Fire;
    if (step == "Weapon") return inputs.Reload || inputs.Slot >= 0;
    return inputs.Jump;
}

// The bomb, a knife and grenades aren't reloaded.
bool CanDo(const std::string& step, const PlayerController& player) {
    const Ref<WeaponController> weapon = player.WeaponryController()->CurrentWeapon();
    return step != "Weapon" || dynamic_cast<const GunController*>(weapon.OrNull());
}

// Below the lesson lies the scoreboard, while the player holds its button, or who has won a round.
bool IsResultShown() {
    const Ref<GameHud>& hud = GameHud::Instance();
    return hud && (hud->GetView<StatisticsView>()->IsVisible() || hud->GetView<WinnersView>()->IsVisible());
}

}  // namespace

void TutorialView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_group));
    visit(FIELD(_steps));
    visit(FIELD(_keys));
}

void TutorialView::OnCreate() {
    _closeButton->Clicked.Add([this] { Close(); });
    GetObject().SetAsLastSibling();
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    hasKeys = controls && controls->SourceType() == InputSourceType::Keyboard;
    _closeButton->GetObject().SetActive(!hasKeys);
    _keys->SetActive(hasKeys);
    timeLeft = secondsForKeys;
    ShowStep(hasKeys ? _steps.size() : 0);
}

void TutorialView::ShowStep(size_t index) {
    step = index;
    isDone = false;
    for (size_t i = 0; i < _steps.size(); ++i) _steps[i]->SetActive(i == step);
    if (step < _steps.size()) timeLeft = secondsForStep;
}

void TutorialView::OnRemoved() {
    // Who leaves before they have played will need it the next time.
    if (IsVisible() && !isSeen) LocalStore::SetInt("tutorial", 0);
}

void TutorialView::OnFrame() {
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    const Ref<PlayerController> player = controls ? controls->GetPlayerController() : nullptr;
    // Whoever watches somebody else has nothing to try.
    const bool isPlaying = player && player->IsMine() && !controls->IsCovered() && !IsResultShown() &&
                           (hasKeys || CanDo(_steps[step]->Name(), *player));
    _group->SetAlpha(isPlaying ? 1 : 0);
    _group->SetBlocksPointer(isPlaying);
    if (!isPlaying) return;
    if (!std::exchange(isSeen, true)) LocalStore::Flush();
    timeLeft -= Time::Delta();
    if (!hasKeys) return Teach();
    if (Input::WentDown(Key::Return)) {
        Input::Take(Key::Return);
        Close();
    } else if (timeLeft <= 0) {
        Close();
    }
}

void TutorialView::Teach() {
    if (!isDone && Does(_steps[step]->Name(), PlayerControls::Instance()->GetTouchInputs())) {
        isDone = true;
        timeLeft = std::min(timeLeft, secondsAfterDoing);
    }
    if (timeLeft <= 0) {
        if (step + 1 == _steps.size()) return Close();
        ShowStep(step + 1);
    }
    _closeButton->GetObject().SetPosition(RectPlacement::Of(*_steps[step]).WorldCorners()[2]);
}

void TutorialView::Close() {
    Object::Destroy(Ref<Object>(&GetObject()));
}

}  // namespace game
