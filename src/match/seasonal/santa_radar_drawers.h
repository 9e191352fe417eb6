#pragma once

#include "hud/radar/radar_view.h"
#include "player/radar/radar_drawers.h"

namespace game {

// The lying hat on the radar: everybody always knows where it is.
class SantaClausHatDrawer : public IRadarObjectDrawer {
public:
    std::string Name() const override;
    bool IsVisible(PlayerController&, bool) override { return true; }
    Ref<Sprite> GetSprite(PlayerController&, bool) override { return _sprite; }
    Colour GetColor(PlayerController&, bool) override { return Colour::White; }

    void VisitFields(FieldVisitor& visit) { visit(FIELD(_sprite)); }

private:
    Ref<Sprite> _sprite;
};

// Players on the radar. Santa has pictures of their own, in their own colours: one for themselves, another
// one for everybody else.
class SantaClausPlayerDrawer : public IRadarPlayerDrawer {
public:
    bool HasSprite(PlayerController&) override { return true; }
    bool HasColor(PlayerController& player) override;
    Ref<Sprite> GetSprite(PlayerController& player) override;
    Colour GetColor(PlayerController&) override { return Colour::White; }

    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _santaRadarBallon;
    Ref<Sprite> _enemySantaRadarBallon;
    Ref<Sprite> _ballon;
};

}  // namespace game
