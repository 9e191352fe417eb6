#pragma once

#include <string>

#include "engine/graphics/sprite.h"
#include "engine/maths/colour.h"
#include "weapons/weapon_id.h"

namespace game {

class PlayerController;

// Shows weapons of one kind that lie in the level on the radar of the viewer. Spotted: somebody of their team
// sees it.
class IRadarWeaponDrawer {
public:
    virtual ~IRadarWeaponDrawer() = default;
    virtual game::WeaponId WeaponId() const = 0;
    virtual bool IsVisible(PlayerController& viewer, bool spotted) = 0;
    virtual Ref<Sprite> GetSprite(PlayerController& viewer, bool spotted) = 0;
    virtual Colour GetColor(PlayerController& viewer, bool spotted) = 0;
};

// Shows objects of one name on the radar; they need an ObjectOcclusionController.
class IRadarObjectDrawer {
public:
    virtual ~IRadarObjectDrawer() = default;
    virtual std::string Name() const = 0;
    virtual bool IsVisible(PlayerController& viewer, bool spotted) = 0;
    virtual Ref<Sprite> GetSprite(PlayerController& viewer, bool spotted) = 0;
    virtual Colour GetColor(PlayerController& viewer, bool spotted) = 0;
};

}  // namespace game
