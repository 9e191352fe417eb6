#pragma once

#include "core/world/team.h"
#include "engine/maths/colour.h"
#include "hud/refreshable_view.h"
#include "ui/view.h"

namespace game {

class Button;
class GameController;
class Image;
class RawImage;
class TeamSelectPlayersView;
class Texture;

// The choice of a side as a part of the match's HUD, in two steps: a tap on a team marks it, another one on
// its button joins it. Modes whose teams are chosen on a screen of their own use TeamSelectHud.
class TeamSelectView : public View, public IRefreshableView {
public:
    // Called once. ArgumentNullException "gameController".
    void Init(const Ref<GameController>& gameController);
    void SetLevelImage(const Ref<Texture>& texture);

    // Shows the choice with the player's present team marked.
    void Show() override;
    bool IsVisible() const override { return View::IsVisible(); }
    std::vector<std::string> SensitivePlayerProperties() const override { return {"team"}; }
    void Refresh() override;
    void Refresh(const RoomPlayer&, const RoomTable&) override { Refresh(); }

    // Marks a side, or none, and changes nothing else.
    void SelectCtTeam();
    void SelectNonTeam();

    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClickTrButton() { OnClick(Team::Tr); }
    void OnClickCtButton() { OnClick(Team::Ct); }
    void OnSelectTrButton();
    void OnSelectCtButton();
    void OnClick(Team team);
    void SetTrActive(bool active);
    void SetCtActive(bool active);

    Ref<RawImage> _background;
    Colour _teamActiveColor = Colour::White;
    Colour _teamInactiveColor = Colour::White;
    Colour _ctBorderActiveColor = Colour::White;
    Colour _ctBorderInActiveColor = Colour::White;
    Colour _trBorderActiveColor = Colour::White;
    Colour _trBorderInactiveColor = Colour::White;
    Ref<Button> _trButton;
    Ref<Image> _trBorder;
    Ref<TeamSelectPlayersView> _trPlayers;
    Ref<Button> _trSelectButton;
    Ref<Button> _ctButton;
    Ref<Image> _ctBorder;
    Ref<TeamSelectPlayersView> _ctPlayers;
    Ref<Button> _ctSelectButton;

    Ref<GameController> gameController;
    Team selectedTeam = Team::None;
};

}  // namespace game
