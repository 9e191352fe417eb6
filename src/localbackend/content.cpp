#include "localbackend/content.h"

#include <fstream>
#include <sstream>

#include "engine/base/error.h"

namespace game {

std::string ReadBytes(const std::string& folder, const std::string& name) {
    std::ifstream file(folder + "/" + name, std::ios::binary);
    std::ostringstream bytes;
    if (!file || !(bytes << file.rdbuf())) {
        throw InvalidOperationException("Can't read " + folder + "/" + name);
    }
    return bytes.str();
}

Json ReadContent(const std::string& folder, const char* name) {
    return Json::Parse(ReadBytes(folder, name), name);
}

const Json& Member(const Json& object, std::string_view name) {
    const Json* const member = object.Find(name);
    if (!member)
        throw InvalidOperationException(object.Place() + ": there is no \"" + std::string(name) + "\"");
    return *member;
}

std::string ToText(const Json& value) {
    const bool isObject = value.Is(Json::Kind::Object);
    if (!isObject && !value.Is(Json::Kind::List)) {
        std::string text;
        if (value.Is(Json::Kind::Text)) {
            AppendJsonText(text, value.text);
            return text;
        }
        return value.Describe();
    }
    std::string text(1, isObject ? '{' : '[');
    for (const Json& item : value.items) {
        if (text.size() > 1) text += ',';
        if (isObject) {
            AppendJsonText(text, item.name);
            text += ':';
        }
        text += ToText(item);
    }
    return text + (isObject ? '}' : ']');
}

}  // namespace game
