#pragma once

#include <memory>

#include "engine/graphics/sprite.h"
#include "engine/maths/colour.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"

namespace game {

class Image;
class PlayerScoreComparer;
class Text;

// A player of the leaderboard.
class PersonalLeaderBoardPlayerView : public View {
public:
    // Shows a player. Without a score the text isn't seen.
    void Refresh(const RoomPlayer& player, const Ref<Sprite>& icon, const Colour& colour, int score,
                 bool scoreVisible, bool isLeader, bool isDead);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _iconImage;
    Ref<Image> _healthImage;
    Ref<Text> _scoreText;
    Ref<Image> _leaderImage;
    Ref<Object> _localMarker;
};

// The six best players of the room, the dead among them.
class PersonalLeaderBoardView : public View {
public:
    static constexpr int MaxPlayers = 6;

    // Shows the best players. Leaders are the best of each team, if they have scored.
    void Refresh(bool scoreVisible, bool highlightLeaders, const PlayerScoreComparer& comparer);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Sprite> GetIcon(const RoomPlayer& player) const;
    Colour GetColor(const RoomPlayer& player) const;

    Colour _trColor = Colour::White;
    Colour _ctColor = Colour::White;
    Ref<Sprite> _deathIcon;
    Ref<PersonalLeaderBoardPlayerView> _playerViewPrefab;
    std::unique_ptr<ViewPool<PersonalLeaderBoardPlayerView>> _viewPool;
};

}  // namespace game
