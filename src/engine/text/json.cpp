#include "engine/text/json.h"

#include <charconv>
#include <cmath>
#include <iterator>
#include <nlohmann/json.hpp>

#include "engine/base/error.h"
#include "engine/text/utf.h"

namespace game {

namespace {

// Reads characters and counts lines on the way.
class CountingIterator {
public:
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    CountingIterator(const char* at, int* line) : at(at), line(line) {}
    reference operator*() const { return *at; }
    CountingIterator& operator++() {
        if (*at++ == '\n') ++*line;
        return *this;
    }
    CountingIterator operator++(int) {
        const CountingIterator before = *this;
        ++*this;
        return before;
    }
    bool operator==(const CountingIterator& other) const { return at == other.at; }

private:
    const char* at;
    int* line;
};

std::string PlaceOf(const char* file, int line) {
    return (*file ? std::string(file) + ":" : "line ") + std::to_string(line);
}

class Builder : public nlohmann::json_sax<nlohmann::json> {
public:
    Builder(const char* file, const int& line) : file(file), line(line) {}

    bool null() override { return Add(Json::Kind::Null) != nullptr; }
    bool boolean(bool value) override {
        Add(Json::Kind::Bool)->boolean = value;
        return true;
    }
    bool number_integer(number_integer_t value) override {
        Json* json = Add(Json::Kind::Integer);
        json->integer = value;
        json->number = double(value);
        return true;
    }
    bool number_unsigned(number_unsigned_t value) override {
        if (value <= uint64_t(INT64_MAX)) return number_integer(int64_t(value));
        return number_float(double(value), "");
    }
    bool number_float(number_float_t value, const string_t&) override {
        Add(Json::Kind::Number)->number = value;
        return true;
    }
    bool string(string_t& value) override {
        Add(Json::Kind::Text)->text = std::move(value);
        return true;
    }
    bool binary(binary_t&) override { return false; }
    bool key(string_t& value) override {
        name = std::move(value);
        return true;
    }
    bool start_object(size_t) override { return Open(Json::Kind::Object); }
    bool start_array(size_t) override { return Open(Json::Kind::List); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& error) override {
        // "[json.exception.parse_error.101] parse error at line 1, column 5: syntax error ..."
        const std::string_view text = error.what();
        const size_t cause = text.find(": ");
        throw FormatException(PlaceOf(file, line) + ": " + std::string(text.substr(cause + 2)));
    }

    Json TakeRoot() { return std::move(values.front()); }

private:
    static constexpr size_t deepest = 100;

    Json* Add(Json::Kind kind) {
        Json* json = &values.emplace_back();
        json->kind = kind;
        json->line = line;
        json->file = file;
        json->name = std::move(name);
        name.clear();
        return json;
    }
    bool Open(Json::Kind kind) {
        if (open.size() == deepest) throw FormatException(PlaceOf(file, line) + ": nested too deep");
        open.push_back(values.size());
        Add(kind);
        return true;
    }
    bool Close() {
        // All behind it is inside. Now that their number is known, they get just the memory that they need.
        const auto first = values.begin() + ptrdiff_t(open.back()) + 1;
        values[open.back()].items.assign(std::make_move_iterator(first),
                                         std::make_move_iterator(values.end()));
        values.erase(first, values.end());
        open.pop_back();
        return true;
    }

    const char* file;
    const int& line;
    std::string name;
    // In the order of the text, without what is inside of closed ones.
    std::vector<Json> values;
    // Which of them are lists and objects that go on.
    std::vector<size_t> open;
};

template <class T>
void AppendFloat(std::string& json, T value) {
    if (!std::isfinite(value)) {
        json += "null";
        return;
    }
    char text[32];
    const std::string_view digits(text, std::to_chars(text, text + sizeof(text), value).ptr - text);
    json += digits;
    if (digits.find_first_of(".e") == digits.npos) json += ".0";
}

}  // namespace

Json Json::Parse(std::string_view text, const char* file) {
    int line = 1;
    Builder builder(file, line);
    nlohmann::json::sax_parse(CountingIterator(text.data(), &line),
                              CountingIterator(text.data() + text.size(), &line), &builder,
                              nlohmann::json::input_format_t::json, true, true);
    return builder.TakeRoot();
}

const Json* Json::Find(std::string_view member) const {
    for (const Json& item : items) {
        if (item.name == member && kind == Kind::Object) return &item;
    }
    return nullptr;
}

std::string Json::Describe() const {
    switch (kind) {
        case Kind::Null:
            return "null";
        case Kind::Bool:
            return boolean ? "true" : "false";
        case Kind::Integer:
            return std::to_string(integer);
        case Kind::Number: {
            std::string result;
            AppendJsonNumber(result, number);
            return result;
        }
        case Kind::Text:
            return "\"" + text + "\"";
        case Kind::List:
            return "a list";
        case Kind::Object:
            return "an object";
    }
    return "";
}

std::string Json::Place() const {
    return PlaceOf(file, line);
}

void AppendJsonText(std::string& json, std::string_view text) {
    json += '"';
    for (size_t at = 0; at < text.size();) {
        const char32_t c = NextCharacter(text, at);
        switch (c) {
            case '"':
                json += "\\\"";
                break;
            case '\\':
                json += "\\\\";
                break;
            case '\n':
                json += "\\n";
                break;
            case '\r':
                json += "\\r";
                break;
            case '\t':
                json += "\\t";
                break;
            default:
                if (c < 0x20) {
                    constexpr char digits[] = "0123456789abcdef";
                    json += "\\u00";
                    json += digits[c >> 4];
                    json += digits[c & 15];
                } else {
                    AppendCharacter(json, c);
                }
        }
    }
    json += '"';
}

void AppendJsonNumber(std::string& json, float value) {
    AppendFloat(json, value);
}
void AppendJsonNumber(std::string& json, double value) {
    AppendFloat(json, value);
}

}  // namespace game
