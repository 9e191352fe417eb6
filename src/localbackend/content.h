#pragma once

#include <string>

#include "engine/text/json.h"

namespace game {

// The content of a file. Everything here throws InvalidOperationException for what can't be read.
std::string ReadBytes(const std::string& folder, const std::string& name);
// A file of the back end's content, a JSON object.
Json ReadContent(const std::string& folder, const char* name);
// A member that has to be there.
const Json& Member(const Json& object, std::string_view name);
// A value as JSON without comments and blanks.
std::string ToText(const Json& value);

}  // namespace game
