#include "backend/rpc/credential.h"

#include <tuple>

#include "engine/base/error.h"

namespace game {

namespace {

std::string Required(const char* name, std::string value) {
    if (value.empty()) throw ArgumentNullException(name);
    return value;
}

auto Values(const GoogleCredential& c) {
    return std::tie(c.ServerAuthCode);
}
auto Values(const GameCenterCredential& c) {
    return std::tie(c.PlayerId, c.BundleId, c.PublicKeyUrl, c.Signature, c.Timestamp, c.Salt, c.DefaultName);
}
auto Values(const FacebookCredential& c) {
    return std::tie(c.Token);
}
auto Values(const TokenCredential& c) {
    return std::tie(c.Token);
}
auto Values(const CustomCredential& c) {
    return std::tie(c.Login, c.Pass, c.Hwid);
}

template <class T>
bool AreSame(const T& one, const ICredential& other) {
    const T* same = dynamic_cast<const T*>(&other);
    return same && Values(one) == Values(*same);
}

}  // namespace

GoogleCredential::GoogleCredential(std::string serverAuthCode)
    : ServerAuthCode(Required("serverAuthCode", std::move(serverAuthCode))) {}

GameCenterCredential::GameCenterCredential(std::string playerId, std::string bundleId,
                                           std::string publicKeyUrl, std::vector<uint8_t> signature,
                                           int64_t timestamp, std::vector<uint8_t> salt,
                                           std::string defaultName)
    : PlayerId(Required("playerId", std::move(playerId))),
      BundleId(Required("bundleId", std::move(bundleId))),
      PublicKeyUrl(Required("publicKeyUrl", std::move(publicKeyUrl))),
      Signature(std::move(signature)),
      Timestamp(timestamp),
      Salt(std::move(salt)),
      DefaultName(Required("defaultName", std::move(defaultName))) {}

FacebookCredential::FacebookCredential(std::string token) : Token(std::move(token)) {}
TokenCredential::TokenCredential(std::string token) : Token(std::move(token)) {}
CustomCredential::CustomCredential(std::string login, std::string pass, int64_t hwid)
    : Login(std::move(login)), Pass(std::move(pass)), Hwid(hwid) {}

bool GoogleCredential::IsSame(const ICredential& other) const {
    return AreSame(*this, other);
}
bool GameCenterCredential::IsSame(const ICredential& other) const {
    return AreSame(*this, other);
}
bool FacebookCredential::IsSame(const ICredential& other) const {
    return AreSame(*this, other);
}
bool TokenCredential::IsSame(const ICredential& other) const {
    return AreSame(*this, other);
}
bool CustomCredential::IsSame(const ICredential& other) const {
    return AreSame(*this, other);
}

}  // namespace game
