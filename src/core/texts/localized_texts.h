#pragma once

#include <string>

namespace game {

// A fixed text of the game, known by its key.
class Term {
public:
    constexpr explicit Term(const char* key) : key(key) {}
    // The text in the language of this moment; empty when it has no such text.
    std::string operator()() const;
    constexpr const char* Key() const { return key; }

private:
    const char* key;
};

// All fixed texts, by category: LocalizedTexts::Common::PleaseWait(). Their list is localized_terms.inc; the
// texts stand in assets/Texts, one file for each language. Texts that hold {0}, {1} ... are formats, which
// the caller fills.
struct LocalizedTexts {
#define CATEGORY(category) struct category {
#define TERM(category, name) static constexpr Term name{#category "/" #name};
#define CATEGORY_END \
    }                \
    ;
#include "core/texts/localized_terms.inc"
#undef TERM
};

// Their keys: LocalizationTerms::Common::PleaseWait is "Common/PleaseWait".
struct LocalizationTerms {
#define TERM(category, name) static constexpr const char* name = #category "/" #name;
#include "core/texts/localized_terms.inc"
#undef CATEGORY
#undef TERM
#undef CATEGORY_END
};

}  // namespace game
