#pragma once

#include "hud/crosshair.h"
#include "ui/view.h"

namespace game {

class Button;

// The player's crosshair, and the way to its editor.
class CrosshairTypeField : public View {
public:
    Action<> EditHandler;
    void SetSettings(const CrosshairSettings& settings) { _crosshair->SetSettings(settings); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnEditClicked() { EditHandler(); }

    Ref<Crosshair> _crosshair;
    Ref<Button> _editButton;
};

// Shows the colour of the crosshair, and the way to its editor.
class CrosshairColorField : public View {
public:
    Action<> EditHandler;
    // Shows the colour of the settings. A text that is no colour leaves the old one.
    void SetSettings(const CrosshairSettings& settings);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnEditClicked() { EditHandler(); }

    Ref<Image> _image;
    Ref<Button> _editButton;
};

}  // namespace game
