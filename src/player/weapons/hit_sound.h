#pragma once

#include "engine/objects/fields.h"

namespace game {

// The sounds that are heard when somebody is hit.
class HitSound {
public:
    const std::string& BodyEvent() const { return _bodyEvent; }
    const std::string& HeadshotEvent() const { return _headshotEvent; }

    void VisitFields(FieldVisitor& visit);

private:
    std::string _bodyEvent;
    std::string _headshotEvent;
};

}  // namespace game
