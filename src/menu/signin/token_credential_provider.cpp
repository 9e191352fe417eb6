#include "menu/signin/token_credential_provider.h"

#include "engine/base/options.h"

namespace game {

REGISTER_CLASS(TokenCredentialProvider);

void TokenCredentialProvider::SignIn(Callback newCallback) {
    CredentialProvider::SignIn(std::move(newCallback));
    const std::string token = Options::Find("token").value_or("");
    Complete(token.empty() ? SignInResult::Error("The game was started without a sign-in token")
                           : SignInResult::Success(std::make_shared<TokenCredential>(token)));
}

}  // namespace game
