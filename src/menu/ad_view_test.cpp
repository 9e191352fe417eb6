#include "menu/ad_view.h"

#include "engine/assets/assets.h"
#include "engine/assets/json_record.h"
#include "engine/platform/web_page.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class AdViewTest : public UiTest {
protected:
    AdViewTest() {
        *WebPage::Opener = [this](const std::string& address) { page = address; };
        scene = Assets::Load<Object>("UI/AdView")->Clone(canvas);
        view = scene->Find<AdView>();
    }
    bool CanClose() const { return scene->FindDeep("CloseAd")->IsActiveSelf(); }

    Ref<Object> scene;
    Ref<AdView> view;
    std::string page;
};

TEST_F(AdViewTest, CanBeClosedAfterItsSecondsWhateverItHolds) {
    view->Show(FromJson<AdsDefinition>(
        R"({"title": "New", "seconds": 2, "imageBase64": "?", "url": "https://a.example/"})"));
    Step(60);
    EXPECT_FALSE(CanClose());
    EXPECT_EQ(scene->FindDeep("Timer")->Find<Text>()->GetText(), "2");
    // Something else covers the menu for a while.
    canvas->SetActive(false);
    Step(200);
    canvas->SetActive(true);
    Step(130);
    EXPECT_TRUE(CanClose());
    Tap(*scene->FindDeep("CloseAd"));
    EXPECT_FALSE(view->IsVisible());

    // The page can be opened at any time.
    view->Show(
        FromJson<AdsDefinition>(R"({"title": "New", "seconds": 1000000, "url": "https://a.example/"})"));
    Step();
    EXPECT_FALSE(CanClose());
    Tap(*scene->FindDeep("Open"));
    EXPECT_EQ(page, "https://a.example/");
    EXPECT_FALSE(view->IsVisible());

    view->Show(FromJson<AdsDefinition>("{}"));
    EXPECT_FALSE(view->IsVisible());
}

}  // namespace
}  // namespace game
