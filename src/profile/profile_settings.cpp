#include "profile/profile_settings.h"

#include "engine/graphics/sprite.h"

namespace game {

REGISTER_CLASS(ProfileSettings);

void Profile::LevelDefinition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_icon));
    visit(FIELD(_name));
}

void ProfileSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_startLevelUpXp));
    visit(FIELD(_levelUpXpK));
    visit(FIELD(_levels));
    visit(FIELD(_ranks));
}

}  // namespace game
