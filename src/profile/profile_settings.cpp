#include "profile/profile_settings.h"

#include "engine/assets/localization.h"
#include "engine/graphics/sprite.h"

namespace game {

REGISTER_CLASS(ProfileSettings);

std::string Profile::LevelDefinition::Name() const {
    const std::string rank = Localization::Find("Ranks/" + _name).value_or(_name);
    return _step.empty() ? rank : rank + " " + _step;
}

void Profile::LevelDefinition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_icon));
    visit(FIELD(_name));
    visit(FIELD(_step));
}

void ProfileSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_startLevelUpXp));
    visit(FIELD(_levelUpXpK));
    visit(FIELD(_levels));
    visit(FIELD(_ranks));
}

}  // namespace game
