#pragma once

#include <string>
#include <string_view>

#include "localbackend/database.h"

namespace game {

std::string HexDigits(const Database::Bytes& bytes);
// 256 random bits as text.
std::string NewSecret();
// Only this is kept of a secret.
Database::Bytes HashOf(std::string_view secret);
// Whether the text begins with the secret, in a time that doesn't tell how much of it was right.
bool BeginsWithSecret(std::string_view text, std::string_view secret);

}  // namespace game
