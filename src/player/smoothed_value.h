#pragma once

#include "core/records/record_stream.h"

namespace game {

// A number or vector that comes over to its target within some time. Movement keeps plain targets today.
template <class T>
struct SmoothedValue {
    T target{};
    T previousTarget{};
    T output{};
    T blendStartValue{};
    float blendStartTime = 0;
    float blendDuration = 0.1f;
};

// The six numbers of a blend as a record. None travels today: each client blends by itself.
struct BlendStateMessage {
    float values[6]{};

    void Serialize(RecordStream& stream) {
        for (float& value : values) stream(value);
    }
};

}  // namespace game
