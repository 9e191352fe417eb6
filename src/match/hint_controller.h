#pragma once

#include <array>
#include <string>

#include "engine/objects/component.h"

namespace game {

class Text;

// Shows a hint on the loading screen, another one each time.
class HintController : public Component {
public:
    HintController();
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _message;
    const std::array<std::string, 5> hints;
};

}  // namespace game
