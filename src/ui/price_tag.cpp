/*
 * Fills an icon and an amount, and colours them by state.
 */
#include "ui/price_tag.h"

namespace game {

REGISTER_CLASS(PriceTag);

void PriceTag::Show(std::string amount, const Ref<Sprite>& currency, State state) {
    const bool isOwned = state == State::Owned;
    // What is owned shows _ownedIcon even when a currency is given; if that is unset, the icon is
    // switched off below.
    const Ref<Sprite>& icon = isOwned ? _ownedIcon : currency;
    _icon->SetSprite(icon);
    _icon->SetColour(isOwned ? _ownedColour : Colour::White);
    _icon->GetObject().SetActive(bool(icon));
    _amount->SetText(std::move(amount));
    _amount->SetColour(isOwned ? _ownedColour : state == State::TooHigh ? _tooHighColour : _normalColour);
    // The overload without arguments, from View.
    Show();
}

void PriceTag::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_icon));
    visit(FIELD(_amount));
    visit(FIELD(_normalColour));
    visit(FIELD(_tooHighColour));
    visit(FIELD(_ownedColour));
    visit(FIELD(_ownedIcon));
}

}  // namespace game
