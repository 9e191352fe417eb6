#pragma once

#include <cstdint>

#include "engine/widgets/image.h"
#include "ui/view.h"

namespace game {

enum class OrderType : int32_t { Desc = 0, Asc = 1 };

// Sorts a list by one thing: the first press downwards, each further one the other way round.
class OrderButtonView : public View {
public:
    // Called after a press.
    Action<OrderType> OrderTypeChangedHandler;

    // Show a state without telling anybody. A button that is selected sorts downwards unless told otherwise.
    void SetState(bool isSelected) { ApplyState(isSelected, OrderType::Desc); }
    void ApplyState(bool isSelected, OrderType type);

    // RequiredComponentException without a button beside it.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick();

    Colour _defaultColor = Colour::White;
    Colour _selectedColor = Colour::White;
    Ref<Image> _backgroundImage;
    // An arrow that points upwards as it is; seen while the button is selected.
    Ref<Image> _ascDescImage;

    bool selected = false;
    OrderType orderType = OrderType::Desc;
};

}  // namespace game
