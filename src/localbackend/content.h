#pragma once

#include <string>

#include "engine/text/json.h"

namespace game {

// InvalidOperationException when it can't be read; the same for what follows.
std::string ReadBytes(const std::string& folder, const std::string& name);
// A file of the back end's content, a JSON object.
Json ReadContent(const std::string& folder, const char* name);
// A member that has to be there.
const Json& Member(const Json& object, std::string_view name);
// A value as JSON without comments and blanks.
std::string ToText(const Json& value);

}  // namespace game
