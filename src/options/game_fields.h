#pragma once

#include "net/server_registry.h"
#include "settings/game_settings.h"
#include "ui/fields/radio_button_group.h"

namespace game {

// The region in which the player's matches are, or none. The player chooses it on a screen of its own.
class RegionSelectField : public Field<ServerRegistry::Server> {
public:
    // Opens the screen of regions. Does nothing where there is no such screen, as in a match.
    void OpenRegionSelect();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(ServerRegistry::Server value) override;

private:
    void OnRegionSelected(ServerRegistry::Server server);

    // A text that is a format: {0} is the caption, {1} the region's name.
    Ref<Text> _label;
    Ref<Button> _selectButton;
    std::string _labelFormat;
};

class FieldOfViewTypeField : public RadioButtonGroup<FieldOfViewType> {
protected:
    void InitFormatter() override;
};

// Says with which kind of account the player has signed in.
class SignOutButton : public View {
public:
    Action<> ClickHandler;
    void SetAccount(const std::string& account);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick() { ClickHandler(); }

    Ref<Text> _label;
    Ref<Button> _button;
};

}  // namespace game
