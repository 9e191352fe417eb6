#pragma once

#include "engine/objects/component.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// A line that the player should read once, and that goes by itself: "UI/Parts/Toast".
class Toast : public View {
public:
    using View::Show;
    // Above all else around it. One that is still there makes room.
    void Show(std::string text, const Ref<Sprite>& icon = nullptr);

    void VisitFields(FieldVisitor& visit) override;

private:
    Routine Expire();

    Ref<Image> _icon;
    Ref<Text> _text;
    // Seconds.
    float _time = 3;
};

}  // namespace game
