/*
 * Drives the widgets without a window: a test builds objects under one canvas on a pretended
 * screen of 1920 x 1080, feeds touches, keys and text, and compares positions, events and the
 * captured log with worked numbers. The shared fixture owns the client, the canvas and its root
 * object, and a second fixture adds a text field that writes down its events as one string, so
 * that their order can be compared. Input fed by hand is taken in by the next step of the loop, so
 * a call of Frames has to stand between feeding and checking. The canvas has one unit to a pixel
 * at this screen size, with the origin at the lower left, hence the centre at (960, 540) in so
 * many places.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/assets/generated_template.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/safe_area.h"
#include "engine/widgets/scroll_area.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/test_touch.h"
#include "engine/widgets/text.h"

namespace game {

// gtest finds these printers by argument-dependent lookup, which doesn't look into an unnamed
// namespace, so they have to stay outside the one below. They make a failed comparison readable.
void PrintTo(const Vector2& value, std::ostream* out) {
    *out << "(" << value.x << ", " << value.y << ")";
}
void PrintTo(const Rect& value, std::ostream* out) {
    *out << "(" << value.x << ", " << value.y << ", " << value.width << " x " << value.height << ")";
}

namespace {

// Counts what it is told.
class Listener : public Component, public PointerClickHandler {
public:
    int clicks = 0;
    void OnPointerClick(const PointerEvent& event) override {
        // Counted before the throw, so that a test can tell a handler that was reached and failed
        // from one that was never called.
        ++clicks;
        if (GetObject().Name() == "angry") throw InvalidOperationException("not now");
    }
};
REGISTER_CLASS(Listener);

class WidgetsTest : public testing::Test {
protected:
    // The members below are already constructed here, so the client's scope is in force before the
    // first object is made.
    WidgetsTest() {
        Screen::SetSize(1920, 1080);
        canvas = Object::MakeWith<Canvas>("Canvas");
        root = Ref<Object>(&canvas->GetObject());
    }

    // A widget of that size, its centre that far from its parent's.
    template <class T>
    Ref<T> Make(const char* name, Vector2 size = {100, 100}, Vector2 place = {},
                Ref<Object> parent = nullptr) {
        // Without a parent the object goes directly under the canvas, where a place of {0, 0} with
        // the default anchors is the middle of the screen.
        const Ref<Object> object = Object::Make(name, parent ? parent : root);
        RectPlacement& placement = RectPlacement::Of(*object);
        placement.SetSizeDelta(size);
        placement.SetAnchoredPosition(place);
        // The component comes last, so it finds the rectangle with its size and position already
        // set.
        return object->Add<T>();
    }
    template <class T>
    Ref<T> MakeControl(const char* name, Vector2 size = {100, 100}, Vector2 place = {}) {
        // The image goes on first and gives the control something to be hit on and a graphic to
        // tint.
        return Make<Image>(name, size, place)->GetObject().template Add<T>();
    }
    template <class T>
    static Ref<Object> ObjectOf(const Ref<T>& component) {
        return Ref<Object>(&component->GetObject());
    }
    void Frames(int count = 1) {
        // Steps of a sixtieth of a second: a test that waits for 120 frames lets two seconds pass.
        for (int i = 0; i < count; ++i) Loop::Step(1.0f / 60);
    }

    // The order of these members matters. The scope refers to the client and must come after it,
    // and since members are destroyed in reverse, the references to canvas and root go before the
    // scope and the client do.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Canvas> canvas;
    Ref<Object> root;
};

// --- rectangles ---

TEST_F(WidgetsTest, AnchorsPivotAndSizeGiveTheRectangle) {
    // The area is relative to the pivot, local is the pivot's place seen from the parent's centre.
    // In the second case the anchor is the upper left corner (-200, 100), and adding (10, -20)
    // gives (-190, 80); the pivot is the upper left corner too, so the area goes from y -50 to 0.
    // In the third the anchors span the parent, and the size is what is added to its own: 400 - 40
    // = 360 and 200 - 20 = 180.
    struct Case {
        Vector2 minimum, maximum, pivot, position, size;
        Rect area;
        Vector2 local;
    };
    // In a parent of 400 x 200 whose origin is its centre.
    const Case cases[] = {
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {100, 50}, {-50, -25, 100, 50}, {10, 20}},
        {{0, 1}, {0, 1}, {0, 1}, {10, -20}, {100, 50}, {0, -50, 100, 50}, {-190, 80}},
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-40, -20}, {-180, -90, 360, 180}, {0, 0}},
        {{0, 0}, {1, 0}, {0, 0}, {0, 0}, {0, 30}, {0, 0, 400, 30}, {-200, -100}},
    };
    // The offset of (300, 100) must not show in the results, which are local to this parent.
    const Ref<Image> outer = Make<Image>("outer", {400, 200}, {300, 100});
    for (const Case& each : cases) {
        RectPlacement& placement = Make<Image>("inner", {}, {}, ObjectOf(outer))->Placement();
        placement.SetAnchors(each.minimum, each.maximum);
        placement.SetPivot(each.pivot);
        placement.SetSizeDelta(each.size);
        placement.SetAnchoredPosition(each.position);
        EXPECT_EQ(placement.Area(), each.area);
        EXPECT_EQ(placement.GetObject().LocalPosition().XY(), each.local);
        // The object of a stretched parent follows at once.
        outer->Placement().SetSizeDelta({600, 200});
        // The parent grew by 200, and a child takes the share of it that its anchors span: the
        // third case goes from 360 to 560, the first stays at 100. The size is set back below for
        // the next case.
        EXPECT_EQ(placement.Width(), each.area.width + 200 * (each.maximum.x - each.minimum.x));
        EXPECT_EQ(placement.AnchoredPosition(), each.position);
        outer->Placement().SetSizeDelta({400, 200});
    }
}

TEST_F(WidgetsTest, ADockKeepsToTheEdgesWithItsInset) {
    // Lower left corner and size in a parent of 400 x 200; 10 from the left, 20 from the top, 30 and 40.
    const std::pair<Dock, Rect> cases[] = {
        {Dock::Fill, {10, 40, 360, 140}},       {Dock::Top, {10, 130, 360, 50}},
        {Dock::Bottom, {10, 40, 360, 50}},      {Dock::Left, {10, 40, 100, 140}},
        {Dock::Right, {270, 40, 100, 140}},     {Dock::TopLeft, {10, 130, 100, 50}},
        {Dock::TopMiddle, {140, 130, 100, 50}}, {Dock::BottomRight, {270, 40, 100, 50}},
        {Dock::Centre, {140, 85, 100, 50}},     {Dock::RightMiddle, {270, 85, 100, 50}},
    };
    // With the insets, Fill leaves 400 - 10 - 30 = 360 by 200 - 20 - 40 = 140, starting at (10,
    // 40). The middle docks centre in that remainder and not in the parent: 10 + (360 - 100) / 2 =
    // 140 from the left, 40 + (140 - 50) / 2 = 85 from below.
    const Ref<Image> outer = Make<Image>("outer", {400, 200});
    for (const auto& [dock, expected] : cases) {
        // The position (7, 7) is a leftover that docking has to replace; if it were added, the
        // corners would be off by 7.
        RectPlacement& placement = Make<Image>("inner", {100, 50}, {7, 7}, ObjectOf(outer))->Placement();
        placement.SetDock(dock, {10, 20, 30, 40});
        // Corner 0 is the lower left one. Local coordinates count from the parent's centre, so
        // half its size is added to count from its lower left corner as the table does.
        const Vector2 corner =
            outer->GetObject().PointToLocal(placement.WorldCorners()[0]).XY() + Vector2{200, 100};
        EXPECT_LT((corner - Vector2{expected.x, expected.y}).Length(), 0.01f) << ToText(dock);
        EXPECT_LT((placement.Size() - expected.Size()).Length(), 0.01f) << ToText(dock);
    }
}

TEST_F(WidgetsTest, ChangingThePivotKeepsThePositionAndMovesThePicture) {
    RectPlacement& placement = Make<Image>("menu", {200, 100}, {50, 60})->Placement();
    const Vector3 before = placement.GetObject().Position();
    // The pivot moves to the upper left corner while the object stays, so the picture goes 100 to
    // the right and 50 down, and its corner 1, the upper left one, lies where the centre was.
    placement.SetPivot({0, 1});
    EXPECT_EQ(placement.GetObject().Position(), before);
    EXPECT_EQ(placement.WorldCorners()[1], before);
}

TEST_F(WidgetsTest, APositionSetOnTheObjectCountsFromTheAnchors) {
    RectPlacement& placement = Make<Image>("menu")->Placement();
    placement.SetAnchors({0, 0}, {0, 0});
    // The anchor is the canvas's lower left corner, which is the world's origin, so world and
    // anchored position are the same numbers. A wider screen of the same height leaves that corner
    // and the scale alone, so the object stays.
    placement.GetObject().SetPosition({300, 200, 0});
    EXPECT_EQ(placement.AnchoredPosition(), (Vector2{300, 200}));
    Screen::SetSize(2400, 1080);
    Frames();
    EXPECT_EQ(placement.GetObject().Position(), (Vector3{300, 200, 0}));
}

TEST_F(WidgetsTest, AMovedOrCopiedRectangleKeepsItsPlaceRelativeToTheNewParent) {
    const Ref<Image> left = Make<Image>("left", {400, 400}, {-300, 0});
    const Ref<Image> right = Make<Image>("right", {800, 800}, {300, 0});
    const Ref<Image> child = Make<Image>("child", {10, 10}, {}, ObjectOf(left));
    // Anchored to the upper right corner, the child lies at (400, 400) + (-20, -30) = (380, 370)
    // from the centre of the parent of 800 x 800, whether it is cloned into it or moved there.
    child->Placement().SetAnchors({1, 1}, {1, 1});
    child->Placement().SetAnchoredPosition({-20, -30});
    const Ref<Image> inner = Make<Image>("inner", {}, {}, ObjectOf(child));
    inner->Placement().FillParent();

    const Ref<Object> copy = child->GetObject().Clone(ObjectOf(right));
    child->GetObject().SetParent(ObjectOf(right));
    for (const Ref<Object>& each : {copy, ObjectOf(child)}) {
        EXPECT_EQ(each->LocalPosition(), (Vector3{380, 370, 0}));
        // The grandchild fills the child and so has to keep its 10 x 10 through both ways.
        EXPECT_EQ(RectPlacement::Of(*each->Child(0)).Size(), (Vector2{10, 10}));
    }
    const Vector3 before = child->GetObject().Position();
    // The second argument keeps the position in the world; without it, as above, the position
    // relative to the anchors is kept.
    child->GetObject().SetParent(root, true);
    EXPECT_EQ(child->GetObject().Position(), before);
}

TEST_F(WidgetsTest, ACanvasIs1080HighOr1920WideAndWorldIsPixels) {
    const Ref<Image> corner = Make<Image>("corner", {100, 100});
    corner->Placement().SetAnchors({1, 1}, {1, 1});
    Screen::SetSize(1200, 540);
    Frames();
    // Matched by height the scale is 540 / 1080 = 0.5, so 1200 pixels are 2400 units wide. World
    // positions are pixels: the image of 100 units covers 50, and its lower left corner lies 25
    // before its centre at (1200, 540).
    EXPECT_EQ(canvas->Placement().Size(), (Vector2{2400, 1080}));
    EXPECT_EQ(corner->GetObject().Position(), (Vector3{1200, 540, 0}));
    EXPECT_EQ(corner->Placement().WorldCorners()[0], (Vector3{1175, 515, 0}));
    // Matched by width the scale is 1200 / 1920 = 0.625, and the height becomes 540 / 0.625 = 864.
    // The pixel (600, 270) is the middle of the screen and therefore the local origin.
    canvas->SetMatchHeight(0);
    EXPECT_NEAR(canvas->Placement().Width(), 1920, 0.01f);
    EXPECT_NEAR(canvas->Placement().Height(), 864, 0.01f);
    Vector2 local;
    EXPECT_TRUE(canvas->Placement().ScreenToLocal({600, 270}, local));
    EXPECT_NEAR(local.Length(), 0, 0.01f);
    // Menus need their width: a tablet has more height instead.
    canvas->SetMatchHeight(1);
    Screen::SetSize(1024, 768);
    Frames();
    // By height alone this screen would be only 1440 units wide. The width is held at 1920
    // instead, and the height grows to 768 * 1920 / 1024 = 1440.
    EXPECT_NEAR(canvas->Placement().Width(), 1920, 0.01f);
    EXPECT_NEAR(canvas->Placement().Height(), 1440, 0.01f);
}

TEST_F(WidgetsTest, TheSafeAreaNarrowsItsRectangle) {
    const Ref<SafeArea> area = Make<SafeArea>("safe");
    RectPlacement::Of(*area).FillParent();
    // Given as fractions of the screen: 5 % is cut off on the left and 5 % on the right. The area
    // turns them into anchors, so that its width is 0.9 * 1920 = 1728.
    Screen::SetSafeArea({0.05f, 0, 0.9f, 1});
    Frames();
    EXPECT_FLOAT_EQ(RectPlacement::Of(*area).AnchorMinimum().x, 0.05f);
    EXPECT_FLOAT_EQ(RectPlacement::Of(*area).Width(), 1920 * 0.9f);
}

// --- what is on top ---

TEST_F(WidgetsTest, TheTopmostTargetIsHitAndGroupsAndMasksLetThrough) {
    // Later siblings lie on top, and a child lies on its parent. So "above" covers both "below"
    // and its child until the order is changed.
    const Ref<Image> below = Make<Image>("below");
    const Ref<Image> above = Make<Image>("above");
    const Ref<Image> child = Make<Image>("child", {50, 50}, {}, ObjectOf(below));
    const Vector2 centre{960, 540};
    EXPECT_EQ(Canvas::HitTest(centre), above);
    // What lies on top can be seen through, and is hit all the same.
    above->SetColour(Colour::Clear);
    EXPECT_EQ(Canvas::HitTest(centre), above);
    // Takes the child along, which is then the topmost.
    below->GetObject().SetAsLastSibling();
    EXPECT_EQ(Canvas::HitTest(centre), child);
    child->SetPointerTarget(false);
    EXPECT_EQ(Canvas::HitTest(centre), below);

    const Ref<CanvasGroup> group = below->GetObject().Add<CanvasGroup>();
    // The group lets the pointer through for its own object and what is under it, so "above" is
    // hit again although it is covered.
    group->SetBlocksPointer(false);
    child->SetPointerTarget(true);
    EXPECT_EQ(Canvas::HitTest(centre), above);
    // A group of its own that ignores the outer ones makes the child a target again, while its
    // parent stays transparent to the pointer.
    child->GetObject().Add<CanvasGroup>()->SetIgnoresParentGroups(true);
    EXPECT_EQ(Canvas::HitTest(centre), child);

    // Outside the mask nothing is hit.
    child->Placement().SetSizeDelta({300, 50});
    // The child now reaches 150 from the centre and its parent only 50, so a point 100 to the
    // right is on the child alone. The mask on the parent then cuts it off there.
    EXPECT_EQ(Canvas::HitTest(centre + Vector2{100, 0}), child);
    below->GetObject().Add<Mask>();
    EXPECT_EQ(Canvas::HitTest(centre + Vector2{100, 0}), nullptr);

    // A canvas inside another one, switched off, takes what is on it away.
    const Ref<Canvas> inner = child->GetObject().Add<Canvas>();
    EXPECT_EQ(Canvas::HitTest(centre), child);
    inner->SetEnabled(false);
    // With the child gone, "below" would be next, but its group still lets the pointer through.
    EXPECT_EQ(Canvas::HitTest(centre), above);
    inner->SetEnabled(true);

    const Ref<Canvas> messages = Object::MakeWith<Canvas>("MessagesCanvas");
    // The order of the canvases decides before the order of their objects: at -1 the message is
    // under the first canvas although it was made later, at 10 it is on top.
    messages->SetOrder(-1);
    const Ref<Image> message = Make<Image>("message", {100, 100}, {}, ObjectOf(messages));
    EXPECT_EQ(Canvas::HitTest(centre), child);
    messages->SetOrder(10);
    EXPECT_EQ(Canvas::HitTest(centre), message);
}

// --- controls ---

TEST_F(WidgetsTest, AClickReachesButtonAndHandlerAndAFailureOnlyItself) {
    // The name makes both listeners throw on a click.
    const Ref<Button> button = MakeControl<Button>("angry");
    std::string order;
    button->Clicked.Add([&] { order += "a"; });
    button->Clicked.Add([&] { order += "b"; });
    const Ref<Listener> first = button->GetObject().Add<Listener>();
    const Ref<Listener> second = button->GetObject().Add<Listener>();
    Tap(button);
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(first->clicks, 1);
    EXPECT_EQ(second->clicks, 1);
    // One entry for each listener: the failure of the first is caught and logged by itself, and
    // the second still gets its click.
    EXPECT_EQ(log.Count("not now"), 2);

    // A button that isn't interactable keeps its own event back, but other click handlers on the
    // same object are still called, so the listener counts on.
    button->SetInteractable(false);
    Tap(button);
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(first->clicks, 2);
    button->SetInteractable(true);
    const Ref<CanvasGroup> group = root->Add<CanvasGroup>();
    // A group around the button disables it as well, without touching the button's own setting.
    group->SetInteractable(false);
    Tap(button);
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(button->State(), ControlState::Disabled);
    group->SetInteractable(true);
    // Destroying the button from within its own click has to be possible. The two handlers added
    // before it have run by then, which makes "abab", and the reference is empty afterwards.
    button->Clicked.Add([&] { Object::Destroy(ObjectOf(button)); });
    Tap(button);
    EXPECT_EQ(order, "abab");
    EXPECT_FALSE(button);
}

TEST_F(WidgetsTest, AFingerBesideASmallControlMeansIt) {
    const Ref<Button> button = MakeControl<Button>("button", {40, 40});
    std::string clicks;
    button->Clicked.Add([&] { clicks += "a"; });
    // The button reaches 20 from its centre. A finger 45 away on both axes is 25 beside it and
    // still counts; at 55 it is 35 beside it and doesn't. The mouse is exact and gets no such
    // margin, so its click at 45 is lost.
    TapAt({960 + 45, 540 - 45});
    EXPECT_EQ(clicks, "a");
    TapAt({960 + 55, 540});
    Input::FeedMouse({960 + 45, 540});
    Input::FeedKey(Key::MouseLeft, true);
    Input::FeedKey(Key::MouseLeft, false);
    Frames();
    EXPECT_EQ(clicks, "a");

    // The nearer one, and none that is covered.
    const Ref<Button> other = MakeControl<Button>("other", {40, 40}, {70, 0});
    other->Clicked.Add([&] { clicks += "b"; });
    // The point is 20 beside the first button but 10 beside the other, whose left edge is at 70 -
    // 20 = 50.
    TapAt({960 + 40, 540});
    EXPECT_EQ(clicks, "ab");
    const Ref<Image> cover = Object::MakeWith<Image>("cover", root);
    // An image over the whole canvas is hit itself, and then no button nearby is looked for.
    cover->Placement().FillParent();
    TapAt({960 + 40, 540});
    EXPECT_EQ(clicks, "ab");
}

TEST_F(WidgetsTest, APressThatEndsElsewhereOrVanishesIsNoClick) {
    const Ref<Button> button = MakeControl<Button>("button");
    int clicks = 0;
    button->Clicked.Add([&] { ++clicks; });
    // The finger goes down on the button and up far outside its 50 units.
    Swipe({960, 540}, {1400, 540});
    EXPECT_EQ(clicks, 0);
    Input::FeedTouch(3, TouchPhase::Began, {960, 540});
    Frames();
    // The press has to be seen before it is canceled, or the test would prove nothing about taking
    // it back.
    EXPECT_EQ(button->State(), ControlState::Pressed);
    Input::FeedTouch(3, TouchPhase::Canceled, {960, 540});
    Frames();
    EXPECT_EQ(clicks, 0);
    EXPECT_NE(button->State(), ControlState::Pressed);
    Input::FeedMouse({960, 540});
    // Down and up within one frame are still a click.
    Input::FeedKey(Key::MouseLeft, true);
    Input::FeedKey(Key::MouseLeft, false);
    Frames();
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, TheTargetIsTintedInStepsAndItsColourStays) {
    const Ref<Button> button = MakeControl<Button>("button");
    const Ref<Graphic> image = button->TargetGraphic();
    image->SetColour({0.5f, 0.5f, 0.5f, 1});
    ControlColours colours;
    // A red above 1 makes the way there measurable: after three frames the tint lies between 1 and
    // 2, after nine it has arrived.
    colours.disabled = {2, 0, 0, 1};
    button->SetColours(colours);
    button->SetInteractable(false);
    Frames(3);
    EXPECT_GT(image->Tint().r, 1);
    EXPECT_LT(image->Tint().r, 2);
    Frames(6);
    EXPECT_EQ(image->Tint(), (Colour{2, 0, 0, 1}));
    // The tint is kept apart from the colour, so fading never overwrites what was set on the
    // image.
    EXPECT_EQ(image->GetColour(), (Colour{0.5f, 0.5f, 0.5f, 1}));
}

TEST_F(WidgetsTest, ToggleAndSliderTellRealChangesOnly) {
    const Ref<Toggle> toggle = MakeControl<Toggle>("toggle");
    int changes = 0;
    toggle->ValueChanged.Add([&](bool) { ++changes; });
    // The toggle starts switched off, so this is no change and nothing is told.
    toggle->SetIsOn(false);
    EXPECT_EQ(changes, 0);
    Tap(toggle);
    EXPECT_TRUE(toggle->IsOn());
    EXPECT_EQ(changes, 1);
    // It lies at the centre like the slider and is taken out of the way of the swipe.
    toggle->GetObject().SetActive(false);

    const Ref<Slider> slider = MakeControl<Slider>("slider", {400, 40});
    std::vector<float> told;
    slider->ValueChanged.Add([&](float value) { told.push_back(value); });
    // What is told, step by step: 12 is clamped to 10; 11 is clamped to 10 again and isn't news;
    // 4.5 is set silently; whole numbers round it to 5; the new maximum makes it 3; NAN is
    // ignored.
    slider->SetRange(0, 10);
    slider->SetValue(12);
    slider->SetValue(11);
    slider->SetValueSilently(4.5f);
    slider->SetWholeNumbers(true);
    slider->SetMaximum(3);
    slider->SetValue(NAN);
    EXPECT_EQ(told, (std::vector<float>{10, 5, 3}));
    slider->SetMaximum(4);
    told.clear();
    // The slider goes from 760 to 1160. The press at its left end sets 0, each whole number is
    // told once however many moves fall on it, and the way beyond the right end stays at 4.
    Swipe({760, 540}, {1300, 540});
    EXPECT_EQ(told, (std::vector<float>{0, 1, 2, 3, 4}));
}

// --- text fields ---

class InputFieldTest : public WidgetsTest {
protected:
    // The marks in the story: "=" a changed text, "!" the end of an edit, and "?" after it if the
    // field still called itself editing at that moment, which no test expects.
    InputFieldTest() {
        field = MakeControl<InputField>("field", {400, 60}, {0, 200});
        other = MakeControl<Button>("send");
        field->ValueChanged.Add([this](const std::string& text) { story += "=" + text; });
        field->EditEnded.Add(
            [this](const std::string& text) { story += "!" + text + (field->IsEditing() ? "?" : ""); });
        field->Submitted.Add([this] { story += "enter"; });
        field->Cancelled.Add([this] { story += "escape"; });
        other->Clicked.Add([this] { story += "click"; });
    }
    // Empties the story as well, so that the next check sees just what happened since.
    std::string Take() { return std::exchange(story, ""); }

    Ref<InputField> field;
    Ref<Button> other;
    std::string story;
};

TEST_F(InputFieldTest, TheEditEndsBeforeTheTapThatTookTheFocusActs) {
    Tap(field);
    EXPECT_TRUE(field->IsEditing());
    EXPECT_TRUE(Input::WantsText());
    // The field's rectangle on the screen: 960 - 200 = 760 and 540 + 200 - 30 = 710.
    EXPECT_EQ(Input::TextArea(), (Rect{760, 710, 400, 60}));
    TypeText("hé");
    Tap(other);
    // A change for each character, not for each byte of "é", then the end of the edit and only
    // then the click. A handler of the button can therefore rely on the finished text.
    EXPECT_EQ(Take(), "=h=hé!héclick");
    EXPECT_FALSE(Input::WantsText());
    // Setting the text by code tells of the change but not of an edit that ended.
    field->SetText("by code");
    EXPECT_EQ(Take(), "=by code");
}

TEST_F(InputFieldTest, KeysEditSubmitAndTakeBack) {
    field->SetText("ab");
    field->StartEditing();
    Take();
    // The caret starts after "ab". Left puts it between the two, Backspace removes the "a", and
    // the new letter goes in before the "b".
    PressKey(Key::Left);
    PressKey(Key::Backspace);
    TypeText("я");
    PressKey(Key::Return);
    EXPECT_EQ(Take(), "=b=яb!яbenter");
    field->StartEditing();
    TypeText("c");
    PressKey(Key::Escape);
    // Escape puts back the text from the start of this edit and tells that as a change, then the
    // end, then the cancelling.
    EXPECT_EQ(Take(), "=яbc=яb!яbescape");
    EXPECT_FALSE(field->IsEditing());
}

TEST_F(InputFieldTest, WhatIsTypedFirstTakesThePlaceOfANumber) {
    // Starting an edit selects the whole text, so "2" replaces "1". That uses the selection up,
    // and "0" is appended.
    field->SetSelectsAll(true);
    field->SetText("1");
    field->StartEditing();
    TypeText("2");
    TypeText("0");
    EXPECT_EQ(field->GetText(), "20");
    field->EndEditing();
    // Whoever moves the caret first goes on with what is there.
    field->StartEditing();
    PressKey(Key::End);
    TypeText("5");
    EXPECT_EQ(field->GetText(), "205");
    field->EndEditing();
    field->StartEditing();
    // With everything selected, one Backspace empties the field instead of removing the 5.
    PressKey(Key::Backspace);
    EXPECT_EQ(field->GetText(), "");
}

TEST_F(InputFieldTest, HidingEndsTheEditWithoutTheEvent) {
    field->StartEditing();
    TypeText("x");
    // The story then lacks the "!": a field that is hidden stops editing but doesn't report an
    // edit as finished.
    field->GetObject().SetActive(false);
    EXPECT_EQ(Take(), "=x");
    EXPECT_FALSE(field->IsEditing());
    Frames(2);
    EXPECT_FALSE(Input::WantsText());
}

TEST_F(InputFieldTest, ValidatorsAndTheLimitDecideWhatGetsIn) {
    field->SetCharacterLimit(3);
    field->SetText("12345");
    EXPECT_EQ(field->GetText(), "123");
    field->SetText("");
    Take();
    // The answer of the validator added last counts, and it is given the typed character, not the
    // "-" of the first. An answer of 0 drops the character.
    field->AddValidator([](const std::string&, int, char32_t) { return U'-'; });
    field->AddValidator([](const std::string&, int, char32_t typed) { return typed == 'x' ? 0 : typed; });
    field->StartEditing();
    // The "x" is refused, the line break doesn't get in, and after "abc" the limit of 3 keeps the
    // "d" out.
    TypeText("axb\ncd");
    EXPECT_EQ(field->GetText(), "abc");
}

TEST_F(InputFieldTest, ALongTextFollowsTheCaret) {
    const Ref<Text> text = Make<Text>("text", {400, 60}, {}, ObjectOf(field));
    text->SetWraps(false);
    // Reaches the field's reference called "text" through its visited fields and points it at the
    // label made here.
    struct Setter : FieldVisitor {
        Ref<Text> text;
        void VisitReference(const char* name, const ReferenceField& reference) override {
            if (std::string(name) == "text") reference.Set(text.Get());
        }
    } setter;
    setter.text = text;
    field->VisitFields(setter);
    const float start = text->GetObject().Position().x;
    field->StartEditing();
    TypeText(std::string(100, 'w'));
    // The caret's place behind the last letter, turned from the label's own coordinates into the
    // world's.
    const float end = text->GetObject().PointToWorld({text->CaretPosition(100).x, 0, 0}).x;
    EXPECT_LT(text->GetObject().Position().x, start);
    // The label started at the field's centre, so the field's right edge is at start + 200. The
    // text has been shifted to the left until the caret stands within the last 10 units before
    // that edge.
    EXPECT_LE(end, start + 200);
    EXPECT_GT(end, start + 190);
    PressKey(Key::Home);
    EXPECT_EQ(text->GetObject().Position().x, start);
    PressKey(Key::End);
    // The end of the edit shows the beginning of the text again, even with the caret at its end.
    PressKey(Key::Return);
    EXPECT_EQ(text->GetObject().Position().x, start);
}

TEST_F(InputFieldTest, TabGoesOnToTheNextField) {
    const Ref<InputField> next = MakeControl<InputField>("next", {400, 60}, {0, -200});
    field->StartEditing();
    PressKey(Key::Tab);
    EXPECT_TRUE(next->IsEditing());
    // The edit of the first field ends with its empty text; Tab neither changes it nor counts as
    // Return.
    EXPECT_EQ(Take(), "!");
}

// --- layout ---

TEST_F(WidgetsTest, LayoutsPlaceActiveChildrenInOrder) {
    const Ref<VerticalLayout> column = Make<VerticalLayout>("column", {200, 500});
    column->SetSpacing(10);
    // Left, right, top, bottom.
    column->SetPadding({0, 0, 5, 7});
    column->SetFitsHeight(true);
    RectPlacement::Of(*column).SetPivot({0.5f, 1});
    std::vector<Ref<Image>> rows;
    for (int i = 0; i < 3; ++i) rows.push_back(Make<Image>("row", {200, 40}, {}, ObjectOf(column)));
    rows[1]->GetObject().SetActive(false);
    // The distance from the upper edge of the column down to that of the row; corner 1 is the
    // upper left one.
    const auto top = [&](int row) {
        return RectPlacement::Of(*column).WorldCorners()[1].y - rows[row]->Placement().WorldCorners()[1].y;
    };
    Frames();
    // The inactive row takes neither its height nor a spacing, so the last one begins at 5 + 40 +
    // 10 = 55.
    EXPECT_EQ(RectPlacement::Of(*column).Height(), 5 + 40 + 10 + 40 + 7);
    EXPECT_EQ(top(0), 5);
    EXPECT_EQ(top(2), 55);
    rows[1]->GetObject().SetActive(true);
    rows[2]->GetObject().SetAsFirstSibling();
    // Lays out at once instead of with the next frame. The order is now 2, 0, 1, and the rows
    // start 40 + 10 apart.
    LayoutPart::Rebuild(RectPlacement::Of(*column));
    EXPECT_EQ(top(2), 5);
    EXPECT_EQ(top(0), 55);
    EXPECT_EQ(top(1), 105);

    const Ref<GridLayout> grid = Make<GridLayout>("grid", {300, 300});
    grid->SetColumns(2);
    grid->SetCellSize({50, 40});
    grid->SetSpacing({10, 20});
    for (int i = 0; i < 3; ++i) Make<Image>("cell", {1, 1}, {}, ObjectOf(grid));
    Frames();
    const Object& last = *grid->GetObject().Child(2);
    // With two columns the third cell opens the second row. Seen from the grid's centre that is
    // half a cell from the left edge, and from the top one row of 40 + 20 and half a cell of 20
    // down.
    EXPECT_EQ(last.LocalPosition(), (Vector3{-150 + 25, 150 - 60 - 20, 0}));
    // Switched off it is only data.
    grid->SetEnabled(false);
    grid->GetObject().Child(2)->SetLocalPosition({1, 2, 0});
    Frames();
    EXPECT_EQ(last.LocalPosition(), (Vector3{1, 2, 0}));
}

TEST_F(WidgetsTest, TextIsMeasuredWrappedAndFitted) {
    const Ref<Text> text = Make<Text>("text", {300, 10});
    text->SetText("one two three four five six seven");
    const Vector2 line = text->MeasuredSize();
    EXPECT_GT(line.x, 300);
    const Vector2 wrapped = text->MeasuredSize(300);
    EXPECT_LE(wrapped.x, 300);
    EXPECT_GE(wrapped.y, 2 * line.y);
    text->SetFitsHeight(true);
    Frames();
    // The fitted height is rounded up, so the last line is never cut by a fraction.
    EXPECT_EQ(text->Placement().Height(), std::ceil(wrapped.y));

    // Marks take no room; what is none is shown.
    text->SetText("<color=#FF0000>ab</color>");
    const float marked = text->MeasuredSize().x;
    text->SetText("ab");
    EXPECT_EQ(text->MeasuredSize().x, marked);
    text->SetText("<size=64>ab</size>");
    EXPECT_NEAR(text->MeasuredSize().x, marked * 2, 0.01f);
    text->SetText("<b>ab");
    // Without its closing mark "<b>" is plain text and takes room like other letters.
    EXPECT_GT(text->MeasuredSize().x, marked * 1.5f);
    text->SetText("a\r\nb");
    // A carriage return with a line feed is one break, giving two lines and not three.
    EXPECT_EQ(text->MeasuredSize().y, 2 * line.y);
}

TEST_F(WidgetsTest, AScrollAreaFollowsTheFingerAndKeepsTheButtonQuiet) {
    const Ref<ScrollArea> area = MakeControl<ScrollArea>("list", {400, 300});
    const Ref<Image> content = Make<Image>("content", {400, 900}, {}, ObjectOf(area));
    // The content hangs from its upper edge. It is 900 high in a view of 300, so 600 can be
    // scrolled; position 1 shows the top and 0 the bottom.
    content->Placement().SetPivot({0.5f, 1});
    area->SetContent(Ref<RectPlacement>(&content->Placement()));
    const Ref<Button> button =
        Make<Image>("row", {400, 300}, {}, ObjectOf(content))->GetObject().Add<Button>();
    int clicks = 0;
    button->Clicked.Add([&] { ++clicks; });
    area->SetVerticalPosition(1);
    // The content's upper edge lies on that of the view, 150 above the centre.
    EXPECT_EQ(content->GetObject().Position().y, 540 + 150);
    Frames();
    std::vector<float> told;
    area->PositionChanged.Add([&](Vector2 position) { told.push_back(position.y); });
    area->SetVerticalPosition(0.5f);
    EXPECT_FLOAT_EQ(area->VerticalPosition(), 0.5f);
    // A position set by code is there at once, but it is told with the next frame, and once.
    EXPECT_TRUE(told.empty());
    Frames();
    EXPECT_EQ(told.size(), 1u);

    // The row lies right under the finger here. Moving up by 100 drags the content along and
    // lowers the position, and the press that became a drag must not click the button.
    Swipe({960, 500}, {960, 600});
    EXPECT_LT(area->VerticalPosition(), 0.5f);
    EXPECT_EQ(clicks, 0);
    EXPECT_GT(told.size(), 5u);
    // Dragged too far, it comes back.
    Swipe({960, 400}, {960, 1000});
    Frames(120);
    // Back to rest, the content's lower edge lies on that of the view.
    EXPECT_NEAR(content->Placement().WorldCorners()[0].y, 540 - 150, 0.6f);
    Tap(button);
    EXPECT_EQ(clicks, 1);

    // At its end a content may shrink without its position: lists have to hear of that too.
    area->SetVerticalPosition(0);
    Frames();
    told.clear();
    content->Placement().SetHeight(800);
    area->SetVerticalPosition(0);
    Frames();
    EXPECT_EQ(told.size(), 1u);
}

TEST_F(WidgetsTest, ANameThatIsTooLongEndsInDots) {
    const Ref<Text> name = Make<Text>("name", {300, 60});
    name->SetWraps(false);
    name->SetEllipsis(true);
    name->SetText("WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW");
    // An index past the end gives the end of what is shown, here that of the dots.
    const float end = name->CaretPosition(1000).x;
    EXPECT_LE(end, name->Placement().Area().Right() + 1);
    EXPECT_GT(end, name->Placement().Area().Right() - 60);
    // The dots belong to the picture; the text itself keeps its 42 letters.
    EXPECT_EQ(name->GetText().size(), 42u);
}

// --- screens without a file ---

class ShopScreen : public Component {
public:
    Ref<Text> _titleText;
    Ref<Button> _buyButton;
    Ref<InputField> _nameField;
    Ref<Slider> _amountSlider;
    Ref<Toggle> _giftToggle;
    Ref<ScrollArea> _wares;
    Ref<Graphic> _mark;
    Ref<Object> _row;
    // C++ can't list the members of a class, so the generated screen learns the names and types to
    // build from here. The names matter too: _titleText gets the text "Title Text".
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_titleText));
        visit(FIELD(_buyButton));
        visit(FIELD(_nameField));
        visit(FIELD(_amountSlider));
        visit(FIELD(_giftToggle));
        visit(FIELD(_wares));
        visit(FIELD(_mark));
        visit(FIELD(_row));
    }
};

TEST_F(WidgetsTest, AGeneratedScreenCanBeUsed) {
    const Ref<ShopScreen> shop = GeneratedTemplate::Make<ShopScreen>(root);
    int bought = 0;
    shop->_buyButton->Clicked.Add([&] { ++bought; });
    Frames();
    EXPECT_EQ(shop->_titleText->GetText(), "Title Text");
    Tap(shop->_buyButton);
    EXPECT_EQ(bought, 1);
    Tap(shop->_nameField);
    TypeText("axe");
    EXPECT_EQ(shop->_nameField->GetText(), "axe");
    Tap(shop->_amountSlider);
    // A tap hits the middle of the slider, which is 0.5 in its default range.
    EXPECT_NEAR(shop->_amountSlider->Value(), 0.5f, 0.01f);
    Tap(shop->_giftToggle);
    EXPECT_TRUE(shop->_giftToggle->IsOn());
    // The content of the scroll area has no field of its own and has to be made along with it.
    EXPECT_TRUE(shop->_wares->Content());
    EXPECT_TRUE(shop->_row);
    // The sound of buttons is the game's, which isn't here.
    EXPECT_EQ(log.Count("error"), log.Count("ButtonClickPlay")) << log.Text();
}

TEST_F(InputFieldTest, TheBackKeyEndsTheEditingAndDoesNothingElse) {
    Tap(field);
    Input::FeedKey(Key::Escape, true);
    Frames();
    EXPECT_FALSE(field->IsEditing());
    // The field uses the key up: neither the press nor its later release reaches whoever asks
    // Input, so a screen doesn't close along with the edit. The next press, with no edit going on,
    // is seen as usual.
    EXPECT_FALSE(Input::WentDown(Key::Escape));
    Input::FeedKey(Key::Escape, false);
    Frames();
    EXPECT_FALSE(Input::WentUp(Key::Escape));
    Input::FeedKey(Key::Escape, true);
    Frames();
    EXPECT_TRUE(Input::WentDown(Key::Escape));
}

// --- input ---

TEST_F(WidgetsTest, ShortPressesAreSeenInOneFrameAndShortTouchesInTwo) {
    Input::FeedKey(Key::Escape, true);
    Input::FeedKey(Key::Escape, false);
    Input::FeedTouch(1, TouchPhase::Began, {10, 10});
    Input::FeedTouch(1, TouchPhase::Moved, {20, 10});
    Input::FeedTouch(1, TouchPhase::Ended, {30, 10});
    Input::FeedTouch(1, TouchPhase::Began, {50, 50});
    Frames();
    // Both edges of the short press are kept for the one frame, though the key is no longer held
    // by then.
    EXPECT_TRUE(Input::WentDown(Key::Escape) && Input::WentUp(Key::Escape) && !Input::IsHeld(Key::Escape));
    // The move is folded into the beginning, which is therefore seen at (20, 10). The end waits
    // for the second frame and the new touch with the same number for the third, so that no phase
    // is lost; after that the finger rests.
    const std::pair<TouchPhase, Vector2> expected[] = {{TouchPhase::Began, {20, 10}},
                                                       {TouchPhase::Ended, {30, 10}},
                                                       {TouchPhase::Began, {50, 50}},
                                                       {TouchPhase::Stationary, {50, 50}}};
    for (const auto& [phase, position] : expected) {
        ASSERT_EQ(Input::Touches().size(), 1u);
        EXPECT_EQ(Input::Touches()[0].phase, phase);
        EXPECT_EQ(Input::Touches()[0].position, position);
        Frames();
    }
    EXPECT_FALSE(Input::WentUp(Key::Escape));
    EXPECT_EQ(Input::KeyByName("r"), Key::R);
    EXPECT_EQ(Input::KeyByName("8"), Key::Digit8);
    EXPECT_FALSE(Input::IsHeld(Key::None));
}

TEST_F(WidgetsTest, ACapturedMouseMovesTheViewAndPressesNothing) {
    const Ref<Button> button = MakeControl<Button>("button");
    int clicks = 0;
    button->Clicked.Add([&] { ++clicks; });
    Input::FeedMouse({960, 540});
    Frames();
    // The mouse over the button highlights it, which the capture then has to undo.
    EXPECT_EQ(button->State(), ControlState::Highlighted);
    Input::SetMouseCaptured(true);
    Input::FeedMouseMovement({3000, 0});
    Input::FeedMouseMovement({0, -40});
    Input::FeedKey(Key::MouseLeft, true);
    Input::FeedKey(Key::MouseLeft, false);
    Frames();
    // The movements feed the axes while the pointer itself stays where it was. Although that is
    // still on the button, it counts as over nothing, so the state goes back to normal and the
    // press is no click.
    EXPECT_GT(Input::Axis("Mouse X"), 0);
    EXPECT_LT(Input::Axis("Mouse Y"), 0);
    EXPECT_EQ(Input::MousePosition(), (Vector2{960, 540}));
    EXPECT_EQ(button->State(), ControlState::Normal);
    EXPECT_EQ(clicks, 0);
}

}  // namespace
}  // namespace game
