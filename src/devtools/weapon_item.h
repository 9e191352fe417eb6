/*
 * Passes the clicks on a weapon's button on to ClickHandler, which isn't stored but set by code.
 */
#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"

namespace game {

// The button of one weapon among the tools.
class WeaponItem : public Component {
public:
    Ref<game::Image> Image;
    Ref<game::Text> Text;
    Ref<game::Button> Button;
    Action<> ClickHandler;

    // Button has to be filled in by now. ClickHandler is read at each click, so it can be set
    // later.
    void OnCreate() override { Button->Clicked.Add(this, &WeaponItem::OnButtonClick); }
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(Image));
        visit(FIELD(Text));
        visit(FIELD(Button));
    }

private:
    void OnButtonClick() { ClickHandler(); }
};

}  // namespace game
