#pragma once

#include <array>

#include "core/world/team.h"
#include "engine/widgets/back_handler.h"
#include "room/room_player.h"
#include "ui/hud.h"

namespace game {

class Animator;
class Button;
class GameController;
class TeamSelectPlayersView;

// Where the player chooses a side, when they enter the match and whenever they want another one. The match
// closes it as they spawn.
class TeamSelectHud : public Hud<TeamSelectHud>, public BackHandler {
public:
    void Init() override;
    // Shows who is in which team as of now.
    void Refresh();
    void Refresh(const RoomPlayer&, const RoomTable&) { Refresh(); }
    bool IsVisible() const { return IsOpen(); }
    // Who has no side yet can only leave the match.
    void OnBack() override;
    static std::vector<std::string> SensitivePlayerProperties() { return {"team"}; }

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;

private:
    void Select(Team team, const Ref<Button>& button, const Ref<Animator>& full);

    Ref<TeamSelectPlayersView> _trPlayers;
    Ref<Button> _trSelectButton;
    // Tells that the team has no room.
    Ref<Animator> _trFull;
    Ref<TeamSelectPlayersView> _ctPlayers;
    Ref<Button> _ctSelectButton;
    Ref<Animator> _ctFull;
    Ref<Button> _spectatorSelectButton;

    Ref<GameController> gameController;
    // What was chosen here last.
    Team selectedTeam = Team::None;
    // Once for each opening.
    bool selectionEnabled = false;
};

}  // namespace game
