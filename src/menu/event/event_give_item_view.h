#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "profile/event_2years_parameters.h"
#include "ui/view.h"

namespace game {

// A reward of the two-years event, to look at and to take.
class EventGiveItemView : public View, public PointerClickHandler {
public:
    Action<const EventGiveItem&> GetHandler;
    Action<const EventGiveItem&> InspectHandler;

    // Shows a reward. Blocked: the player hasn't got the pass that it belongs to.
    void SetItem(const EventGiveItem& item, EventGiveItemState state, bool blocked);

    void OnPointerClick(const PointerEvent& event) override;
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _titleText;
    Ref<Image> _titleImage;
    Ref<Image> _glowImage;
    Colour _closedGlowColor = Colour::White;
    Colour _readyForOpenGlowColor = Colour::White;
    Ref<Image> _previewImage;
    // An object that marks a blocked reward; may be missing.
    Ref<Object> _blockedState;
    Ref<Button> _getButton;
    Ref<Object> _openedImage;

    std::optional<EventGiveItem> item;
};

}  // namespace game
