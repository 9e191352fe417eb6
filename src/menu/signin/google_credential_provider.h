#pragma once

#include "engine/base/task.h"
#include "menu/signin/credential_provider.h"

namespace game {

// Google accounts, on devices that have GoogleSignIn.
class GoogleCredentialProvider : public CredentialProvider {
public:
    void SignIn(Callback newCallback) override;
    void SignOut() override;
    bool IsSupported() const override;
    CredentialType GetId() const override { return CredentialType::Google; }

private:
    Task<> Run();
};

}  // namespace game
