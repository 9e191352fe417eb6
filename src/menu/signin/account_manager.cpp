#include "menu/signin/account_manager.h"

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/local_store.h"
#include "engine/base/client.h"
#include "engine/base/options.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(AccountManager);

// Spelled as in what players have stored.
static constexpr const char* lastAccountKey = "CredentialPovider";

void AccountManager::Init() {
    if (isInitialized) return;
    for (const Ref<CredentialProvider>& provider : GetObject().FindAll<CredentialProvider>()) {
        const CredentialType kind = provider->GetId();
        if (!providers.emplace(kind, provider).second) throw DuplicateKeyException(ToText(kind));
        if (provider->IsSupported()) supported.push_back(kind);
    }
    _signInView->Init(supported);
    _signInView->ClickHandler = Action<CredentialType>(this, &AccountManager::OnAccountChosen);
    isInitialized = true;
}

void AccountManager::SignIn(Callback newCallback) {
    Init();
    callback = std::move(newCallback);
    _splashScreen->SetProgress("");

    CredentialType kind = GetLastSignInAccount();
    // Whoever starts the game as a certain player has chosen; but only for the start.
    static constinit ClientLocal<bool> hasStarted;
    const bool isStart = !std::exchange(*hasStarted, true);
    if (kind == CredentialType::None && isStart) {
        if (Options::IsSet("player")) kind = CredentialType::Token;
        // Nothing to choose. Who has signed out is asked all the same: else they would be in again at once.
        if (supported.size() == 1) kind = supported.front();
    }
    if (kind == CredentialType::None) {
        // The game waits for the player, not the player for the game.
        _splashScreen->HideProgress();
        return _signInView->Show();
    }
    if (const Ref<CredentialProvider> provider = FindProvider(kind)) return SignInWith(provider);
    // Stored by another version of the game, or on another kind of device.
    LoggerOf<AccountManager>().Warning("There is no sign-in with " + ToText(kind) + " here");
    Forget();
    _signInView->Show();
}

void AccountManager::SignInNew(Callback newCallback) {
    Forget();
    SignIn(std::move(newCallback));
}

void AccountManager::SignOut() {
    Init();
    // After a match the scene is new, while the player is still signed in with the remembered account.
    const Ref<CredentialProvider> provider =
        currentProvider ? currentProvider : FindProvider(GetLastSignInAccount());
    if (!provider) throw Exception("Are you sign in?");
    Forget();
    provider->SignOut();
}

CredentialType AccountManager::GetAccountId() const {
    return currentProvider ? currentProvider->GetId() : CredentialType::None;
}

CredentialType AccountManager::GetLastSignInAccount() {
    return ParseEnum<CredentialType>(LocalStore::GetText(lastAccountKey)).value_or(CredentialType::None);
}

Ref<CredentialProvider> AccountManager::FindProvider(CredentialType kind) const {
    const auto found = providers.find(kind);
    return found != providers.end() && found->second->IsSupported() ? found->second : nullptr;
}

void AccountManager::SignInWith(const Ref<CredentialProvider>& provider) {
    if (!provider) throw ArgumentNullException("provider");
    _signInView->Hide();
    _splashScreen->SetProgress(LocalizedTexts::Auth::Connecting());
    provider->SignIn([self = Ref(this), provider](const SignInResult& result) {
        if (self) self->OnSignedIn(provider, result);
    });
}

void AccountManager::OnSignedIn(const Ref<CredentialProvider>& provider, const SignInResult& result) {
    _splashScreen->SetProgress("");
    if (result.IsSuccess()) {
        currentProvider = provider;
        Remember(provider->GetId());
        const Callback waiting = std::exchange(callback, nullptr);
        return waiting(result.Credential());
    }
    Forget();
    const std::string text =
        result.IsCanceled() ? LocalizedTexts::Auth::SignInCanceled() : result.ErrorText();
    Dialogs::Message(ToText(provider->GetId()), text, [self = Ref(this)] {
        if (self) self->SignInNew(self->callback);
    });
}

void AccountManager::Remember(CredentialType kind) {
    LocalStore::SetText(lastAccountKey, ToText(kind));
    LocalStore::Flush();
}

void AccountManager::Forget() {
    LocalStore::Delete(lastAccountKey);
    LocalStore::Flush();
}

void AccountManager::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_splashScreen));
    visit(FIELD(_signInView));
}

}  // namespace game
