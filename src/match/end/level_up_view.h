#pragma once

#include "engine/objects/routine.h"
#include "ui/view.h"

namespace game {

class Image;
class RectPlacement;
class Text;

// The player's level, and the experience of the match running into it.
class LevelUpView : public View {
public:
    using View::Show;
    // Before the experience is added to the player's: it is shown on top of what they have.
    void Show(int earnedXp);

    void VisitFields(FieldVisitor& visit) override;

private:
    Routine AnimateEarnedXp(int earnedXp);
    void ShowLevelUpBadge(int levelId);
    // A bar for so much of what the level needs.
    void SetBar(const Ref<RectPlacement>& bar, float xp, int levelUpXp);
    void SetXp(int xp, int levelUpXp);

    Ref<Image> _iconImage;
    Ref<Text> _levelIdText;
    Ref<Text> _levelNameText;
    // Only their width changes.
    Ref<RectPlacement> _currentXpProgress;
    Ref<RectPlacement> _earnedXpProgress;
    Ref<Text> _xpText;
    Ref<Text> _earnedXpDescriptionText;
    // Seconds for a whole bar.
    float _animationSpeed = 1;
    // Seconds until it begins.
    float _awakeDuration = 1;
    Ref<Object> _onLevelUp;
    Ref<Image> _onLevelUpIconImage;
    Ref<Text> _onLevelUpIdText;
};

}  // namespace game
