#pragma once

#include <string>
#include <string_view>

#include "localbackend/database.h"

namespace game {

std::string HexDigits(const Database::Bytes& bytes);
// 256 random bits as text.
std::string NewSecret();
// The hash of a secret, which is all that is kept of it.
Database::Bytes HashOf(std::string_view secret);
// Whether the text begins with the secret, compared in a time that doesn't tell how much of it was right.
bool BeginsWithSecret(std::string_view text, std::string_view secret);

}  // namespace game
