#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

// Proof of who the player is, got from a sign-in provider. Each kind is one class below; the player API asks
// the back end's matching service for a session ticket.
class ICredential {
public:
    virtual ~ICredential() = default;
    // Whether it proves the same with the same values.
    virtual bool IsSame(const ICredential& other) const = 0;
};

struct GoogleCredential : ICredential {
    // ArgumentNullException when it is empty.
    explicit GoogleCredential(std::string serverAuthCode);
    bool IsSame(const ICredential& other) const override;
    const std::string ServerAuthCode;
};

struct GameCenterCredential : ICredential {
    // ArgumentNullException naming the first of playerId, bundleId, publicKeyUrl, defaultName that is empty.
    GameCenterCredential(std::string playerId, std::string bundleId, std::string publicKeyUrl,
                         std::vector<uint8_t> signature, int64_t timestamp, std::vector<uint8_t> salt,
                         std::string defaultName);
    bool IsSame(const ICredential& other) const override;
    const std::string PlayerId;
    const std::string BundleId;
    const std::string PublicKeyUrl;
    const std::vector<uint8_t> Signature;
    const int64_t Timestamp;
    const std::vector<uint8_t> Salt;
    // The name that a new account gets.
    const std::string DefaultName;
};

struct FacebookCredential : ICredential {
    explicit FacebookCredential(std::string token);
    bool IsSame(const ICredential& other) const override;
    const std::string Token;
};

// For development: a token that the back end's test service accepts.
struct TokenCredential : ICredential {
    explicit TokenCredential(std::string token);
    bool IsSame(const ICredential& other) const override;
    const std::string Token;
};

// The back end has no ticket for this kind: signing in with it fails.
struct CustomCredential : ICredential {
    CustomCredential(std::string login, std::string pass, int64_t hwid);
    bool IsSame(const ICredential& other) const override;
    const std::string Login;
    const std::string Pass;
    const int64_t Hwid;
};

}  // namespace game
