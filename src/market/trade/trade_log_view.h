#pragma once

#include "engine/widgets/text.h"
#include "market/market_refs.h"
#include "ui/avatar_image.h"
#include "ui/view.h"

namespace game {

// A line about one or two players and what they did on the market. Each operation shows it.
class TradeLogView : public View {
public:
    void LogNewSale(const OrvexMarketplaceOpenRequest& sale);
    void LogCanceled(const OrvexMarketplaceClosedRequest& sale);
    // Tells of a purchase; takes the buyer's request.
    void LogSuccessPurchase(const OrvexMarketplaceClosedRequest& purchase);

    void VisitFields(FieldVisitor& visit) override;

private:
    using Player = std::shared_ptr<OrvexPlayer>;

    std::string FormatPrice(const OrvexMarketplaceRequest& request) const;
    void SetEntry(const Player& player, const std::string& text);
    void SetEntry(const Player& player1, const std::string& text1, const Player& player2,
                  const std::string& text2);

    Ref<AvatarImage> _avatarImage1;
    Ref<Text> _text1;
    Ref<AvatarImage> _avatarImage2;
    Ref<Text> _text2;
    Colour _priceColor = Colour::White;
};

}  // namespace game
