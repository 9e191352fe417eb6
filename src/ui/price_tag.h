#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// What something costs, and whether the player can have it: "UI/Parts/PriceTag".
class PriceTag : public View {
public:
    using View::Show;
    enum class State { Normal, TooHigh, Owned };

    // The amount as the formatters write it. Without a currency there is no icon.
    void Show(std::string amount, const Ref<Sprite>& currency, State state = State::Normal);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _icon;
    Ref<Text> _amount;
    Colour _normalColour = Colour::White;
    Colour _tooHighColour = Colour::White;
    Colour _ownedColour = Colour::White;
    // The picture for what the player owns, in place of the currency.
    Ref<Sprite> _ownedIcon;
};

}  // namespace game
