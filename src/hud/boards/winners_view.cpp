#include "hud/boards/winners_view.h"

#include "core/texts/localized_texts.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(WinTeamView);
REGISTER_CLASS(WinPlayersView);
REGISTER_CLASS(WinnersView);

// --- a team ---

void WinTeamView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_mvpAvatar));
    visit(FIELD(_mvpBadgeImage));
    visit(FIELD(_mvpText));
    visit(FIELD(_mvpIcon));
}

void WinTeamView::Show(Team team, const RoomPlayer& mvp, const std::string& mvpText) {
    Show(team == Team::Ct ? LocalizedTexts::Winners::CounterTerroristsWin()
                          : LocalizedTexts::Winners::TerroristsWin(),
         mvp, mvpText);
}

void WinTeamView::ShowDraw() {
    Show(LocalizedTexts::Statistics::Draw(), nullptr, "");
}

void WinTeamView::Show(const std::string& result, const RoomPlayer& mvp, const std::string& mvpText) {
    Show();
    _titleText->SetText(result);
    for (const Ref<Graphic>& widget :
         std::initializer_list<Ref<Graphic>>{_mvpAvatar, _mvpText, _mvpIcon, _mvpBadgeImage})
        widget->GetObject().SetActive(bool(mvp));
    if (!mvp) return;
    _mvpAvatar->SetSprite(AvatarSupport::GetAvatar(mvp));
    _mvpText->SetText(mvpText);
    PlayerAvatarImages::SetBadge(_mvpBadgeImage, mvp);
}

// --- players ---

void WinPlayersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_firstPlaceText));
    visit(FIELD(_firstPlaceAvatar));
    visit(FIELD(_firstPlaceBadge));
    visit(FIELD(_secondPlaceTitle));
    visit(FIELD(_secondPlaceText));
    visit(FIELD(_secondPlaceAvatar));
    visit(FIELD(_thirdPlaceTitle));
    visit(FIELD(_thirdPlaceText));
    visit(FIELD(_thirdPlaceAvatar));
}

static void ShowPlace(const RoomPlayer& player, const Ref<Text>& name, const Ref<Image>& avatar) {
    name->GetObject().SetActive(bool(player));
    avatar->GetObject().SetActive(bool(player));
    if (!player) return;
    name->SetText(player.Nickname());
    avatar->SetSprite(AvatarSupport::GetAvatar(player));
}

void WinPlayersView::Show(const RoomPlayer& first, const RoomPlayer& second, const RoomPlayer& third) {
    Show();
    _titleText->SetText(LocalizedTexts::Winners::FirstPlace());
    ShowPlace(first, _firstPlaceText, _firstPlaceAvatar);
    PlayerAvatarImages::SetBadge(_firstPlaceBadge, first);
    _secondPlaceTitle->SetActive(bool(second));
    ShowPlace(second, _secondPlaceText, _secondPlaceAvatar);
    _thirdPlaceTitle->SetActive(bool(third));
    ShowPlace(third, _thirdPlaceText, _thirdPlaceAvatar);
}

// --- both ---

void WinnersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_backgroundImage));
    visit(FIELD(_titleText));
    visit(FIELD(_ctBackgroundColor));
    visit(FIELD(_trBackgroundColor));
    visit(FIELD(_drawBackgroundColor));
    visit(FIELD(_ctTitleColor));
    visit(FIELD(_trTitleColor));
    visit(FIELD(_winPlayers));
    visit(FIELD(_winTeamView));
    visit(FIELD(_ctSoldiers));
    visit(FIELD(_trSoldiers));
}

void WinnersView::SetTeam(Team team) {
    _backgroundImage->SetColour(team == Team::Ct ? _ctBackgroundColor : _trBackgroundColor);
    _titleText->SetColour(team == Team::Ct ? _ctTitleColor : _trTitleColor);
    ShowSoldiers(team);
}

void WinnersView::ShowSoldiers(Team team) {
    _ctSoldiers->SetActive(team == Team::Ct);
    _trSoldiers->SetActive(team != Team::Ct);
}

void WinnersView::Show(Team team, const RoomPlayer& mvp, const std::string& mvpText) {
    SetTeam(team);
    _winPlayers->Hide();
    _winTeamView->Show(team, mvp, mvpText);
    Show();
}

void WinnersView::Show(const RoomPlayer& first, const RoomPlayer& second, const RoomPlayer& third) {
    if (!first) throw ArgumentNullException("firstPlace");
    SetTeam(PlayerPropertiesExtensions::GetTeam(first));
    _winTeamView->Hide();
    _winPlayers->Show(first, second, third);
    Show();
}

void WinnersView::ShowDraw() {
    _backgroundImage->SetColour(_drawBackgroundColor);
    _titleText->SetColour(Colour::White);
    ShowSoldiers(PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer()));
    _winPlayers->Hide();
    _winTeamView->ShowDraw();
    Show();
}

void WinnersView::Hide() {
    _winPlayers->Hide();
    View::Hide();
}

}  // namespace game
