#pragma once

#include <memory>

#include "engine/maths/colour.h"
#include "hud/hud_component_view.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"

namespace game {

class ArmsRaceController;
class Image;
class Text;

// The mark of one kill that a rung takes.
class ArmsRaceKillMarker : public View {
public:
    // Marks the kill as made.
    void SetActive(bool active);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _image;
    Colour _activeColor = Colour::White;
    Colour _inactiveColor = Colour::White;
};

// What the player gets next, and how many kills are left to it. On the last rung there is no next one.
class ArmsRaceNextWeaponIndicator : public HudComponentView {
public:
    void Init(const Ref<const ArmsRaceController>& armsRace) { controller = armsRace; }

    void OnCreate() override;
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // What the indicator depends on.
    struct Progress {
        RoomPlayer player;
        int level = -1;
        int kills = -1;
        bool operator==(const Progress&) const = default;
    };

    Ref<ArmsRaceKillMarker> _marker;
    Ref<Image> _imageWeapon;
    Ref<Text> _fieldLevel;
    std::unique_ptr<ViewPool<ArmsRaceKillMarker>> markers;
    Ref<const ArmsRaceController> controller;
    Progress shown;
};

}  // namespace game
