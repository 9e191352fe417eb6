#pragma once

#include "menu/signin/privacy_police_dialog.h"
#include "menu/splash_screen.h"

namespace game {

// The game's first scene, "Welcome": asks what must be asked before anything else, then makes way for the
// main scene.
class WelcomeController : public Component {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    static void LoadMain();

    Ref<SplashScreen> _splashScreen;
    Ref<PrivacyPoliceDialog> _privacyPoliceDialog;
    Ref<Button> _openPrivacyPolicy;
};

}  // namespace game
