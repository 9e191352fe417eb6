#pragma once

#include "engine/widgets/text.h"
#include "market/filters/marketplace_filter.h"
#include "ui/view.h"

namespace game {

// A chip with a chosen filter value; a tap means that it shall go.
class FilterResultsItemView : public View {
public:
    Action<> ClickHandler;

    void SetFilter(const MarketplaceFilter& filter) { _text->SetText(filter.GetDisplayText()); }

    // RequiredComponentException without a button beside it.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick() { ClickHandler(); }

    Ref<Text> _text;
};

}  // namespace game
