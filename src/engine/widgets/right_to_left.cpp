#include "engine/widgets/right_to_left.h"

#include <fribidi/fribidi.h>

#include <numeric>

namespace game {

static_assert(sizeof(FriBidiChar) == sizeof(char32_t) && sizeof(FriBidiLevel) == sizeof(int8_t));

namespace {

std::vector<FriBidiCharType> TypesOf(const FriBidiChar* text, int count) {
    std::vector<FriBidiCharType> types(count);
    fribidi_get_bidi_types(text, count, types.data());
    return types;
}

}  // namespace

std::vector<int8_t> RightToLeft::Join(std::u32string& paragraph, bool runsFromLeft) {
    const int count = int(paragraph.size());
    std::vector<int8_t> levels(count);
    if (count == 0) return levels;
    auto* const text = reinterpret_cast<FriBidiChar*>(paragraph.data());
    const std::vector<FriBidiCharType> types = TypesOf(text, count);
    std::vector<FriBidiBracketType> brackets(count);
    fribidi_get_bracket_types(text, count, types.data(), brackets.data());
    // ON is like its first letter.
    FriBidiParType direction = runsFromLeft ? FRIBIDI_PAR_LTR : FRIBIDI_PAR_ON;
    // 0 when there is no memory.
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
        return levels;
    std::vector<FriBidiArabicProp> forms(count);
    fribidi_get_joining_types(text, count, forms.data());
    fribidi_join_arabic(types.data(), count, levels.data(), forms.data());
    fribidi_shape(FRIBIDI_FLAGS_DEFAULT | FRIBIDI_FLAGS_ARABIC, levels.data(), count, forms.data(), text);
    return levels;
}

std::vector<int> RightToLeft::Order(const std::u32string& line, std::vector<int8_t> levels) {
    const int count = int(line.size());
    const std::vector<FriBidiCharType> types =
        TypesOf(reinterpret_cast<const FriBidiChar*>(line.data()), count);
    std::vector<int> order(count);
    std::iota(order.begin(), order.end(), 0);
    // Accents follow their letter from the left as well. Blanks at the end of a line aren't seen, so the
    // direction of the paragraph doesn't matter here.
    if (fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, types.data(), count, 0, FRIBIDI_PAR_LTR, levels.data(),
                             nullptr, order.data()) == 0)
        std::iota(order.begin(), order.end(), 0);
    return order;
}

}  // namespace game
