#pragma once

#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "engine/widgets/input_field.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// Where the player types a code and gets what it stands for. What that is shows up in their inventory.
class PromocodeTabController : public TabController<PromocodeTabController> {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override {}
    void OnClose() override {}

private:
    void OnButtonClick() { ActivatePromocode(); }
    Task<> ActivatePromocode();
    void TellFailure(const std::exception_ptr& failure);

    Ref<InputField> _inputField;
    Ref<Button> _button;
};

}  // namespace game
