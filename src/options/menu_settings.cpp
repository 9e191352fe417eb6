#include "options/menu_settings.h"

#include "core/assets/resource_loader.h"

namespace game {

REGISTER_CLASS(MenuSettings);

Ref<MenuSettings> MenuSettings::Load() {
    return ResourceLoader::Load<MenuSettings>("Settings/MenuSettings");
}

void MenuSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_updatePageUrl));
    visit(FIELD(_privacyPolicyUrl));
    visit(FIELD(_communityGroupUrl));
    visit(FIELD(_vkUrl));
    visit(FIELD(_facebookUrl));
    visit(FIELD(_twitterUrl));
    visit(FIELD(_discordUrl));
    visit(FIELD(_googleWebClientId));
}

}  // namespace game
