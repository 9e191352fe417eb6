#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "net/server_registry.h"
#include "ui/view.h"

namespace game {

// Where a match is looked for, and how far away that is.
class RegionLabel : public View {
public:
    Action<> RegionHandler;

    // Shows a region; none shows that nothing is chosen. Hides the ping.
    void SetRegion(ServerRegistry::Server server);
    const ServerRegistry::Server& Region() const { return region; }
    // Shows the ping in milliseconds.
    void SetPing(int ping);
    void HidePing();

    const Ref<Button>& GetButton() const { return _button; }
    void SetInteractable(bool value) { _button->SetInteractable(value); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _button;
    Ref<Text> _regionText;
    Ref<Text> _pingText;

    ServerRegistry::Server region;
};

// How the search for a match goes on.
class StateLabel : public View {
public:
    void SetStateText(const std::string& text);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _stateText;
};

}  // namespace game
