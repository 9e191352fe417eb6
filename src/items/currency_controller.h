#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The player's coins and gold, in the corner of the inventory section.
class CurrencyController : public TabController<CurrencyController> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Refresh();

    Ref<Text> _coinsText;
    // What the buttons open is up to the scene.
    Ref<Button> _coinsButton;
    Ref<Text> _goldText;
    Ref<Button> _goldButton;
};

}  // namespace game
