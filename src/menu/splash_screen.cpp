#include "menu/splash_screen.h"

namespace game {

REGISTER_CLASS(SplashScreen);

void SplashScreen::Show() {
    View::Show();
    HideProgress();
}

void SplashScreen::HideProgress() {
    _progress->SetActive(false);
}

void SplashScreen::SetProgress(const std::string& text) {
    _progress->SetActive(true);
    _progressText->SetText(text);
}

void SplashScreen::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_progress));
    visit(FIELD(_progressText));
}

}  // namespace game
