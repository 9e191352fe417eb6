#pragma once

#include "engine/assets/asset.h"
#include "player/effects/decals_parameters.h"

namespace game {

class Object;
class StateMachine;

// What all grenades share.
class GrenadeManagerSettings : public Asset {
public:
    // How many of each kind are made in advance.
    int PoolSize() const { return _poolSize; }
    const Ref<StateMachine>& AnimatorController() const { return _animatorController; }
    // The template of a grenade that flies.
    const Ref<Object>& Prefab() const { return _prefab; }
    const game::DecalsParameters& DecalsParameters() const { return _decalsParameters; }
    const std::string& EarRingingEvent() const { return _earRingingEvent; }
    // The sound of long ringing in the ears. Its parameter "finish_ringing" ends it.
    const std::string& DurableEarRingingEvent() const { return _durableEarRingingEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    int _poolSize = 5;
    Ref<StateMachine> _animatorController;
    Ref<Object> _prefab;
    game::DecalsParameters _decalsParameters;
    std::string _earRingingEvent;
    std::string _durableEarRingingEvent;
};

}  // namespace game
