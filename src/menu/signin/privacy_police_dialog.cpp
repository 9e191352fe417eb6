#include "menu/signin/privacy_police_dialog.h"

#include "core/ads/video_ads_manager.h"

namespace game {

REGISTER_CLASS(PrivacyPoliceDialog);

void PrivacyPoliceDialog::OnCreate() {
    _noButton->Clicked.Add([this] { Answer(false); });
    _yesButton->Clicked.Add([this] { Answer(true); });
}

void PrivacyPoliceDialog::Answer(bool consent) {
    VideoAdsManager::SetSetGdprConsent(consent);
    Hide();
}

void PrivacyPoliceDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_noButton));
    visit(FIELD(_yesButton));
}

}  // namespace game
