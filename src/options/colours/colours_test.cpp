#include "options/colours/color_picker.h"
#include "options/colours/input_fields_tab_switcher.h"
#include "ui/ui_test.h"

namespace game {
namespace {

// The template that "./run --sample colours" shows.
class ColoursTest : public UiTest {
protected:
    ColoursTest() {
        shown = Assets::Load<Object>("UI/Samples/Colours")->Clone(canvas);
        picker = shown->FindInChildren<Solvanta::ColorPicker>();
        picker->ColorUpdated.Add([this](const Colour& colour) { heard.push_back(colour.ToHexRgba()); });
        Step();
    }
    template <class T>
    Ref<T> Find(const char* name) {
        return shown->FindDeep(name)->Find<T>();
    }
    // In place of what stands there.
    void Type(const Ref<UiInputField>& field, const char* text) {
        Tap(field);
        PressKey(Key::End);
        for (int i = 0; i < 9; ++i) PressKey(Key::Backspace);
        TypeText(text);
    }
    Ref<UiInputField> NumberOf(const char* slider) {
        return shown->FindDeep(slider)->FindInChildren<UiInputField>();
    }
    std::string Numbers() {
        return NumberOf("RedHue")->GetText() + " " + NumberOf("GreenSat")->GetText() + " " +
               NumberOf("BlueVal")->GetText();
    }
    std::string Selected() { return picker->SelectedColor().ToHexRgba(); }
    Vector2 ShareOf(const char* name, Vector2 share) {
        const auto corners = RectPlacement::Of(*shown->FindDeep(name)).WorldCorners();
        const Vector2 low = corners[0].XY(), size = corners[2].XY() - low;
        return low + Vector2{size.x * share.x, size.y * share.y};
    }

