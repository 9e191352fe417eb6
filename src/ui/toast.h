#pragma once

#include "engine/objects/component.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// A toast: a line that the player should read once, and that goes by itself: "UI/Parts/Toast".
class Toast : public View {
public:
    using View::Show;
    // Shows a line at the upper edge of the main canvas, above all that is there now. A new one takes the
    // place of the old.
    static void Tell(std::string text, const Ref<Sprite>& icon = nullptr);
    // Shows a line on a toast that a screen has of its own.
    void Show(std::string text, const Ref<Sprite>& icon);

    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _icon;
    Ref<Text> _text;
    Ref<Sprite> _usualIcon;
    // Seconds until the toast goes.
    float _time = 3;
    float endTime = 0;
};

}  // namespace game
