#pragma once

#include <memory>
#include <vector>

#include "core/world/team.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"

namespace game {

class Image;
class Text;

// A player in the list of their team. Players of the own lobby and friends have a mark.
class TeamSelectPlayerView : public View {
public:
    void Refresh(const RoomPlayer& player);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _avatarImage;
    Ref<Text> _playerNameText;
    Ref<Object> _mateMark;
};

// Who is in a team: the first five.
class TeamSelectPlayersView : public View {
public:
    static constexpr int RowCount = 5;

    void Refresh(const std::vector<RoomPlayer>& players);
    // Shows the players of the room who are in the team. The player of this client comes last, in the team that they
    // have selected, whichever they are in.
    void Refresh(Team team, Team selectedTeam);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TeamSelectPlayerView> playerPrefab;
    std::unique_ptr<ViewPool<TeamSelectPlayerView>> rows;
};

}  // namespace game
