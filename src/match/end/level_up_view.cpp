#include "match/end/level_up_view.h"

#include <algorithm>

#include "core/coroutine_runner.h"
#include "core/texts/localized_texts.h"
#include "engine/objects/loop.h"
#include "engine/text/format_text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "profile/profile_manager.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(LevelUpView);

void LevelUpView::SetBar(const Ref<RectPlacement>& bar, float xp, int levelUpXp) {
    const float full = RectPlacement::Of(*bar->GetObject().Parent()).Width();
    bar->SetWidth(full * xp / float(levelUpXp));
}

void LevelUpView::SetXp(int xp, int levelUpXp) {
    _xpText->SetText(FormatText("{0} | {1}", xp, levelUpXp));
}

void LevelUpView::Show(int earnedXp) {
    View::Show();
    _onLevelUp->SetActive(false);
    const ProfileManager& profile = *ProfileManager::Instance();
    const int levelId = profile.GetLevelId();
    const int levelUpXp = profile.GetLevelUpXp(levelId);
    const Profile::LevelDefinition& level = profile.GetLevel(levelId);
    _iconImage->SetSprite(level.Icon());
    _iconImage->SetNativeSize();
    _levelIdText->SetText(ProfileManager::GetLevelIdText(levelId));
    _levelNameText->SetText(level.Name());
    SetXp(profile.GetLevelXp(), levelUpXp);
    SetBar(_currentXpProgress, float(profile.GetLevelXp()), levelUpXp);
    SetBar(_earnedXpProgress, 0, levelUpXp);
    _earnedXpDescriptionText->SetText(FormatText(LocalizedTexts::LevelUp::EarnedXp(), earnedXp));
    // The animation goes on when the player looks at another tab.
    CoroutineRunner::Instance()->StartRoutine(AnimateEarnedXp(earnedXp));
}

Routine LevelUpView::AnimateEarnedXp(int earnedXp) {
    const ProfileManager& profile = *ProfileManager::Instance();
    int levelId = profile.GetLevelId();
    int currentXp = profile.GetLevelXp();
    int levelUpXp = profile.GetLevelUpXp(levelId);
    const float speed = float(levelUpXp) / _animationSpeed;
    co_yield Wait::Seconds(_awakeDuration);
    float shown = 0;
    while (shown < float(earnedXp)) {
        SetBar(_earnedXpProgress, shown, levelUpXp);
        SetXp(int(shown + float(currentXp)), levelUpXp);
        shown = std::min(shown + speed * Time::Delta(), float(earnedXp));
        if (shown + float(currentXp) >= float(levelUpXp)) {
            levelId = std::min(levelId + 1, profile.GetMaxLevelId());
            // What the level needed, as the profile counts: a frame shows a little more.
            earnedXp -= levelUpXp - currentXp;
            shown = 0;
            currentXp = 0;
            SetBar(_currentXpProgress, 0, levelUpXp);
            levelUpXp = profile.GetLevelUpXp(levelId);
            ShowLevelUpBadge(levelId);
        }
        co_yield nullptr;
    }
    SetBar(_earnedXpProgress, float(earnedXp), levelUpXp);
    SetXp(earnedXp + currentXp, levelUpXp);
}

void LevelUpView::ShowLevelUpBadge(int levelId) {
    _onLevelUpIconImage->SetSprite(ProfileManager::Instance()->GetLevel(levelId).Icon());
    _onLevelUpIconImage->SetNativeSize();
    _onLevelUpIdText->SetText(ProfileManager::GetLevelIdText(levelId));
    _onLevelUp->SetActive(true);
    SoundManager::Instance()->PlayRankUp();
}

void LevelUpView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_iconImage));
    visit(FIELD(_levelIdText));
    visit(FIELD(_levelNameText));
    visit(FIELD(_currentXpProgress));
    visit(FIELD(_earnedXpProgress));
    visit(FIELD(_xpText));
    visit(FIELD(_earnedXpDescriptionText));
    visit(FIELD(_animationSpeed));
    visit(FIELD(_awakeDuration));
    visit(FIELD(_onLevelUp));
    visit(FIELD(_onLevelUpIconImage));
    visit(FIELD(_onLevelUpIdText));
}

}  // namespace game
