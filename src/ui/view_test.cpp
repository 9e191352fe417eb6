#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "ui/view_container.h"

namespace game {
namespace {

class HealthView : public View {
public:
    int created = 0;
    int shown = 0;
    void OnCreate() override { ++created; }
    void Show() override {
        View::Show();
        ++shown;
    }
};
class SpecialHealthView : public HealthView {};

class ViewTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(ViewTest, TellsRealChangesOnly) {
    const Ref<HealthView> view = Object::MakeWith<HealthView>("view", Object::Make("parent"));
    std::string heard;
    const Action<bool> listener = [&](bool visible) { heard += visible ? "+" : "-"; };
    view->VisibleChanged.Add(listener);
    view->VisibleChanged.Add(listener);

    // The view's own flag counts, not its parent's.
    view->GetObject().Parent()->SetActive(false);
    view->Show();
    EXPECT_EQ(heard, "");
    view->Hide();
    view->Hide();
    EXPECT_EQ(heard, "--");
    EXPECT_FALSE(view->IsVisible());

    view->VisibleChanged.Remove(listener);
    view->SetVisible(true);
    EXPECT_EQ(heard, "--+");
    EXPECT_EQ(view->shown, 2);
}

TEST_F(ViewTest, ContainerCreatesItsViewsAndFindsThemByExactClass) {
    const Ref<ViewContainer> container = Object::MakeWith<ViewContainer>("hud");
    const Ref<Object> root(&container->GetObject());
    const Ref<Object> other = Object::Make("no view", root);
    const Ref<SpecialHealthView> special = Object::MakeWith<SpecialHealthView>("special", root);
    Object::MakeWith<HealthView>("first", root);
    const Ref<HealthView> last = Object::MakeWith<HealthView>("last", root);
    const Ref<ViewContainer> deep = Object::MakeWith<ViewContainer>("deep", other);
    special->GetObject().SetActive(false);

    EXPECT_THROW(container->GetView<HealthView>(), InvalidOperationException);
    container->StartRoutine(container->Init());
    EXPECT_EQ(container->GetView<HealthView>(), last);
    EXPECT_EQ(container->GetView<SpecialHealthView>(), special);
    EXPECT_TRUE(special->IsVisible());

    Loop::Step(0.01f);
    EXPECT_FALSE(special->IsVisible());
    EXPECT_FALSE(last->IsVisible());
    EXPECT_EQ(special->created, 1);
    EXPECT_TRUE(other->IsActive());
    EXPECT_EQ(container->GetView<HealthView>(), last);
    try {
        container->GetView<ViewContainer>();
        FAIL() << "only direct children are found";
    } catch (const KeyNotFoundException& failure) {
        EXPECT_EQ(failure.Message(), "View ViewContainer not found");
    }
}

}  // namespace
}  // namespace game
