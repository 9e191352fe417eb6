#include "ui/fields/select_field.h"

#include "engine/assets/generated_template.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class RateField : public SelectField<int> {
    void ShowValue(const Ref<Text>& text, const Ref<Image>&, const int& value) override {
        text->SetText(std::to_string(value) + " fps");
    }
};

class SelectFieldTest : public UiTest {
protected:
    SelectFieldTest() {
        field->ValueChangedHandler = [this](int value) { told += std::to_string(value) + " "; };
    }
    std::string Take() { return std::exchange(told, ""); }
    void Press(const char* button) { field->GetObject().FindChild(button)->Find<Button>()->Clicked(); }

    std::string told;
    Ref<RateField> field = GeneratedTemplate::Make<RateField>(canvas);
};

TEST_F(SelectFieldTest, StepsRoundAndRound) {
    Press("LeftButton");
    EXPECT_EQ(Take(), "");
    field->Models = {30, 60, 90};
    Press("RightButton");
    Press("LeftButton");
    Press("RightButton");
    EXPECT_EQ(Take(), "30 90 30 ");
    field->SetValue(60);
    field->SetValue(60);
    Press("RightButton");
    EXPECT_EQ(Take(), "60 60 90 ");
    EXPECT_EQ(field->GetObject().FindChild("Text")->Find<Text>()->GetText(), "90 fps");

    // The last of equal models counts.
    field->Models = {30, 60, 30};
    field->SetValue(30);
    Press("LeftButton");
    EXPECT_EQ(Take(), "30 60 ");
}

TEST_F(SelectFieldTest, ShowsAValueThatIsNoModelAndThenFails) {
    field->Models = {30, 60};
    try {
        field->SetValue(45);
        FAIL();
    } catch (const Exception& failure) {
        EXPECT_EQ(failure.Message(), "Invalid value 45");
    }
    EXPECT_EQ(field->GetValue(), 45);
    EXPECT_EQ(Take(), "45 ");
    Press("RightButton");
    EXPECT_EQ(field->GetValue(), 30);
}

}  // namespace
}  // namespace game
