#pragma once

#include <memory>
#include <string>

#include "engine/base/client.h"
#include "engine/base/task.h"

namespace game {

// The platform's own sign-in with a Google account.
class GoogleSignIn {
public:
    virtual ~GoogleSignIn() = default;

    // Lets the player choose an account and gives a code with which the server of that client id gets their
    // identity and e-mail address. CanceledException when they leave it; other failures name what went wrong.
    virtual Task<std::string> RequestServerAuthCode(const std::string& webClientId) = 0;
    virtual void SignOut() = 0;

    // The sign-in of this device, set by its program; none elsewhere.
    static inline ClientLocal<std::shared_ptr<GoogleSignIn>> Current;
};

}  // namespace game
