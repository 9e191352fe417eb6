#pragma once

#include "menu/signin/credential_provider.h"

namespace game {

// The account that a token stands for. The program is given the token when it is started (--token).
class TokenCredentialProvider : public CredentialProvider {
public:
    void SignIn(Callback newCallback) override;
    void SignOut() override {}
    bool IsSupported() const override { return true; }
    CredentialType GetId() const override { return CredentialType::Token; }
};

}  // namespace game
