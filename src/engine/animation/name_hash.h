#pragma once

#include <compare>
#include <cstdint>
#include <string_view>

namespace game {

// The name of an animator's state, parameter or transition as one 32-bit number. Numbers are stored in assets
// and sent between clients, so the function never changes (FNV-1a over the bytes; content/files.py has it as
// well).
struct NameHash {
    int32_t value = 0;

    constexpr NameHash() = default;
    constexpr NameHash(int32_t value) : value(value) {}
    constexpr NameHash(std::string_view name) : value(Continue(2166136261u, name)) {}
    constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
    template <class Text>
        requires requires(const Text& text) { text.c_str(); }
    constexpr NameHash(const Text& name) : NameHash(std::string_view(name)) {}

    // The hash of a longer name: NameHash("Idle_") + "AKR".
    constexpr NameHash operator+(std::string_view rest) const { return Continue(uint32_t(value), rest); }

    constexpr bool operator==(const NameHash&) const = default;
    constexpr auto operator<=>(const NameHash&) const = default;

private:
    static constexpr int32_t Continue(uint32_t hash, std::string_view name) {
        for (const char c : name) hash = (hash ^ uint8_t(c)) * 16777619u;
        return int32_t(hash);
    }
};

}  // namespace game
