#pragma once

#include <string>
#include <vector>

#include "engine/objects/fields.h"

namespace game {

// Where the player has put the touch controls. The fields' names and order are those of the stored text.
struct ControlsCustomSettings {
    // One control: its local position, its width (the height keeps its share) and the alpha of all its
    // graphics.
    struct Element {
        float PosX = 0;
        float PosY = 0;
        float SizeX = 0;
        float Alpha = 0;

        // Whether the control stays as it was designed.
        bool IsEmpty() const;
        void VisitFields(FieldVisitor& visit);
    };
    struct ButtonElement {
        // The name of the button's object.
        std::string Name;
        ControlsCustomSettings::Element Element;

        void VisitFields(FieldVisitor& visit);
    };

    // Where the movement area ends and the fire zone begins, as a share of the height.
    float FireZone = 0;
    Element Joystick;
    Element AmmoView;
    Element WeaponInfoView;
    Element GrenadeInfoView;
    std::vector<ButtonElement> Buttons;

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game
