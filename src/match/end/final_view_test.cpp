#include "match/end/final_view.h"

#include <gtest/gtest.h>

#include "engine/assets/generated_template.h"
#include "engine/base/client.h"
#include "engine/widgets/button.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/graphic.h"

namespace game {
namespace {

TEST(FinalView, ShowsOneOfTwoTabs) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Object> object = Object::Make("Final", &Object::MakeWith<Canvas>("Canvas")->GetObject());
    object->SetActive(false);
    object->Add<CanvasGroup>();
    const Ref<FinalView> view = object->Add<FinalView>();
    GeneratedTemplate::Complete(*view);
    object->SetActive(true);
    const auto press = [&](const char* name) { object->FindDeep(name)->Find<Button>()->Clicked(); };
    const auto isBare = [&](const char* name) {
        return !object->FindDeep(name)->Find<Button>()->TargetGraphic()->IsEnabled();
    };
    for (const bool isResult : {false, true}) {
        press(isResult ? "ResultButton" : "StatisticsButton");
        EXPECT_EQ(view->StatisticsTabView()->IsActive(), !isResult);
        EXPECT_EQ(object->FindDeep("ResultTabView")->IsActive(), isResult);
        EXPECT_EQ(isBare("ResultButton"), isResult);
        EXPECT_EQ(isBare("StatisticsButton"), !isResult);
    }
    int closed = 0;
    press("CloseButton");
    view->CloseHandler = [&] { ++closed; };
    press("CloseButton");
    EXPECT_EQ(closed, 1);
}

}  // namespace
}  // namespace game
