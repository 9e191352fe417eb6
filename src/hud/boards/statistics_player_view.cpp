#include "hud/boards/statistics_player_view.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "matchdata/avatar_support.h"
#include "matchdata/chat_manager.h"
#include "matchdata/player_properties_extensions.h"

namespace game {

REGISTER_CLASS(StatisticsPlayerView);

void StatisticsPlayerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_pingText));
    visit(FIELD(_stateImage));
    visit(FIELD(_nameText));
    visit(FIELD(_moneyText));
    visit(FIELD(_killsText));
    visit(FIELD(_assistsText));
    visit(FIELD(_deathText));
    visit(FIELD(_scoreText));
    visit(FIELD(_badgeImage));
    visit(FIELD(_mvpTopMargin));
    visit(FIELD(_mvpIcon));
    visit(FIELD(_muteState));
}

void StatisticsPlayerView::OnCreate() {
    _rowImage = GetRequiredComponent<Image>(*this);
    _mvpIconPool = std::make_unique<ViewPool<View>>(_mvpIcon, MaxMvpIcons);
    SetNameHeight(0);
}

void StatisticsPlayerView::SetNameHeight(float height) {
    Object& name = _nameText->GetObject();
    name.SetLocalPosition({name.LocalPosition().x, height, 0});
}

void StatisticsPlayerView::Refresh(const RoomPlayer& player, const Look& look) {
    using Properties = PlayerPropertiesExtensions;
    _player = player;
    _avatarImage->SetSprite(AvatarSupport::GetAvatar(player));
    _stateImage->SetEnabled(bool(look.State));
    if (look.State) {
        _stateImage->SetSprite(look.State);
        _stateImage->SetColour(look.StateColour);
    }
    const auto show = [&](const Ref<Text>& widget, std::string text) {
        widget->SetText(std::move(text));
        widget->SetColour(look.Text);
    };
    show(_nameText, player.Nickname());
    show(_pingText, std::to_string(Properties::GetPing(player)));
    _moneyText->GetObject().SetActive(look.MoneyVisible);
    show(_moneyText, "$" + std::to_string(Properties::GetMoney(player)));
    show(_killsText, std::to_string(Properties::GetKills(player)));
    show(_assistsText, std::to_string(Properties::GetAssists(player)));
    show(_deathText, std::to_string(Properties::GetDeaths(player)));
    show(_scoreText, std::to_string(Properties::GetScore(player)));
    const int awards = std::clamp(Properties::GetMvp(player), 0, MaxMvpIcons);
    _mvpIconPool->GetItems(awards);
    SetNameHeight(awards > 0 ? _mvpTopMargin : 0);
    _rowImage->SetColour(look.Background);
    PlayerAvatarImages::SetBadge(_badgeImage, player);
    _muteState->SetActive(ChatManager::IsInitialized() && ChatManager::Instance()->IsPlayerMuted(player));
}

void StatisticsPlayerView::OnPointerClick(const PointerEvent& event) {
    if (ClickHandler) ClickHandler(_player, event);
}

}  // namespace game
