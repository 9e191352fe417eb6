#include "engine/assets/generated_template.h"
#include "ui/ui_sample.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class TradeMenu : public PopupMenu {
public:
    Ref<Text> _price;
    void VisitFields(FieldVisitor& visit) override {
        PopupMenu::VisitFields(visit);
        visit(FIELD(_price));
    }
};

class GeneratedLookTest : public UiTest {};

// Screens work before they are drawn: their views are made of the same parts.
TEST_F(GeneratedLookTest, ScreensWithoutAFileHaveWorkingViews) {
    const Ref<OptionsSample> options = GeneratedTemplate::Make<OptionsSample>(canvas);
    options->Init();
    options->Open();
    Step(2);
    EXPECT_EQ(options->_sensitivity->GetValue(), 1.25f);
    Tap(options->_jump->GetObject().FindAllInChildren<RadioButtonGroupTemplate>()[1]);
    EXPECT_FALSE(options->_jump->GetValue());
    Object::DestroyNow(Ref<Object>(&options->GetObject()));

    const Ref<ArmourySample> armoury = GeneratedTemplate::Make<ArmourySample>(canvas);
    EXPECT_TRUE(armoury->_search->GetText().empty());
    EXPECT_EQ(armoury->_kindTabs.size(), 3u);
    EXPECT_TRUE(armoury->_kindTabs[0]->GetButton());
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(GeneratedLookTest, DerivedViewsHaveThePartOfTheirBase) {
    const Ref<TradeMenu> menu = GeneratedTemplate::Make<TradeMenu>(canvas);
    EXPECT_TRUE(menu->_price);
    menu->AddItem(std::make_shared<PopupMenuItem>("Buy"));
    menu->Show({500, 500}, true);
    Step(30);
    Tap(menu->GetObject().FindAllInChildren<PopupItemView>()[0]);
    EXPECT_FALSE(menu->IsVisible());
    EXPECT_EQ(log.Count("error"), 0);
}

}  // namespace
}  // namespace game
