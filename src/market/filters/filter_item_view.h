#pragma once

#include <memory>

#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "market/filters/marketplace_filter.h"
#include "ui/view.h"

namespace game {

// The part of FilterItemView that is the same for all filters: a button that stays pressed.
class FilterItemViewBase : public View {
public:
    bool Selected() const { return selected; }
    // Presses the button or lets it go, without telling anybody.
    void SetSelected(bool value);

    void VisitFields(FieldVisitor& visit) override;

protected:
    // Finds the button and the image on its own object; RequiredComponentException without one of them.
    void Bind(const MarketplaceFilter& filter);
    virtual void ReportState() = 0;

private:
    void OnClick();

    Ref<Text> _nameText;
    Colour _defultColor = Colour::White;
    Colour _selectedColor = Colour::White;

    Ref<Image> image;
    bool selected = false;
};

// The button of one filter value on the filter screen.
template <class T>
class FilterItemView : public FilterItemViewBase {
public:
    using Filter = std::shared_ptr<const T>;

    // Called after the player has pressed the button.
    Action<bool, const Filter&> StateChangedHandler;

    // Called once. ArgumentNullException "filter"; overrides call their base first.
    virtual void Init(const Filter& value) {
        if (!value) throw ArgumentNullException("filter");
        if (filter) throw InvalidOperationException("Already initialized");
        filter = value;
        Bind(*filter);
    }

protected:
    void ReportState() override { StateChangedHandler(Selected(), filter); }

private:
    Filter filter;
};

}  // namespace game
