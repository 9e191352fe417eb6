#pragma once

#include <string>
#include <string_view>

namespace game {

// Unicode texts as UTF-8. Lengths and cuts count 16-bit units, as every player's client does: an emoji counts
// two.

// The character at a place, which moves behind it. A byte that isn't UTF-8 gives U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& at);
void AppendCharacter(std::string& text, char32_t character);

int TextLength(std::string_view text);
// The beginning of a text: at most this many units, never half a character.
std::string CutText(std::string_view text, int length);
// The same of its first line: for names and messages of strangers, who would cover the screen with longer ones.
std::string CutLine(std::string_view text, int length);
// The part behind this many units.
std::string TextFrom(std::string_view text, int start);

}  // namespace game
