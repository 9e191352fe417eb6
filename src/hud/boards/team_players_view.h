#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/graphics/sprite.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"

namespace game {

class Image;

// A player at the upper edge: their picture, and whether they live. Teammates also show their health.
class TeamPlayerView : public View {
public:
    void Refresh(const Ref<Sprite>& icon, const RoomPlayer& player);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _iconImage;
    Ref<Object> _alive;
    Ref<Object> _localMarker;
    // The bar that shrinks; its parent is the whole one.
    Ref<Image> _healthImage;
};

// The first five players of a team.
class TeamPlayersView : public View {
public:
    static constexpr int MaxPlayers = 5;

    void Refresh(const std::vector<RoomPlayer>& players);
    // Shows one of these players anew. Nothing for a player who has no icon.
    void Refresh(const RoomPlayer& player);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TeamPlayerView> _playerViewPrefab;
    std::unique_ptr<ViewPool<TeamPlayerView>> _viewPool;
    // The icons, by the players' numbers.
    std::map<int, Ref<TeamPlayerView>> _viewsByActor;
};

}  // namespace game
