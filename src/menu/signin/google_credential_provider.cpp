#include "menu/signin/google_credential_provider.h"

#include "menu/signin/google_sign_in.h"
#include "options/menu_settings.h"

namespace game {

REGISTER_CLASS(GoogleCredentialProvider);

bool GoogleCredentialProvider::IsSupported() const {
    return *GoogleSignIn::Current != nullptr;
}

void GoogleCredentialProvider::SignIn(Callback newCallback) {
    CredentialProvider::SignIn(std::move(newCallback));
    Run();
}

Task<> GoogleCredentialProvider::Run() {
    // Whatever happens has to end in a result: until then there is no other attempt.
    SignInResult result = SignInResult::Canceled();
    try {
        if (!IsSupported()) throw NotSupportedException("This device has no Google sign-in");
        const Task<std::string> request =
            (*GoogleSignIn::Current)->RequestServerAuthCode(MenuSettings::Load()->GoogleWebClientId());
        const std::string code = co_await request;
        result = code.empty() ? SignInResult::Error("AuthCode is invalid (empty or null)")
                              : SignInResult::Success(std::make_shared<GoogleCredential>(code));
    } catch (const CanceledException&) {
    } catch (const std::exception& failure) {
        result = SignInResult::Error(failure.what());
    }
    if (!IsMissing()) Complete(result);
}

void GoogleCredentialProvider::SignOut() {
    if (IsSupported()) (*GoogleSignIn::Current)->SignOut();
}

}  // namespace game
