#include "match/flags/dropped_flag_pool.h"

#include "engine/physics/collider.h"

namespace game {

DroppedFlagPool::DroppedFlagPool(const Ref<Object>& parent, const Ref<FlagParameters>& parameters)
    : parent(parent), parameters(parameters) {
    if (!parameters) throw ArgumentNullException("parameters");
    Init(parameters->PoolSize());
}

std::map<Team, DroppedFlagTemplate> DroppedFlagPool::LoadTemplates() {
    return {{Team::Ct, {parameters->CtDroppedFlag()}}, {Team::Tr, {parameters->TrDroppedFlag()}}};
}

DroppedFlagPool::PooledInstance DroppedFlagPool::Create(const Team&, DroppedFlagTemplate& flag) {
    const Ref<Object> object = flag.Template->Clone(parent);
    // Nobody runs into what somebody carries.
    for (const Ref<Collider>& collider : object->FindAllInChildren<Collider>(true))
        collider->SetEnabled(false);
    object->SetActive(false);
    return {object, {}};
}

void DroppedFlagPool::Return(const Ref<Object>& flag) {
    flag->SetParent(parent);
    flag->SetActive(false);
    KeyedObjectPool::Return(flag);
}

}  // namespace game
