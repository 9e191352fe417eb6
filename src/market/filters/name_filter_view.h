#pragma once

#include "engine/widgets/input_field.h"
#include "market/filters/trade_filters.h"
#include "ui/view.h"

namespace game {

// The field for a part of an item's name. Each entry takes the place of the one before, and leaves the field
// empty.
class NameFilterView : public View {
public:
    Action<const MarketplaceFilterRef&> NameFilterAddedHandler;
    // Called with the entry before, also when it was removed elsewhere meanwhile.
    Action<const MarketplaceFilterRef&> NameFilterRemovedHandler;

    void Init();
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnEndEdit(const std::string& entered);

    Ref<InputField> _text;
    std::shared_ptr<const NameFilter> nameFilter;
};

}  // namespace game
