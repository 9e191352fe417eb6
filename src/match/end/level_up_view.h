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
    // Shows the experience that was earned. Called before it is added to the player's: it is shown on top of
    // what they have.
    void Show(int earnedXp);

    void VisitFields(FieldVisitor& visit) override;

private:
    Routine AnimateEarnedXp(int earnedXp);
    void ShowLevelUpBadge(int levelId);
    // Makes a bar as long as so much of what the level needs.
    void SetBar(const Ref<RectPlacement>& bar, float xp, int levelUpXp);
    void SetXp(int xp, int levelUpXp);

    Ref<Image> _iconImage;
    Ref<Text> _levelIdText;
    Ref<Text> _levelNameText;
    // The bars, of which only the width changes.
    Ref<RectPlacement> _currentXpProgress;
    Ref<RectPlacement> _earnedXpProgress;
    Ref<Text> _xpText;
    Ref<Text> _earnedXpDescriptionText;
    // Seconds in which a whole bar fills.
    float _animationSpeed = 1;
    // Seconds until the animation begins.
    float _awakeDuration = 1;
    Ref<Object> _onLevelUp;
    Ref<Image> _onLevelUpIconImage;
    Ref<Text> _onLevelUpIdText;
};

}  // namespace game
