#pragma once

#include "engine/base/task.h"
#include "menu/signin/account_manager.h"

namespace game {

// The menu's hold on the session with the back end: signs the player in, connects again when the connection
// was lost, signs them out. Whatever fails is told to the player, with a way on.
//
//     manager->ConnectedEvent.Add(this, &MainController::OnConnected);
//     manager->SignIn();
class OrvexManager : public Component {
public:
    // Raised when the player is signed in, with all services loaded.
    Event<> ConnectedEvent;
    Event<> ReconnectedEvent;
    // Raised when the connection was lost; reconnecting is under way.
    Event<> ConnectionFailedEvent;
    // Raised when the player has signed out.
    Event<> DisonnectedEvent;

    // The manager of the main scene; missing elsewhere.
    static const Ref<OrvexManager>& Instance() { return *instance; }

    // Does whatever is missing to be signed in and connected. When nothing is, ConnectedEvent comes before it
    // returns.
    void SignIn();
    // Signs out. DisonnectedEvent comes when it has ended. Fails when nobody is signed in.
    Task<> SignOut();
    // The kind of account; none until somebody has signed in in this scene.
    CredentialType GetAccountId() const { return _accountManager->GetAccountId(); }

    void OnCreate() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    virtual void RaiseReconnected() { ReconnectedEvent(); }
    virtual void RaiseConnected() { ConnectedEvent(); }
    virtual void OnConnectionFailed();

private:
    void RequestCredentialAndSignIn();
    void RequestNewCredentialAndSignIn();
    Task<> SignInWithCredential(std::shared_ptr<ICredential> credential);
    // Tells the player why signing in has failed. Throws the failure again when it isn't one that simply
    // happens.
    void TellSignInFailure(const std::exception_ptr& failure);
    Task<> Reconnect();
    // Tells the player that somebody else has signed in with this account.
    void TellReplaced();

    static inline ClientLocal<Ref<OrvexManager>> instance;

    Ref<SplashScreen> _splashScreen;
    Ref<AccountManager> _accountManager;
};

}  // namespace game
