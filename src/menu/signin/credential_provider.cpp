#include "menu/signin/credential_provider.h"

namespace game {

void CredentialProvider::SignIn(Callback newCallback) {
    if (callback) throw Exception("Already in progress");
    callback = std::move(newCallback);
}

void CredentialProvider::Complete(SignInResult result) {
    StartRoutine(HandOver(std::move(result)));
}

Routine CredentialProvider::HandOver(SignInResult result) {
    co_yield nullptr;
    const Callback waiting = std::exchange(callback, nullptr);
    waiting(result);
}

}  // namespace game
