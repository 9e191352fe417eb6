#include "hud/level_up_indicator.h"

#include "engine/animation/animator.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(LevelUpIndicator);

void LevelUpIndicator::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_time));
    visit(FIELD(_currentLevelText));
    visit(FIELD(_ofText));
    visit(FIELD(_maxLevelText));
    visit(FIELD(_positiveColor));
    visit(FIELD(_negativeColor));
    visit(FIELD(_animator));
}

void LevelUpIndicator::Show(int delta) {
    _currentLevelText->SetText((delta > 0 ? "+" : "") + std::to_string(delta));
    _currentLevelText->SetColour(delta < 0 ? _negativeColor : _positiveColor);
    _maxLevelText->SetText("");
    _ofText->SetActive(false);
    Play(delta > 0 ? "score_up" : "score_down");
}

void LevelUpIndicator::Show(int level, int levelCount) {
    _currentLevelText->SetText(std::to_string(level));
    _currentLevelText->SetColour(_positiveColor);
    _maxLevelText->SetText(std::to_string(levelCount - 1));
    _ofText->SetActive(true);
    Play("level_up");
}

void LevelUpIndicator::Play(const char* trigger) {
    Show();
    _animator->SetTrigger(trigger);
    StopAllRoutines();
    StartRoutine(HideRoutine());
}

Routine LevelUpIndicator::HideRoutine() {
    co_yield Wait::Seconds(_time);
    Hide();
}

}  // namespace game
