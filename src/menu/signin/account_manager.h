#pragma once

#include <map>
#include <memory>

#include "menu/signin/account_select_view.h"
#include "menu/splash_screen.h"

namespace game {

// Gets the credential with which the player signs in: from the kind of account that they used last, or else
// from the one that they choose. The providers stand on the same object.
class AccountManager : public Component {
public:
    using Callback = Action<std::shared_ptr<ICredential>>;

    // Calls back once a provider has signed in; what fails before that is told and tried anew here.
    void SignIn(Callback newCallback);
    // Signs in anew: asks for the account in any case.
    void SignInNew(Callback newCallback);
    // Forgets the account. "Are you sign in?" when there is none.
    void SignOut();

    // The kind of account of the last sign-in in this scene; stays after signing out.
    CredentialType GetAccountId() const;
    // The kind of account that is remembered, None without one.
    static CredentialType GetLastSignInAccount();

    void VisitFields(FieldVisitor& visit) override;

private:
    // Called once: finds the providers and offers the kinds that this device has.
    void Init();
    // The provider of a kind; missing for one that this device can't sign in with.
    Ref<CredentialProvider> FindProvider(CredentialType kind) const;
    void OnAccountChosen(CredentialType kind) { SignInWith(FindProvider(kind)); }
    void SignInWith(const Ref<CredentialProvider>& provider);
    void OnSignedIn(const Ref<CredentialProvider>& provider, const SignInResult& result);

    static void Remember(CredentialType kind);
    static void Forget();

    Ref<SplashScreen> _splashScreen;
    Ref<AccountSelectView> _signInView;

    std::map<CredentialType, Ref<CredentialProvider>> providers;
    // The kinds that players may choose here.
    std::vector<CredentialType> supported;
    Ref<CredentialProvider> currentProvider;
    Callback callback;
    bool isInitialized = false;
};

}  // namespace game
