/*
 * Takes the ModelView part through its life: the model turns by itself and with a swipe, goes when
 * none is shown, and the stage goes when the view is switched off.
 */
#include "ui/model_view.h"

#include "engine/graphics/screen.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class ModelViewTest : public UiTest {};

TEST_F(ModelViewTest, AModelTurnsAndFollowsTheFinger) {
    const Ref<ModelView> view = MakePart<ModelView>("ModelView");
    view->Show(Assets::Load<Object>("Inventory/Cases/OriginCase/OriginCase"));
    const Ref<Object> turntable = Object::FindByName("Turntable");
    ASSERT_EQ(turntable->ChildCount(), 1);
    Step(10);
    const float turned = turntable->Angles().y;
    EXPECT_GT(turned, 1);
    // To the left: what is in front goes along.
    Swipe(Screen::Size() * Vector2{0.55f, 0.5f}, Screen::Size() * Vector2{0.45f, 0.5f});
    EXPECT_GT(turntable->Angles().y, turned + 20);

    view->Show(nullptr);
    EXPECT_EQ(turntable->ChildCount(), 0);
    view->GetObject().SetActive(false);
    Step(2);
    // A Ref to a destroyed object counts as empty.
    EXPECT_FALSE(turntable);
}

}  // namespace
}  // namespace game
