#pragma once

#include <string>

#include "core/world/team.h"
#include "engine/assets/asset.h"
#include "engine/objects/object.h"

namespace game {

// The asset "Settings/FlagManagerSettings".
class FlagParameters : public Asset {
public:
    // How many carried flags of each team are made in advance.
    int PoolSize() const { return _poolSize; }
    // The flag as it lies in the level and hangs on a back; its own placement is that on the back.
    const Ref<Object>& CtDroppedFlag() const { return _ctDroppedFlag; }
    const Ref<Object>& TrDroppedFlag() const { return _trDroppedFlag; }
    const Ref<Object>& DroppedFlag(Team team) const {
        return team == Team::Ct ? _ctDroppedFlag : _trDroppedFlag;
    }
    // How near a player must come to a flag that lies, and a carrier to their own one at its base, in metres.
    float PickupDistance() const { return _pickupDistance; }
    float CaptureDistance() const { return _captureDistance; }
    const std::string& FlagMusicEvent() const { return _flagMusicEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    int32_t _poolSize = 0;
    Ref<Object> _ctDroppedFlag;
    Ref<Object> _trDroppedFlag;
    float _pickupDistance = 1;
    float _captureDistance = 1;
    std::string _flagMusicEvent;
};

}  // namespace game
