#pragma once

#include "core/pools/keyed_object_pool.h"
#include "core/world/team.h"
#include "match/flags/flag_parameters.h"

namespace game {

struct DroppedFlagTemplate {
    Ref<Object> Template;
};
struct NoAttributes {};

// The object pool of flags that hang on backs. One comes hidden, for the taker to place and show.
class DroppedFlagPool : public KeyedObjectPool<Team, Ref<Object>, DroppedFlagTemplate, NoAttributes> {
public:
    // Makes the flags. Free ones lie below the parent. ArgumentNullException "parameters" without them.
    DroppedFlagPool(const Ref<Object>& parent, const Ref<FlagParameters>& parameters);

    void Return(const Ref<Object>& flag) override;

private:
    std::map<Team, DroppedFlagTemplate> LoadTemplates() override;
    PooledInstance Create(const Team& team, DroppedFlagTemplate& flag) override;
    void SetupTemplate(DroppedFlagTemplate&) override {}
    void SetupInstance(const Ref<Object>&, NoAttributes&, DroppedFlagTemplate&) override {}

    Ref<Object> parent;
    Ref<FlagParameters> parameters;
};

}  // namespace game
