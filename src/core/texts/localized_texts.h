#pragma once

#include <string>

namespace game {

// A fixed text of the game, known by its key.
class Term {
public:
    constexpr explicit Term(const char* key) : key(key) {}
    // In the language of this moment; empty when it has no such text.
    std::string operator()() const;
    constexpr const char* Key() const { return key; }

private:
    const char* key;
};

// TERMS(Category, A, B) declares a class with the terms A and B. Each pass takes off one name.
#define TERM_EXPAND(...) TERM_EXPAND3(TERM_EXPAND3(TERM_EXPAND3(__VA_ARGS__)))
#define TERM_EXPAND3(...) TERM_EXPAND2(TERM_EXPAND2(TERM_EXPAND2(__VA_ARGS__)))
#define TERM_EXPAND2(...) TERM_EXPAND1(TERM_EXPAND1(TERM_EXPAND1(__VA_ARGS__)))
#define TERM_EXPAND1(...) TERM_EXPAND0(TERM_EXPAND0(TERM_EXPAND0(__VA_ARGS__)))
#define TERM_EXPAND0(...) __VA_ARGS__
#define TERM_HIDDEN ()
#define TERM_EACH(category, name, ...)               \
    static constexpr Term name{#category "/" #name}; \
    __VA_OPT__(TERM_AGAIN TERM_HIDDEN(category, __VA_ARGS__))
#define TERM_AGAIN() TERM_EACH
#define TERMS(category, ...)                          \
    struct category {                                 \
        TERM_EXPAND(TERM_EACH(category, __VA_ARGS__)) \
    };

// All fixed texts, by category: LocalizedTexts::Common::PleaseWait(). Their list is localized_terms.inc; the
// texts stand in assets/Texts, one file for each language. Texts that hold {0}, {1} ... are formats, which
// the caller fills.
struct LocalizedTexts {
#include "core/texts/localized_terms.inc"
};

#undef TERMS

}  // namespace game
