#pragma once

#include "core/world/team.h"
#include "engine/maths/colour.h"
#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class Image;
class Text;

// The team that has won, and its best player.
class WinTeamView : public View {
public:
    using View::Show;
    // Shows the team and its best player; without one only the team.
    void Show(Team team, const RoomPlayer& mvp, const std::string& mvpText);
    // Shows that neither team has won.
    void ShowDraw();
    void VisitFields(FieldVisitor& visit) override;

private:
    void Show(const std::string& result, const RoomPlayer& mvp, const std::string& mvpText);

    Ref<Text> _titleText;
    Ref<Image> _mvpAvatar;
    Ref<Image> _mvpBadgeImage;
    Ref<Text> _mvpText;
    Ref<Image> _mvpIcon;
};

// The three best players.
class WinPlayersView : public View {
public:
    using View::Show;
    // Shows the players. The second and the third may be nobody.
    void Show(const RoomPlayer& first, const RoomPlayer& second, const RoomPlayer& third);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _titleText;
    Ref<Text> _firstPlaceText;
    Ref<Image> _firstPlaceAvatar;
    Ref<Image> _firstPlaceBadge;
    Ref<Object> _secondPlaceTitle;
    Ref<Text> _secondPlaceText;
    Ref<Image> _secondPlaceAvatar;
    Ref<Object> _thirdPlaceTitle;
    Ref<Text> _thirdPlaceText;
    Ref<Image> _thirdPlaceAvatar;
};

// Who has won the match, or the round, in the colour of their team.
class WinnersView : public View {
public:
    using View::Show;
    // Shows a team, and its best player if it has one.
    void Show(Team team, const RoomPlayer& mvp, const std::string& mvpText);
    // Shows players. ArgumentNullException "firstPlace" without a first one.
    void Show(const RoomPlayer& first, const RoomPlayer& second, const RoomPlayer& third);
    void ShowDraw();
    void Hide() override;

    void VisitFields(FieldVisitor& visit) override;

private:
    void SetTeam(Team team);
    // Those who stand for a team.
    void ShowSoldiers(Team team);

    Ref<Image> _backgroundImage;
    Ref<Text> _titleText;
    Colour _ctBackgroundColor = Colour::White;
    Colour _trBackgroundColor = Colour::White;
    Colour _drawBackgroundColor = Colour::White;
    Colour _ctTitleColor = Colour::White;
    Colour _trTitleColor = Colour::White;
    Ref<WinPlayersView> _winPlayers;
    Ref<WinTeamView> _winTeamView;
    Ref<Object> _ctSoldiers;
    Ref<Object> _trSoldiers;
};

}  // namespace game
