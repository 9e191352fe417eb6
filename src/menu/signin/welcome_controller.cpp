#include "menu/signin/welcome_controller.h"

#include "core/ads/video_ads_manager.h"
#include "core/assets/scene_names.h"
#include "core/texts/localized_texts.h"
#include "engine/objects/scene.h"
#include "engine/platform/web_page.h"
#include "options/menu_settings.h"

namespace game {

REGISTER_CLASS(WelcomeController);

void WelcomeController::OnCreate() {
    _splashScreen->Show();
    _splashScreen->SetProgress(LocalizedTexts::Common::Loading());
    _privacyPoliceDialog->Hide();
    if (VideoAdsManager::IsGdprConsentExists()) return LoadMain();

    _openPrivacyPolicy->Clicked.Add([] { WebPage::Open(MenuSettings::Load()->PrivacyPolicyUrl()); });
    _privacyPoliceDialog->Show();
    _privacyPoliceDialog->VisibleChanged.Add([](bool) { LoadMain(); });
}

void WelcomeController::LoadMain() {
    Scenes::Load(SceneNames::MainScene);
}

void WelcomeController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_splashScreen));
    visit(FIELD(_privacyPoliceDialog));
    visit(FIELD(_openPrivacyPolicy));
}

}  // namespace game
