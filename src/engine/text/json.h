#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// A value of a JSON text, with its place for messages. The members of an object keep their order.
struct Json {
    enum class Kind : uint8_t { Null, Bool, Integer, Number, Text, List, Object };

    // FormatException, with the place, for anything that isn't JSON or is nested more than 100 deep. Comments
    // are fine. The file's name is for messages; it must outlive the value.
    static Json Parse(std::string_view text, const char* file = "");

    bool Is(Kind wanted) const { return kind == wanted; }
    bool IsNumber() const { return kind == Kind::Integer || kind == Kind::Number; }
    // The first member of that name, or null.
    const Json* Find(std::string_view member) const;
    // The value as a message has it: "5", "a list".
    std::string Describe() const;
    // "UI/Dialogs.json:41", or "line 41" without a file.
    std::string Place() const;

    Kind kind = Kind::Null;
    bool boolean = false;
    int line = 0;
    const char* file = "";
    int64_t integer = 0;
    // The value of an integer, too.
    double number = 0;
    std::string text;
    // The name of a member, in an object.
    std::string name;
    // Elements of a list, members of an object.
    std::vector<Json> items;
};

// Appends a text with its quotes. What isn't UTF-8 becomes the replacement character.
void AppendJsonText(std::string& json, std::string_view text);
// Appends the shortest form that reads back as the same float; null for what JSON can't say.
void AppendJsonNumber(std::string& json, float value);
void AppendJsonNumber(std::string& json, double value);

}  // namespace game
