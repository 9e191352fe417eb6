#pragma once

#include <string>
#include <vector>

#include "core/world/team.h"
#include "engine/widgets/back_handler.h"
#include "room/room_player.h"
#include "ui/hud.h"

namespace game {

class Animator;
class Button;
class GameController;
class TeamSelectPlayersView;

// Choosing a team, when the player enters the match and whenever they want another one. The match closes the
// screen as they spawn. A side that has too many players is joined as soon as that has changed.
class TeamSelectHud : public Hud<TeamSelectHud>, public BackHandler {
public:
    void Init() override;
    // Shows who is in which team as of now. Called whenever that changes while the screen is open.
    void Refresh();
    void Refresh(const RoomPlayer&, const RoomTable&) { Refresh(); }
    std::vector<std::string> SensitivePlayerProperties() const { return {"team"}; }
    bool IsVisible() const { return IsOpen(); }
    // Who has no side yet can only leave the match.
    void OnBack() override;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;

private:
    void OnSelectTrButton() { Select(Team::Tr); }
    void OnSelectCtButton() { Select(Team::Ct); }
    void Select(Team team);
    void Join(Team team);
    // Marks the side that the player waits for; none marks neither.
    void WaitFor(Team team);
    const Ref<Animator>& FullMark(Team team) const { return team == Team::Ct ? _ctFull : _trFull; }
    const Ref<Button>& SelectButton(Team team) const {
        return team == Team::Ct ? _ctSelectButton : _trSelectButton;
    }

    Ref<TeamSelectPlayersView> _trPlayers;
    Ref<Button> _trSelectButton;
    // Tells why the team can't be joined yet.
    Ref<Animator> _trFull;
    Ref<TeamSelectPlayersView> _ctPlayers;
    Ref<Button> _ctSelectButton;
    Ref<Animator> _ctFull;
    Ref<Button> _spectatorSelectButton;

    Ref<GameController> gameController;
    // The team that was chosen here last.
    Team selectedTeam = Team::None;
    Team awaitedTeam = Team::None;
    // Whether a team can be chosen: once for each opening of the screen.
    bool selectionEnabled = false;
};

}  // namespace game
