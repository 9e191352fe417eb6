#pragma once

#include "engine/objects/fields.h"
#include "hud/radar/radar_view.h"
#include "player/radar/radar_drawers.h"

namespace game {

// The bomb on the radar before it is planted: a mark on its carrier, or where it lies. Tr always know where
// that is, Ct only while one of them sees it.
class DefuseBombDrawer : public IRadarWeaponDrawer, public IRadarPlayerDrawer {
public:
    const Ref<Sprite>& BombSprite() const { return _bombSprite; }

    game::WeaponId WeaponId() const override { return game::WeaponId::Bomb; }
    bool IsVisible(PlayerController& viewer, bool spotted) override;
    Ref<Sprite> GetSprite(PlayerController& viewer, bool spotted) override { return _bombSprite; }
    Colour GetColor(PlayerController& viewer, bool spotted) override;

    bool HasSprite(PlayerController& player) override;
    bool HasColor(PlayerController& player) override { return false; }
    Ref<Sprite> GetSprite(PlayerController& player) override { return _bombSprite; }
    Colour GetColor(PlayerController& player) override { return {0, 0, 0, 0}; }

    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _bombSprite;
    Colour _trColor = Colour::White;
    Colour _ctColor = Colour::White;
};

// The planted bomb: it flashes with each beep. Ct know of it once one of them has seen it in this round.
class DefusePlantedBombDrawer : public IRadarObjectDrawer {
public:
    // Begins a new round: nobody of Ct knows of a bomb.
    void Hide() { _isVisible = false; }
    // Flashes for a beep at that engine time.
    void Flash(float time) { _time = time; }

    std::string Name() const override { return "Bomb"; }
    bool IsVisible(PlayerController& viewer, bool spotted) override;
    Ref<Sprite> GetSprite(PlayerController& viewer, bool spotted) override { return _bombSprite; }
    Colour GetColor(PlayerController& viewer, bool spotted) override;

    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _bombSprite;
    Colour _color = Colour::White;
    // How long a flash takes, in seconds.
    float _animationDuration = 1;
    Curve _animationCurve;
    bool _isVisible = false;
    float _time = 0;
};

}  // namespace game
