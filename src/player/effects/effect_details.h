#pragma once

#include "engine/objects/fields.h"
#include "settings/video_settings.h"

namespace game {

// How many effects of a kind there may be, by the effect detail of the video settings.
struct EffectDetails {
    int _highDetailCount = 0;
    int _mediumDetailCount = 0;
    int _lowDetailCount = 0;
    int _veryLowDetailCount = 0;

    // How many there may be at a level; none when effects are switched off.
    int GetPoolSize(QualityLevel level) const;
    // The pool's size for the present settings.
    int GetPoolSize() const;

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game
