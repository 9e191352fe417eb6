#pragma once

#include <memory>
#include <string>

#include "backend/rpc/credential.h"
#include "engine/base/event.h"
#include "engine/objects/component.h"
#include "engine/text/enum_names.h"

namespace game {

// The kinds of accounts. Their names are stored.
enum class CredentialType { None, Google, Facebook, GameCenter, Token };
ENUM_NAMES(CredentialType, {"None", CredentialType::None}, {"Google", CredentialType::Google},
           {"Facebook", CredentialType::Facebook}, {"GameCenter", CredentialType::GameCenter},
           {"Token", CredentialType::Token});

// How a provider's sign-in ended: with a credential, with an error text, or because the player left it.
class SignInResult {
public:
    static SignInResult Success(std::shared_ptr<ICredential> credential) {
        return {std::move(credential), "", false};
    }
    static SignInResult Error(std::string text) { return {nullptr, std::move(text), false}; }
    static SignInResult Canceled() { return {nullptr, "", true}; }

    bool IsSuccess() const { return credential != nullptr; }
    bool IsCanceled() const { return canceled; }
    // The credential; none unless it is a success.
    const std::shared_ptr<ICredential>& Credential() const { return credential; }
    const std::string& ErrorText() const { return error; }

private:
    SignInResult(std::shared_ptr<ICredential> credential, std::string error, bool canceled)
        : credential(std::move(credential)), error(std::move(error)), canceled(canceled) {}

    std::shared_ptr<ICredential> credential;
    std::string error;
    bool canceled;
};

// Gets the credential of one kind of account. It stands on the object of the account manager.
class CredentialProvider : public Component {
public:
    using Callback = Action<const SignInResult&>;

    // Signs in. The result always comes in a later frame. "Already in progress" until it has come. Overrides
    // call their base first.
    virtual void SignIn(Callback newCallback);
    virtual void SignOut() = 0;
    // Whether players may choose it on this device.
    virtual bool IsSupported() const = 0;
    virtual CredentialType GetId() const = 0;

protected:
    // Hands over the result in the next frame, and is free for the next sign-in.
    void Complete(SignInResult result);

private:
    Routine HandOver(SignInResult result);

    Callback callback;
};

}  // namespace game