    Ref<Object> shown;
    Ref<Solvanta::ColorPicker> picker;
    std::vector<std::string> heard;
};

TEST_F(ColoursTest, AHexCodeCountsAsSoonAsItIsComplete) {
    EXPECT_EQ(heard, std::vector<std::string>{"E0703ACC"});
    const Ref<UiInputField> field = Find<UiInputField>("Hex");
    const struct {
        const char* typed;
        const char* whileTyping;
        Key end;
        const char* after;
    } cases[] = {
        {"f00", "FF0000FF", Key::Return, "FF0000FF"},
        // The fourth digit is none of an alpha.
        {"1234", "112233FF", Key::Return, "112233FF"},
        {"12-3#4g56", "123456FF", Key::Return, "123456FF"},
        {"0102030405", "01020304", Key::Return, "01020304"},
        // What isn't complete brings back the code from before.
        {"abcde", "AABBCCFF", Key::Return, "01020304"},
        {"00ff00", "00FF00FF", Key::Escape, "01020304"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.typed);
        Type(field, each.typed);
        EXPECT_EQ(Selected(), each.whileTyping);
        PressKey(each.end);
        EXPECT_EQ(Selected(), each.after);
        EXPECT_EQ(field->GetText(), each.after);
        EXPECT_FALSE(Selection::Current());
    }
    EXPECT_EQ(log.Text(), "");
}

TEST_F(ColoursTest, EveryWidgetFollowsTheOthers) {
    picker->SelectColor({1, 0, 0, 1});
    EXPECT_EQ(Numbers(), "255 0 0");
    heard.clear();
    Tap(*shown->FindDeep("Mode"));
    EXPECT_EQ(Numbers(), "0 255 255");
    EXPECT_TRUE(heard.empty());

    // The palette keeps the hue, the hue keeps the place in the palette.
    TapAt(ShareOf("Palette", {0.5f, 0.5f}));
    EXPECT_EQ(Numbers(), "0 127 127");
    TapAt(ShareOf("Hue", {0.5f, 1.0f / 3}));
    EXPECT_NEAR(picker->Hue(), 120, 1);
    EXPECT_EQ(NumberOf("GreenSat")->GetText(), "127");
    Type(NumberOf("RedHue"), "999");
    EXPECT_EQ(picker->Hue(), 359);
    PressKey(Key::Return);
    EXPECT_EQ(NumberOf("RedHue")->GetText(), "360");

    Tap(*shown->FindDeep("Mode"));
    picker->SelectColor({0.5f, 0, 1, 0.5f});
    Type(NumberOf("RedHue"), "9");
    EXPECT_EQ(Selected(), "0900FF80");
    EXPECT_NEAR(picker->Hue(), 242, 1);
    PressKey(Key::Escape);
    // Not 127 of 255.
    EXPECT_EQ(picker->SelectedColor().r, 0.5f);
    EXPECT_EQ(log.Count("warning") + log.Count("error"), 0) << log.Text();
}

TEST_F(ColoursTest, TabGoesRound) {
    // Registered in the order of the screen, in which the hex code comes first.
    Tap(NumberOf("BlueVal"));
    PressKey(Key::Tab);
    EXPECT_TRUE(NumberOf("Alpha")->IsEditing());
    PressKey(Key::Tab);
    EXPECT_TRUE(Find<UiInputField>("Hex")->IsEditing());
    PressKey(Key::Return);
    PressKey(Key::Tab);
    EXPECT_TRUE(NumberOf("RedHue")->IsEditing());

    // The others are gone while nothing is selected.
    PressKey(Key::Return);
    for (const Ref<UiInputField>& field : shown->FindAllInChildren<UiInputField>())
        InputFieldsTabSwitcher::Instance()->UnregisterInputField(field);
    PressKey(Key::Tab);
    EXPECT_FALSE(Selection::Current());
    EXPECT_EQ(log.Text(), "");
}

TEST_F(ColoursTest, ThePixelsAroundThePointerEndAtTheBorderOfTheScreen) {
    const Ref<Texture> screen = Texture::Make(40, 30);
    for (int y = 0; y < 30; ++y) {
        for (int x = 0; x < 40; ++x)
            screen->SetPixel(x, y, Colour::FromBytes(uint8_t(x + 1), uint8_t(y + 1), 0));
    }
    const struct {
        Vector2 pointer;
        const char* colour;
        // In the lower left corner, in the middle, in the upper right corner.
        const char* block[3];
    } cases[] = {
        {{20.7f, 15.2f}, "151000FF", {"0D0800FF", "151000FF", "1C1700FF"}},
        {{0, 0}, "010100FF", {"000000FF", "010100FF", "080800FF"}},
        {{40, 30}, "281E00FF", {"211700FF", "000000FF", "000000FF"}},
        {{-500, 5000}, "011E00FF", {"000000FF", "000000FF", "000000FF"}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.colour);
        EXPECT_EQ(Solvanta::Dropper::SamplePointerColor(*screen, each.pointer).ToHexRgba(), each.colour);
        const auto block = Solvanta::Dropper::ReadBlock(*screen, each.pointer);
        EXPECT_EQ(block[0].ToHexRgba(), each.block[0]);
        EXPECT_EQ(block[8 * 16 + 8].ToHexRgba(), each.block[1]);
        EXPECT_EQ(block[255].ToHexRgba(), each.block[2]);
    }
}

TEST_F(ColoursTest, AColourIsPickedFromTheScreenOrNot) {
    const auto isPicking = [&] { return shown->FindDeep("PixelMarker")->IsActive(); };
    Tap(*shown->FindDeep("Dropper"));
    EXPECT_TRUE(isPicking());
    PressKey(Key::Escape);
    EXPECT_FALSE(isPicking());
    EXPECT_EQ(Selected(), "E0703ACC");

    Tap(*shown->FindDeep("Dropper"));
    // The blocker is above everything else. Without a device the screen is black.
    Tap(*shown->FindDeep("Mode"));
    EXPECT_FALSE(isPicking());
    EXPECT_EQ(Selected().substr(0, 6), "000000");
    EXPECT_EQ(Numbers(), "0 0 0");

    // The screen closes meanwhile.
    Tap(*shown->FindDeep("Dropper"));
    shown->SetActive(false);
    Step();
    EXPECT_FALSE(canvas->FindChild("Blocker"));
    EXPECT_EQ(log.Count("warning") + log.Count("error"), 0) << log.Text();
}

// Blocks beyond the 256 pixels are black, and the next colour draws the palette again.
TEST_F(ColoursTest, APaletteShowsPixelsLarge) {
    const Ref<RawImage> image = Find<RawImage>("Palette");
    const Ref<Solvanta::ColorPalette> palette = Find<Solvanta::ColorPalette>("Palette");
    Solvanta::ColorPalette::PixelBlock block{};
    block[8 * 16 + 8] = Colour::White;
    palette->ShowEnlargedPixels(block);
    for (const int place : {255, 256, 287, 288})
        EXPECT_EQ(image->GetTexture()->Pixel(place, place).r, place / 32 == 8 ? 1 : 0) << place;
    picker->SelectColor(picker->SelectedColor());
    EXPECT_EQ(image->GetTexture()->Pixel(511, 0), Colour::Black);
    EXPECT_GT(image->GetTexture()->Pixel(511, 511).r, 0.99f);

    image->SetTexture(Texture::Make(600, 600));
    const Ref<Object> larger = image->GetObject().Clone(canvas);
    larger->Find<Solvanta::ColorPalette>()->ShowEnlargedPixels(block);
    EXPECT_EQ(larger->Find<RawImage>()->GetTexture()->Pixel(599, 599), Colour::Black);
}

}  // namespace
}  // namespace game
