#include "ui/fields/value_sliders.h"

#include "ui/fields/radio_button_group.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class ValueSlidersTest : public UiTest {
protected:
    template <class T>
    void Listen(const Ref<Field<T>>& field) {
        field->ValueChangedHandler = [this](T value) { heard += ToText(value, "0.##") + " "; };
    }
    std::string Take() { return std::exchange(heard, ""); }
    static Ref<InputField> Number(const View& slider) {
        return slider.GetObject().FindDeep("Number")->Find<InputField>();
    }
    void Type(const View& slider, std::string_view text) {
        Number(slider)->SetText("");
        Tap(Number(slider));
        TypeText(text);
        PressKey(Key::Return);
    }

    std::string heard;
};

TEST_F(ValueSlidersTest, FloatsHaveTwoDecimals) {
    const Ref<FloatSlider> slider = MakePart<FloatSlider>("FloatSlider");
    Listen<float>(slider);
    EXPECT_EQ(Number(*slider)->GetText(), "0.00");
    slider->GetSlider()->SetRange(0, 5);
    slider->SetValue(1.234f);
    EXPECT_EQ(slider->GetValue(), 1.234f);
    EXPECT_EQ(Number(*slider)->GetText(), "1.23");
    EXPECT_EQ(Take(), "1.23 ");

    Type(*slider, "7");
    EXPECT_EQ(slider->GetValue(), 5);
    EXPECT_EQ(Number(*slider)->GetText(), "5.00");
    EXPECT_EQ(Take(), "5 ");
    Type(*slider, "abc");
    EXPECT_EQ(Number(*slider)->GetText(), "5.00");
    Type(*slider, "70");
    EXPECT_EQ(Number(*slider)->GetText(), "5.00");
    EXPECT_EQ(slider->GetValue(), 5);
    EXPECT_EQ(Take(), "");
}

TEST_F(ValueSlidersTest, AStoredValueAtOrBeyondAnEndIsKeptThere) {
    const Ref<FloatSlider> slider = MakePart<FloatSlider>("FloatSlider");
    slider->GetSlider()->SetRange(0.5f, 2);
    slider->SetValue(0.5f);
    EXPECT_EQ(slider->GetValue(), 0.5f);
    EXPECT_EQ(Number(*slider)->GetText(), "0.50");
    slider->SetValue(0.1f);
    EXPECT_EQ(slider->GetValue(), 0.5f);
    const Ref<FloatSlider> fresh = MakePart<FloatSlider>("FloatSlider");
    fresh->GetSlider()->SetRange(0.5f, 2);
    fresh->SetValue(0.1f);
    EXPECT_EQ(fresh->GetValue(), 0.5f);
}

TEST_F(ValueSlidersTest, WholeNumbersAreCutAndReportedAgain) {
    const Ref<IntSlider> slider = MakePart<IntSlider>("IntSlider");
    Listen<int>(slider);
    EXPECT_EQ(Number(*slider)->GetText(), "");
    slider->SetValue(1);
    slider->SetValue(3);
    Type(*slider, "12");
    EXPECT_EQ(Number(*slider)->GetText(), "10");
    Type(*slider, "x");
    EXPECT_EQ(Number(*slider)->GetText(), "10");
    Type(*slider, "99");
    EXPECT_EQ(Number(*slider)->GetText(), "10");
    EXPECT_EQ(Take(), "1 3 10 ");

    slider->GetSlider()->SetWholeNumbers(false);
    slider->GetSlider()->SetRange(-5, 5);
    slider->GetSlider()->SetValue(2.7f);
    slider->GetSlider()->SetValue(-2.7f);
    EXPECT_EQ(Take(), "5 2 -2 ");
}

TEST_F(ValueSlidersTest, AChoiceHasOneSelectedButton) {
    const Ref<BooleanButtonGroup> group = MakePart<BooleanButtonGroup>("BooleanChoice");
    Listen<bool>(group);
    EXPECT_THROW(group->SetValue(true), ArgumentException);
    group->SetModels({true, false});
    group->SetModels({false, true});
    Step(2);
    const auto buttons = group->GetObject().FindAllInChildren<RadioButtonGroupTemplate>();
    ASSERT_EQ(buttons.size(), 2u);
    EXPECT_EQ(buttons[0]->GetObject().FindInChildren<Text>()->GetText(), "False");
    group->SetValue(false);
    Tap(buttons[1]);
    Tap(buttons[1]);
    EXPECT_TRUE(group->GetValue());
    EXPECT_EQ(Take(), "0 1 1 ");
    EXPECT_EQ(buttons[0]->Find<Image>()->GetSprite()->Name(), "CommonButton");
    EXPECT_EQ(buttons[1]->Find<Image>()->GetSprite()->Name(), "PositiveButton");
}

}  // namespace
}  // namespace game
