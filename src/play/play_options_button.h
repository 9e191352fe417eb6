#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "play/play_options.h"
#include "ui/view.h"

namespace game {

// Shows what is to be played, and is pressed to change it.
class PlayOptionsButton : public View {
public:
    Action<> PlayOptionsHandler;

    // Shows options. None shows that nothing is chosen. So does a mode that there isn't (any more); the
    // options are kept.
    void SetPlayOptions(std::optional<game::PlayOptions> options);
    const std::optional<game::PlayOptions>& PlayOptions() const { return options; }

    const Ref<Button>& GetButton() const { return _button; }
    bool IsInteractable() const { return _button->IsInteractable(); }
    void SetInteractable(bool value) { _button->SetInteractable(value); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _gameModeText;
    Ref<Text> _levelsText;
    Ref<Button> _button;

    std::optional<game::PlayOptions> options;
};

}  // namespace game
