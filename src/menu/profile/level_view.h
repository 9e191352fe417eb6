#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/rect_placement.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

class OrvexPlayer;
class OrvexPlayerStats;

// The player's level, and how far the next one is. Whoever may have the veteran medal takes it here.
class LevelView : public View {
public:
    Action<> GetVeteranMedalHandler;

    void SetPlayer(const OrvexPlayer& player, const OrvexPlayerStats& stats);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnMedalPressed();

    Ref<Image> _iconImage;
    Ref<Text> _levelIdText;
    Ref<Text> _levelNameText;
    // A text with places for what the player has and for what the next level takes.
    Ref<Text> _xpText;
    Ref<RectPlacement> _progressImage;
    Ref<Object> _progressLayout;
    Ref<Button> _getVeteranMedalButton;

    std::string xpFormat;
    float fullWidth = 0;
};

}  // namespace game
