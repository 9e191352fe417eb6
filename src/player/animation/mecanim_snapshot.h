#pragma once

#include "player/animation/mecanim_state_record.h"
#include "player/interpolator.h"
#include "player/snapshot.h"

namespace game {

class MecanimSnapshot : public Snapshot {
public:
    MecanimStateRecord record;

    void Serialize(RecordStream& stream) override;
};

// Blends two snapshots of an animator: runs each layer on between them; a state that is only in the later one
// shows from the moment at which it began.
class MecanimInterpolator : public Interpolator<MecanimSnapshot> {
public:
    const MecanimSnapshot& Interpolate(const MecanimSnapshot& from, const MecanimSnapshot& to,
                                       float t) override;
    static MecanimLayerState BlendLayer(const MecanimLayerState& from, const MecanimLayerState& to, float t);

private:
    MecanimSnapshot result;
};

}  // namespace game
