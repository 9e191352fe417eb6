#pragma once

#include <array>
#include <memory>

#include "engine/objects/component.h"
#include "engine/widgets/text.h"

namespace game {

struct GameSettings;

// Shows the frame rate, averaged over the last 20 frames, while the player has it switched on in the game
// settings.
class FpsCounter : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ApplySettings(const std::shared_ptr<GameSettings>& settings);

    Ref<Text> _text;
    // The colours from 45 frames a second, from 25, and below.
    Colour _greenColor{0.35f, 0.85f, 0.35f, 1};
    Colour _yellowColor{0.95f, 0.8f, 0.2f, 1};
    Colour _redColor{0.95f, 0.3f, 0.25f, 1};

    std::array<int, 20> samples{};
    size_t next = 0;
};

}  // namespace game
