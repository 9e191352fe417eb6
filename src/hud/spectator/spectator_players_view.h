#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/widgets/pointer.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"

namespace game {

class Image;
class Text;

// A player whom the spectator may choose: their picture, or a mark when they are dead, and their health.
class SpectatorPlayerView2 : public View, public PointerClickHandler {
public:
    using Handler = std::function<void(const RoomPlayer&)>;

    // Shows a player. The handler is called when they are tapped, if they are a teammate who lives.
    void Refresh(const RoomPlayer& player, const Handler& onClick);
    void OnPointerClick(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _avatarImage;
    Ref<Image> _deadImage;
    Ref<Text> _playerNameText;
    Ref<Image> _healthImage;
    Handler _onClick;
    RoomPlayer player;
};

// The first five players of a team.
class SpectatorPlayersView : public View {
public:
    static constexpr int MaxPlayers = 5;

    void Refresh(const std::vector<RoomPlayer>& players, const SpectatorPlayerView2::Handler& onClick);
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<SpectatorPlayerView2> _playerView;
    std::unique_ptr<ViewPool<SpectatorPlayerView2>> rows;
};

}  // namespace game
