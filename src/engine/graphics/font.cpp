#include "engine/graphics/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_map>
#include <utility>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"

namespace game {

REGISTER_CLASS(Font);

// Names and messages come from all over the world. Each of these has some of the scripts that the game's own
// fonts lack.
static constexpr const char* otherFonts[] = {"DejaVuSansCondensed.ttf", "DroidSansFallbackFull.ttf",
                                             "NanumSquareR.ttf", "NotoSansThai-Regular.ttf"};

struct Font::Face {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    float unitsPerSize = 1;
    float drawnSize = 0;
    // Advances as shares of the size. Those of the common alphabets lie in an array, where -1 is not known
    // yet.
    std::array<float, 0x500> commonAdvances;
    std::unordered_map<char32_t, float> otherAdvances;
    // Opened when a text needs one of them: the folder is known until then.
    std::string othersFolder;
    std::vector<std::unique_ptr<Face>> others;

    ~Face() {
        if (face) FT_Done_Face(face);
        if (library) FT_Done_FreeType(library);
    }

    bool Has(char32_t character) const { return FT_Get_Char_Index(face, character) != 0; }
    // The one that has the character, else this one with its box.
    Face& For(char32_t character) {
        if (character < commonAdvances.size() || Has(character)) return *this;
        if (!othersFolder.empty()) OpenOthers();
        const auto found =
            std::ranges::find_if(others, [&](const auto& each) { return each->Has(character); });
        return found != others.end() ? **found : *this;
    }
    void OpenOthers() {
        const std::string folder = std::exchange(othersFolder, "");
        for (const char* name : otherFonts) {
            const std::string file = Files::Join(folder, name);
            if (Files::Exists(file)) others.push_back(OpenFace(file));
        }
    }
    float LoadAdvance(char32_t character) {
        if (FT_Load_Char(face, character, FT_LOAD_NO_SCALE)) return 0;
        return float(face->glyph->metrics.horiAdvance) / unitsPerSize;
    }
    float Advance(char32_t character) {
        if (character < commonAdvances.size()) {
            float& known = commonAdvances[character];
            return known >= 0 ? known : known = LoadAdvance(character);
        }
        const auto found = otherAdvances.find(character);
        return found != otherAdvances.end()
                   ? found->second
                   : otherAdvances[character] = For(character).LoadAdvance(character);
    }
};

Font::Font() = default;
Font::~Font() = default;

std::unique_ptr<Font::Face> Font::OpenFace(const std::string& file) {
    auto face = std::make_unique<Face>();
    if (FT_Init_FreeType(&face->library) || FT_New_Face(face->library, file.c_str(), 0, &face->face) ||
        !FT_IS_SCALABLE(face->face)) {
        throw FormatException("Font " + file + " can't be read");
    }
    face->unitsPerSize = float(face->face->units_per_EM);
    face->commonAdvances.fill(-1);
    return face;
}

Ref<Font> Font::Open(const std::string& file) {
    Ref<Font> font = MakeRef<Font>();
    font->face = OpenFace(file);
    font->face->othersFolder = file.substr(0, file.rfind('/') + 1) + "Others";
    return font;
}

float Font::Advance(char32_t character, float size) const {
    return !face ? 0 : face->Advance(character) * size;
}

float Font::Kerning(char32_t left, char32_t right, float size) const {
    if (!face || !FT_HAS_KERNING(face->face)) return 0;
    FT_Vector step{};
    FT_Get_Kerning(face->face, FT_Get_Char_Index(face->face, left), FT_Get_Char_Index(face->face, right),
                   FT_KERNING_UNSCALED, &step);
    return float(step.x) / face->unitsPerSize * size;
}

float Font::Ascent(float size) const {
    return !face ? 0 : float(face->face->ascender) / face->unitsPerSize * size;
}
float Font::LineHeight(float size) const {
    return !face ? 0 : float(face->face->height) / face->unitsPerSize * size;
}

Font::Shape Font::Draw(char32_t character, float size, float shift) const {
    Shape shape;
    if (!face) return shape;
    Face& drawn = face->For(character);
    const FT_Face from = drawn.face;
    if (drawn.drawnSize != size) {
        FT_Set_Char_Size(from, 0, FT_F26Dot6(std::lround(size * 64)), 72, 72);
        drawn.drawnSize = size;
    }
    // Light hinting sharpens the horizontal strokes and leaves the widths as they were measured.
    if (FT_Load_Char(from, character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return shape;
    if (from->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return shape;
    FT_Outline_Translate(&from->glyph->outline, FT_Pos(shift * 64), 0);
    if (FT_Render_Glyph(from->glyph, FT_RENDER_MODE_NORMAL)) return shape;

    const FT_Bitmap& bitmap = from->glyph->bitmap;
    shape.left = from->glyph->bitmap_left;
    shape.top = from->glyph->bitmap_top;
    shape.width = int(bitmap.width);
    shape.height = int(bitmap.rows);
    shape.coverage.reserve(size_t(shape.width) * shape.height);
    for (int y = 0; y < shape.height; ++y) {
        const uint8_t* row = bitmap.buffer + ptrdiff_t(y) * bitmap.pitch;
        shape.coverage.insert(shape.coverage.end(), row, row + shape.width);
    }
    return shape;
}

const Ref<Font>& Font::Default() {
    static constinit ClientLocal<Ref<Font>> font;
    if (!*font) *font = Assets::Load<Font>("Fonts/Default");
    if (!*font) {
        Log::Error("Font", "Fonts/Default is missing in " + Assets::Folder() + ": texts stay empty");
        *font = MakeRef<Font>();
    }
    return *font;
}

[[maybe_unused]] static const bool reader =
    Assets::AddReader(".ttf", {&typeid(Font)},
                      [](const std::string& file) { return std::vector<Ref<RefTarget>>{Font::Open(file)}; });

}  // namespace game
