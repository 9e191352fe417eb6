#pragma once

#include <functional>
#include <memory>

#include "engine/graphics/sprite.h"
#include "engine/maths/colour.h"
#include "engine/widgets/pointer.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"

namespace game {

class Image;
class Text;

// A row of the scoreboard: one player.
class StatisticsPlayerView : public View, public PointerClickHandler {
public:
    // The most awards that are shown.
    static constexpr int MaxMvpIcons = 20;

    // How the list wants a player to look.
    struct Look {
        Colour Background;
        Colour Text;
        bool MoneyVisible = false;
        // The picture of what the player is at; missing for none.
        Ref<Sprite> State;
        Colour StateColour;
    };
    void Refresh(const RoomPlayer& player, const Look& look);

    // Called with the player who is shown.
    std::function<void(const RoomPlayer&, const PointerEvent&)> ClickHandler;
    void OnPointerClick(const PointerEvent& event) override;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SetNameHeight(float height);

    Ref<Image> _avatarImage;
    Ref<Text> _pingText;
    Ref<Image> _stateImage;
    Ref<Text> _nameText;
    Ref<Text> _moneyText;
    Ref<Text> _killsText;
    Ref<Text> _assistsText;
    Ref<Text> _deathText;
    Ref<Text> _scoreText;
    Ref<Image> _badgeImage;
    // How high the name stands above the middle to make room for icons below it.
    float _mvpTopMargin = 0;
    Ref<View> _mvpIcon;
    // Shown when the local player doesn't want to read what this one writes.
    Ref<Object> _muteState;

    RoomPlayer _player;
    std::unique_ptr<ViewPool<View>> _mvpIconPool;
    Ref<Image> _rowImage;
};

}  // namespace game
