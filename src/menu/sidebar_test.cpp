#include "menu/sidebar.h"

#include "engine/assets/generated_template.h"
#include "ui/tabs/tab_controller.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class RewardScreen : public TabController<RewardScreen> {
    void OnOpen() override {}
    void OnClose() override {}
};

TEST_F(UiTest, ANewTabIsOneLineAndWhatItLacksIsNamed) {
    const Ref<Sidebar> sidebar = Assets::Load<Object>("UI/Parts/Sidebar")->Clone(canvas)->Add<Sidebar>();
    const Ref<RewardScreen> screen = GeneratedTemplate::Make<RewardScreen>(canvas);
    const std::vector<std::string> others = {"a", "b", "c", "d", "e", "f", "g"};
    for (const std::string& name : others) {
        const Ref<RewardScreen> other = GeneratedTemplate::Make<RewardScreen>(canvas);
        sidebar->AddScreen({name.c_str(), "Play", "MainMenu/Play"}, other);
    }
    sidebar->AddScreen({"RewardTab", "Gift", "MainMenu/Event"}, screen);
    Step();
    Tap(*sidebar->GetObject().FindDeep("RewardTab"));
    EXPECT_TRUE(screen->IsOpen());
    EXPECT_EQ(log.Count("warning") + log.Count("error"), 0) << log.Text();

    const std::pair<Sidebar::Tab, const char*> faults[] = {
        {{"Tab", "Gfit", "MainMenu/Event"}, "Tab needs UI/Icons/Gfit"},
        {{"Tab", "Gift", "MainMenu/Evnt"}, "Tab needs a text MainMenu/Evnt"},
        {{"Tab", "Gift", "MainMenu/Event", "UI/SdebarTab"}, "Tab needs UI/SdebarTab"}};
    for (const auto& [tab, text] : faults) {
        try {
            sidebar->AddScreen(tab, screen);
            ADD_FAILURE() << text;
        } catch (const std::exception& failure) {
            EXPECT_STREQ(failure.what(), text);
        }
    }
}

}  // namespace
}  // namespace game
