#include "room/lobby_filter.h"

#include <algorithm>
#include <charconv>

#include "room/hub_limits.h"

namespace game {

namespace {

// Reads from the front of a text.
struct Scanner {
    std::string_view text;

    void SkipBlanks() { text.remove_prefix(std::min(text.find_first_not_of(' '), text.size())); }
    bool Take(std::string_view word) {
        SkipBlanks();
        if (!text.starts_with(word)) return false;
        text.remove_prefix(word.size());
        return true;
    }
    bool TakeName(std::string& name) {
        SkipBlanks();
        const auto isPart = [](char c) { return (c | 32) >= 'a' && (c | 32) <= 'z'; };
        size_t length = 0;
        while (length < text.size() && (isPart(text[length]) || text[length] == '_' ||
                                        (text[length] >= '0' && text[length] <= '9'))) {
            ++length;
        }
        name = text.substr(0, length);
        text.remove_prefix(length);
        return length > 0;
    }
    bool TakeQuoted(char quote, std::string& value) {
        if (!Take({&quote, 1})) return false;
        const size_t length = text.find(quote);
        if (length == text.npos) return false;
        value = text.substr(0, length);
        text.remove_prefix(length + 1);
        return true;
    }
    bool TakeNumber(int64_t& value) {
        SkipBlanks();
        const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
        if (result.ec != std::errc()) return false;
        text.remove_prefix(size_t(result.ptr - text.data()));
        return true;
    }
};

}  // namespace

std::optional<LobbyFilter> LobbyFilter::Parse(std::string_view text) {
    LobbyFilter filter;
    Scanner scan{text};
    scan.SkipBlanks();
    if (scan.text.empty()) return filter;
    do {
        if (filter.conditions.size() == maxConditions) return std::nullopt;
        Condition condition;
        if (!scan.TakeName(condition.key)) return std::nullopt;
        std::string value;
        if (scan.Take("<=")) {
            condition.atMost = true;
            if (!scan.TakeNumber(condition.number)) return std::nullopt;
        } else if (scan.Take("=")) {
            if (scan.TakeQuoted('"', value)) {
                condition.texts.push_back(value);
            } else if (!scan.TakeNumber(condition.number)) {
                return std::nullopt;
            }
        } else if (scan.Take("IN") && scan.Take("(")) {
            do {
                if (!scan.TakeQuoted('\'', value)) return std::nullopt;
                condition.texts.push_back(value);
            } while (scan.Take(","));
            if (!scan.Take(")")) return std::nullopt;
        } else {
            return std::nullopt;
        }
        filter.conditions.push_back(std::move(condition));
    } while (scan.Take("AND "));
    scan.SkipBlanks();
    return scan.text.empty() ? std::optional(filter) : std::nullopt;
}

bool LobbyFilter::Matches(const Find& find) const {
    return std::all_of(conditions.begin(), conditions.end(), [&](const Condition& condition) {
        const RoomValue* value = find(condition.key);
        if (!value) return false;
        if (value->Is<std::string>()) {
            return std::find(condition.texts.begin(), condition.texts.end(), value->As<std::string>()) !=
                   condition.texts.end();
        }
        if (!condition.texts.empty()) return false;
        int64_t number;
        if (value->Is<uint8_t>()) {
            number = value->As<uint8_t>();
        } else if (value->Is<int32_t>()) {
            number = value->As<int32_t>();
        } else {
            return false;
        }
        return condition.atMost ? number <= condition.number : number == condition.number;
    });
}

}  // namespace game
