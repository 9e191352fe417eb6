/*
 * Covers the label tint of ButtonEx, the sounds of ButtonClickPlay and the colour switching of
 * GraphicsColorSet. The tests build small widgets under the fixture's canvas or take template
 * parts, then compare tints, heard sounds or colours. Button states are read only after the loop
 * has stepped.
 */
#include "ui/button_ex.h"

#include "ui/graphics_color_set.h"
#include "ui/sound/button_click_play.h"
#include "ui/text_view.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class ButtonExTest : public UiTest {};

TEST_F(ButtonExTest, TheLabelIsTintedExceptWhenSelected) {
    const Ref<Image> image = Object::MakeWith<Image>("button", canvas);
    const Ref<TextEx> label = Object::MakeWith<TextEx>("label", Ref<Object>(&image->GetObject()));
    // A second text deeper down shows that GetText takes the label above it.
    const Ref<Text> child = Object::MakeWith<Text>("child", Ref<Object>(&label->GetObject()));
    const Ref<ButtonEx> button = image->GetObject().Add<ButtonEx>();
    ControlColours colours;
    colours.normal = {0.5f, 0.25f, 1, 0.5f};
    colours.selected = {1, 0, 0, 1};
    colours.disabled = {0, 0, 1, 0.25f};
    colours.multiplier = 2;
    colours.fadeSeconds = 0;
    button->SetColours(colours);
    EXPECT_EQ(button->GetText(), label);

    button->SetInteractable(false);
    Step(2);
    // Disabled {0, 0, 1, 0.25} times the multiplier 2; alpha is doubled as well.
    EXPECT_EQ(label->Tint(), (Colour{0, 0, 2, 0.5f}));
    // A text shares its tint with its first child.
    EXPECT_EQ(child->Tint(), label->Tint());
    EXPECT_EQ(label->GetColour(), Colour::White);

    button->SetInteractable(true);
    Selection::Select(Ref<Object>(&button->GetObject()));
    Step(2);
    EXPECT_EQ(button->State(), ControlState::Selected);
    // The label has normal {0.5, 0.25, 1, 0.5} doubled, while the image itself has selected {1, 0,
    // 0, 1} doubled.
    EXPECT_EQ(label->Tint(), (Colour{1, 0.5f, 2, 1}));
    EXPECT_EQ(image->Tint(), (Colour{2, 0, 0, 2}));

    // With no transition the label must keep its tint even when the button is disabled.
    button->SetTransition(Transition::None);
    const Colour before = label->Tint();
    button->SetInteractable(false);
    Step(2);
    EXPECT_EQ(label->Tint(), before);
}

TEST_F(ButtonExTest, ClicksHaveTheSoundOfTheirKind) {
    Tap(MakePart<ButtonClickPlay>("Tab"));
    EXPECT_EQ(ears.Take(), "Tab; ");
    const Ref<ButtonClickPlay> side = MakePart<ButtonClickPlay>("SideTab");
    Tap(side);
    EXPECT_EQ(ears.Take(), "SideTab; ");
    side->Find<Button>()->SetInteractable(false);
    Tap(side);
    EXPECT_EQ(ears.Take(), "");
    Object::MakeWith<ButtonClickPlay>("no button", canvas);
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(ButtonExTest, ColourSetsSwitchAllTheirGraphicsInOrder) {
    const Ref<Image> first = Object::MakeWith<Image>("first", canvas),
                     both = Object::MakeWith<Image>("both", canvas);
    const Colour red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    // The second entry is applied after the first and so decides for the shared image: true makes
    // it red, then blue; false makes it blue, then red.
    const GraphicsColorSet set{{{{first, both}, red, blue}, {{both}, blue, red}}};
    set.SetColor(true);
    EXPECT_EQ(first->GetColour(), red);
    EXPECT_EQ(both->GetColour(), blue);
    set.SetColor(false);
    EXPECT_EQ(first->GetColour(), blue);
    EXPECT_EQ(both->GetColour(), red);
    GraphicsColorSet().SetColor(true);
}

}  // namespace
}  // namespace game
