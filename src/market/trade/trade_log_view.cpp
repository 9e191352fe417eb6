#include "market/trade/trade_log_view.h"

#include "core/texts/localized_texts.h"
#include "core/texts/rich_text_filter.h"
#include "engine/text/format_text.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(TradeLogView);

using Texts = LocalizedTexts::Marketplace;

static std::string NameOf(const std::shared_ptr<OrvexPlayer>& player) {
    if (!player) throw ArgumentNullException("player");
    return RichTextFilter::StripTags(player->Name.Get());
}

void TradeLogView::LogNewSale(const OrvexMarketplaceOpenRequest& sale) {
    SetEntry(sale.Creator, FormatText(Texts::LogOpenRequest(), NameOf(sale.Creator), FormatPrice(sale)));
}

void TradeLogView::LogCanceled(const OrvexMarketplaceClosedRequest& sale) {
    SetEntry(sale.Creator, FormatText(Texts::LogSaleRequestCanceled(), NameOf(sale.Creator)));
}

void TradeLogView::LogSuccessPurchase(const OrvexMarketplaceClosedRequest& purchase) {
    const std::string buyer = FormatText(Texts::TradeLogSuccess1(), NameOf(purchase.Creator));
    // The back end needn't tell who has sold.
    if (!purchase.Partner) return SetEntry(purchase.Creator, buyer);
    SetEntry(purchase.Creator, buyer, purchase.Partner,
             FormatText(Texts::TradeLogSuccess2(), NameOf(purchase.Partner), FormatPrice(purchase)));
}

std::string TradeLogView::FormatPrice(const OrvexMarketplaceRequest& request) const {
    return FormatText("<color=#{0}> {1}</color>", _priceColor.ToHexRgb(),
                      PriceText::FormatGold(request.Price));
}

void TradeLogView::SetEntry(const Player& player, const std::string& text) {
    _avatarImage2->GetObject().SetActive(false);
    _text2->GetObject().SetActive(false);
    _avatarImage1->SetPlayer(player);
    _text1->SetText(text);
    Show();
}

void TradeLogView::SetEntry(const Player& player1, const std::string& text1, const Player& player2,
                            const std::string& text2) {
    SetEntry(player1, text1);
    _avatarImage2->GetObject().SetActive(true);
    _text2->GetObject().SetActive(true);
    _avatarImage2->SetPlayer(player2);
    _text2->SetText(text2);
}

void TradeLogView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage1));
    visit(FIELD(_text1));
    visit(FIELD(_avatarImage2));
    visit(FIELD(_text2));
    visit(FIELD(_priceColor));
}

}  // namespace game
