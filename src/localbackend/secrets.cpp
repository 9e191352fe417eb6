#include "localbackend/secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/base/error.h"

namespace game {

std::string HexDigits(const Database::Bytes& bytes) {
    std::string text;
    for (const uint8_t byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string NewSecret() {
    Database::Bytes bytes(32);
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
        throw InvalidOperationException("There are no random numbers");
    return HexDigits(bytes);
}

Database::Bytes HashOf(std::string_view secret) {
    Database::Bytes hash(EVP_MAX_MD_SIZE);
    unsigned size = 0;
    if (EVP_Digest(secret.data(), secret.size(), hash.data(), &size, EVP_sha256(), nullptr) != 1) {
        throw InvalidOperationException("SHA-256 failed");
    }
    hash.resize(size);
    return hash;
}

bool BeginsWithSecret(std::string_view text, std::string_view secret) {
    return text.size() >= secret.size() && CRYPTO_memcmp(text.data(), secret.data(), secret.size()) == 0;
}

}  // namespace game
