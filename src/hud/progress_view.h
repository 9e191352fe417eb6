#pragma once

#include "hud/hud_component_view.h"

namespace game {

class Image;
class Text;

// The progress bar of what the player is at work on, such as defusing: how far it is and how long it still
// takes. Follows an item in hand, or the kit, that is an IProgressSource.
class ProgressView : public HudComponentView {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _actionImage;
    Ref<Text> _actionText;
    Ref<Text> _timeText;
    Ref<Image> _progressIndicator;
};

}  // namespace game
