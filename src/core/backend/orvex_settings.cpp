/*
 * Loads the settings asset on first use, keeps it for each client, and lists the fields that a
 * visitor reaches.
 */
#include "core/backend/orvex_settings.h"

#include "engine/assets/assets.h"
#include "engine/base/client.h"

namespace game {

REGISTER_CLASS(OrvexSettings);

const Ref<OrvexSettings>& OrvexSettings::Instance() {
    static constinit ClientLocal<Ref<OrvexSettings>> instance;
    // When no asset was found the instance stays empty, and the next call tries again.
    if (!*instance) *instance = Assets::Load<OrvexSettings>("OrvexSettings");
    return *instance;
}

void OrvexSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_gameId));
    visit(FIELD(_gameCode));
}

}  // namespace game
