#pragma once

#include <array>
#include <string>

#include "engine/objects/component.h"

namespace game {

class Text;

// Shows one piece of advice, another one each time.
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
