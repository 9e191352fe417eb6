/*
 * Tests the scroll lists, grids and paging lists on real layouts, by what their rows show and how
 * often they are drawn. MakeList builds a list on an inactive object, fills its fields through a
 * visitor and only then lets it be seen. Recorded notes what the list draws into its FriendRows,
 * so that a test can compare short strings and counts. ScrollTo moves the content itself and
 * steps, which makes the list bind its views anew. For the paging tests FriendSource keeps the
 * requests, and the test answers them by hand.
 */
#include <map>

#include "engine/assets/generated_template.h"
#include "engine/graphics/screen.h"
#include "engine/widgets/safe_area.h"
#include "ui/lists/grid_scroll_view.h"
#include "ui/lists/paging_scroll_view.h"
#include "ui/ui_test.h"

namespace game {
namespace {

struct Friend {
    int id;
    std::string name;
    // The id alone decides, so a new object with another name still finds the old friend:
    // Friend{1, ""} is enough to delete friend 1.
    bool operator==(const Friend& other) const { return id == other.id; }
};
using FriendRef = std::shared_ptr<Friend>;

// Ids run on from first, and the name is the id in digits: Friends(12, 3) gives 12, 13 and 14. A
// count of 0 gives an empty list.
std::vector<FriendRef> Friends(int first, int count) {
    std::vector<FriendRef> friends;
    for (int i = first; i < first + count; ++i)
        friends.push_back(std::make_shared<Friend>(Friend{i, std::to_string(i)}));
    return friends;
}

class FriendRow : public View {
public:
    std::string shown;
    bool selected = false;
};

// What a list tells and draws.
template <class Base>
class Recorded : public Base {
public:
    using typename Base::RowData;
    int drawn = 0;
    // From the top to the bottom of the screen; an asterisk marks the selected one.
    std::string Rows() const {
        std::string rows;
        for (const RowData* row : this->GetViews()) {
            if (!row->View->IsVisible()) continue;
            // Read from the view, not from the list's own state, so a row that was not redrawn
            // when it should have been shows up in the string.
            rows += row->View->shown + (row->View->selected ? "* " : " ");
        }
        return rows;
    }
    // Counting starts again with each call, so a number covers just the steps since the last one.
    int TakeDrawn() { return std::exchange(drawn, 0); }

protected:
    void UpdateRow(RowData& row) override {
        // Selecting a row goes through OnRowSelected and leaves this count alone.
        ++drawn;
        row.View->shown = row.Model->name;
        row.View->selected = row.Selected;
    }
    void OnRowSelected(RowData& row, const PointerEvent*) override { row.View->selected = true; }
    void OnRowUnselected(RowData& row) override { row.View->selected = false; }
};

class FriendList : public Recorded<ScrollView<FriendRow, FriendRef>> {};
class FriendGrid : public Recorded<GridScrollView<FriendRow, FriendRef>> {};
class FriendPages : public Recorded<PagingScrollView<FriendRow, FriendRef>> {};

// Answers when the test wants it.
class FriendSource : public Component, public IPagedDataSource<FriendRef> {
public:
    struct Request {
        int page, size;
        Action<const std::vector<FriendRef>&> success;
        Failed failed;
    };
    std::vector<Request> requests;
    void LoadCount(Action<int>, Failed) override {}
    // Calls neither action. The test does so later, in the order it likes, and may answer one
    // request twice.
    void LoadData(int page, int size, Action<const std::vector<FriendRef>&> success, Failed failed) override {
        requests.push_back({page, size, success, failed});
    }
};

// Sets the plain fields of a list.
struct PlainFields : FieldVisitor {
    explicit PlainFields(int poolSize = 8, bool flag = false) : poolSize(poolSize), flag(flag) {}
    int poolSize;
    // Inverse, or fitted to the safe area.
    bool flag;

    // The name is ignored: whatever integer field the list visits gets the pool size, and whatever
    // bool gets the flag.
    void Visit(const char*, int64_t& field) override { field = poolSize; }
    void Visit(const char*, bool& field) override { field = flag; }
};

class ScrollViewTest : public UiTest {
protected:
    // 500 high, with rows of 92 and 8 between them.
    template <class T>
    Ref<T> MakeList(
        PlainFields fields = PlainFields(), bool isSeen = true,
        void (*dress)(Object& row) = [](Object& row) { row.Add<FriendRow>(); }) {
        const Ref<Object> object = Assets::Load<Object>("UI/Parts/ScrollList")->Clone(canvas);
        // Stays inactive until the fields are set, as OnCreate runs Init, which already needs the
        // row template and the direction.
        object->SetActive(false);
        const Ref<Object> content = object->FindChild("Content");
        if (fields.flag) {
            RectPlacement::Of(*content).SetAnchors({0, 0}, {1, 0});
            RectPlacement::Of(*content).SetPivot({0.5f, 0});
        }
        const Ref<Object> row = Assets::Load<Object>("UI/Parts/Row")->Clone(content);
        row->SetName("RowTemplate");
        dress(*row);
        // With the gap of 8, rows stand 100 apart, so row n begins n * 100 behind the start. The
        // offsets in the tests count on this.
        RectPlacement::Of(*row).SetHeight(92);
        Object::Make("ProgressIndicator", content);
        Object::Make("ErrorView", content);
        Object::MakeWith<Button>("RetryButton", object);
        GeneratedTemplate::Complete(*Object::MakeWith<TextView>("EmptyView", object));

        const Ref<T> list = object->Add<T>();
        list->VisitFields(fields);
        GeneratedTemplate::Complete(*list);
        object->SetActive(isSeen);
        Step();
        return list;
    }
    // So that this much of the content is hidden where the list begins.
    static void ScrollTo(const View& list, float height) {
        const Ref<ScrollArea> area = list.Find<ScrollArea>();
        Object& content = area->Content()->GetObject();
        const bool inverse = area->Content()->Pivot().y == 0;
        // Moving the content up hides more above it, and moving it down hides more below it, hence
        // the opposite signs. An inverse list going from 401 to 301 gets a step of +100.
        const float step = inverse ? area->HeightBelow() - height : height - area->HeightAbove();
        content.SetLocalPosition(content.LocalPosition() + Vector3{0, step, 0});
        Step();
        // Also shows that binding other rows has not shifted the content by itself.
        EXPECT_NEAR(inverse ? area->HeightBelow() : area->HeightAbove(), height, 1);
    }
    static float HeightOf(const View& list) { return list.Find<ScrollArea>()->Content()->Height(); }
    static std::string EmptyTextOf(const View& list) {
        const Ref<TextView> view = list.GetObject().FindChild("EmptyView")->Find<TextView>();
        // A hidden view counts as empty text, whatever it still holds.
        return view->IsVisible() ? view->GetText() : "";
    }
};

TEST_F(ScrollViewTest, DrawsOnlyTheRowsThatCome) {
    const Ref<FriendList> list = MakeList<FriendList>();
    EXPECT_EQ(list->Rows(), "");
    EXPECT_EQ(EmptyTextOf(*list), LocalizedTexts::Common::ListIsEmpty());
    list->SetContent(Friends(0, 5000));
    Step();
    EXPECT_EQ(list->Rows(), "0 1 2 3 4 5 6 7 ");
    EXPECT_EQ(EmptyTextOf(*list), "");
    EXPECT_EQ(list->TakeDrawn(), 8);
    // The first one begins where the list does.
    const auto top = [](const View& view) { return RectPlacement::Of(view).WorldCorners()[1].y; };
    EXPECT_NEAR(top(*list->GetViews()[0]->View), top(*list), 0.1f);
    const float height = HeightOf(*list);
    // 5000 rows at 100 each, though only 8 exist; the springs stand for the others. The tolerance
    // has room for a gap at the end.
    EXPECT_NEAR(height, 500000, 20);

    // Two rows above what is seen are kept.
    ScrollTo(*list, 299);
    // With 299 hidden, two whole rows are out of sight and both are kept, so the first index is
    // still 0. At 310 three are, and the first index becomes 3 - 2 = 1.
    EXPECT_EQ(list->TakeDrawn(), 0);
    ScrollTo(*list, 310);
    EXPECT_EQ(list->Rows(), "1 2 3 4 5 6 7 8 ");
    EXPECT_EQ(list->TakeDrawn(), 1);
    ScrollTo(*list, 501);
    EXPECT_EQ(list->Rows(), "3 4 5 6 7 8 9 10 ");
    ScrollTo(*list, 401);
    EXPECT_EQ(list->Rows(), "2 3 4 5 6 7 8 9 ");
    // Covers both moves: 9 and 10 came in at 501, then only 2 at 401. Rows that keep their model
    // are not drawn again.
    EXPECT_EQ(list->TakeDrawn(), 3);
    ScrollTo(*list, 300001);
    EXPECT_EQ(list->Rows(), "2998 2999 3000 3001 3002 3003 3004 3005 ");
    EXPECT_EQ(list->TakeDrawn(), 8);
    EXPECT_EQ(HeightOf(*list), height);

    // Row 3000 is the first one that is seen, and the rows stand in order.
    const Rect seen = RectPlacement::Of(*list).Area();
    for (const auto* row : list->GetViews()) {
        const float top = list->GetObject().PointToLocal(RectPlacement::Of(*row->View).WorldCorners()[1]).y;
        // Row 3000 begins at 300000, which is 1 above the upper edge when 300001 is hidden. So it
        // is expected at -1, row 2998 at -201 and row 3005 at 499.
        EXPECT_NEAR(seen.Top() - top, float(row->Index - 3000) * 100 - 1, 2) << row->Index;
    }
}

TEST_F(ScrollViewTest, ChangesOfTheModels) {
    const Ref<FriendList> list = MakeList<FriendList>();
    list->SetContent(Friends(0, 12));
    list->TakeDrawn();
    list->AddContent(Friends(12, 3));
    // Models 12 to 14 come behind the eight bound rows, so there is nothing to draw.
    EXPECT_EQ(list->TakeDrawn(), 0);
    list->InsertContent(std::make_shared<Friend>(Friend{99, "new"}), 6);
    EXPECT_EQ(list->Rows(), "0 1 2 3 4 5 new 6 ");
    EXPECT_EQ(list->TakeDrawn(), 3);
    list->DeleteContent(std::make_shared<Friend>(Friend{1, ""}));
    // The second time there is no such friend left, and the call changes nothing.
    list->DeleteContent(std::make_shared<Friend>(Friend{1, ""}));
    EXPECT_EQ(list->Rows(), "0 2 3 4 5 new 6 7 ");

    // The new object of the same friend stays.
    list->TakeDrawn();
    list->UpdateView(std::make_shared<Friend>(Friend{3, "renamed"}));
    EXPECT_EQ(list->Rows(), "0 2 renamed 4 5 new 6 7 ");
    EXPECT_EQ(list->TakeDrawn(), 1);
    EXPECT_EQ(list->Content()[2]->name, "renamed");
    list->UpdateView([](const FriendRef& each) { return each->id > 4; });
    // Friends 5, 99, 6 and 7 match and have a view. Those further down match too but are not
    // drawn.
    EXPECT_EQ(list->TakeDrawn(), 4);

    Step();
    ScrollTo(*list, 401);
    list->ReplaceContent(Friends(20, 12));
    // With 401 hidden the first index is 4 - 2 = 2, and replacing all models keeps it.
    EXPECT_EQ(list->Rows(), "22 23 24 25 26 27 28 29 ");
    // A range that is too long ends with the list; the new ones come last.
    list->ReplaceContent(Friends(50, 2), 10, 5);
    // Only two models stand from index 10 on, so two of the five asked for go and two come: the
    // size stays 12.
    EXPECT_EQ(list->Content().size(), 12);
    EXPECT_EQ(list->Content()[9]->id, 29);
    EXPECT_EQ(list->Content()[10]->id, 50);
    list->ReplaceContent(Friends(0, 2));
    // Two models can't fill a list that begins at index 2, so it goes back to the first.
    EXPECT_EQ(list->Rows(), "0 1 ");
    // Index 3 lies beyond the end of two models, for an insertion as for a range.
    EXPECT_THROW(list->InsertContent(nullptr, 3), ArgumentOutOfRangeException);
    EXPECT_THROW(list->ReplaceContent({}, 3, 1), ArgumentOutOfRangeException);
    // Has to be set before the list becomes empty, as the text is handed to the view only when the
    // empty view is updated.
    list->EmptyText = "nobody";
    list->SetContent({});
    EXPECT_EQ(EmptyTextOf(*list), "nobody");
}

TEST_F(ScrollViewTest, MayBeFilledBeforeItIsSeen) {
    const Ref<FriendList> list = MakeList<FriendList>(PlainFields(), false);
    list->SetContent(Friends(0, 100));
    list->InsertContent(std::make_shared<Friend>(Friend{100, "new"}), 0);
    // Before Init there are no views, and changes of the models are not passed to the column. Init
    // later tells it of all 101 at once, so none counts twice.
    EXPECT_EQ(list->Rows(), "");
    list->Show();
    EXPECT_EQ(list->Rows(), "new 0 1 2 3 4 5 6 ");
}

TEST_F(ScrollViewTest, OneRowIsSelected) {
    const Ref<FriendList> list = MakeList<FriendList>();
    std::string told;
    list->ItemSelectedHandler = [&](const FriendRef& each) { told += "+" + each->name + " "; };
    list->ItemUnselectedHandler = [&](const FriendRef& each) { told += "-" + each->name + " "; };
    list->SetContent(Friends(0, 100));
    Step();
    Tap(list->GetViews()[2]->View);
    list->SetSelectedRowIndex(1);
    list->SetSelectedRowIndex(50);
    // Choosing 1 first gives up 2. Index 50 has no view, so choosing it tells nothing and leaves 1
    // selected.
    EXPECT_EQ(told, "+2 -2 +1 ");
    // The old one is no longer drawn as selected.
    list->UpdateView(list->Content()[2]);
    list->AddContent(Friends(100, 1));
    EXPECT_EQ(list->Rows(), "0 1* 2 3 4 5 6 7 ");
    ScrollTo(*list, 3000);
    // The selection belongs to the index: the row is gone with its view, and is drawn as selected
    // again once it comes back.
    EXPECT_FALSE(list->SelectedRow());
    EXPECT_EQ(list->SelectedIndex(), 1);
    ScrollTo(*list, 0);
    EXPECT_EQ(list->Rows(), "0 1* 2 3 4 5 6 7 ");
    list->SetContent(Friends(0, 100));
    EXPECT_EQ(list->Rows(), "0 1 2 3 4 5 6 7 ");
    // New content drops the selection even though equal friends are in it, and without telling the
    // handler.
    EXPECT_EQ(list->SelectedIndex(), -1);
    EXPECT_EQ(told, "+2 -2 +1 ");
}

TEST_F(ScrollViewTest, AChatGrowsUpward) {
    const Ref<FriendList> list = MakeList<FriendList>(PlainFields(8, true));
    list->SetContent(Friends(0, 2));
    Step(60);
    EXPECT_EQ(list->Rows(), "1 0 ");
    EXPECT_NEAR(list->Find<ScrollArea>()->HeightBelow(), 0, 1);
    list->SetContent(Friends(0, 1000));
    Step(60);
    // Rows lists from the top down, so model 0, the lowest, comes last.
    EXPECT_EQ(list->Rows(), "7 6 5 4 3 2 1 0 ");
    EXPECT_NEAR(list->Find<ScrollArea>()->HeightBelow(), 0, 1);
    list->TakeDrawn();
    ScrollTo(*list, 401);
    EXPECT_EQ(list->Rows(), "9 8 7 6 5 4 3 2 ");
    ScrollTo(*list, 301);
    EXPECT_EQ(list->Rows(), "8 7 6 5 4 3 2 1 ");
    // Models 8 and 9 came in at 401, then model 1 at 301.
    EXPECT_EQ(list->TakeDrawn(), 3);
}

// A row whose height is in its model's name.
class TallRow : public View {
public:
    // Lets Seen tell which model a view shows; -1 until it is first drawn.
    int id = -1;
};
class TallList : public ScrollView<TallRow, FriendRef> {
public:
    // What is seen of the rows: their upper edges, by model.
    std::map<int, float> Seen() const {
        std::map<int, float> tops;
        const auto edge = [](const View& view, int corner) {
            return RectPlacement::Of(view).WorldCorners()[corner].y;
        };
        for (const RowData* row : GetViews()) {
            // Corner 1 is an upper one and corner 0 a lower one: a row counts if it overlaps the
            // list at all, even by a part.
            if (row->View->IsVisible() && edge(*row->View, 1) > edge(*this, 0) &&
                edge(*row->View, 0) < edge(*this, 1))
                tops[row->View->id] = edge(*row->View, 1);
        }
        return tops;
    }

protected:
    void UpdateRow(RowData& row) override {
        row.View->id = row.Model->id;
        // Sizes the child only. The row's own vertical layout fits the row to it, so the column
        // learns the height from the layout.
        row.View->GetObject().Child(0)->Find<RectPlacement>()->SetHeight(std::stof(row.Model->name));
    }
    void OnRowSelected(RowData&, const PointerEvent*) override {}
    void OnRowUnselected(RowData&) override {}
};

// Each frame moves all rows by what the player scrolls and nothing else, also past rows that were never seen.
TEST_F(ScrollViewTest, RowsOfAnyHeightDontJump) {
    for (const bool inverse : {false, true}) {
        const Ref<TallList> list = MakeList<TallList>(PlainFields(12, inverse), true, [](Object& row) {
            row.Add<TallRow>();
            const Ref<VerticalLayout> layout = row.Add<VerticalLayout>();
            layout->SetFitsHeight(true);
            Object::MakeWith<RectPlacement>("Text", Ref<Object>(&row));
        });
        std::vector<FriendRef> models;
        // Heights lie between 92 and 491, never below the template: model 1 is 129 high, model 10
        // is 462, and model 11 is 92 + 407 % 400 = 99.
        for (int i = 0; i < 300; ++i)
            models.push_back(std::make_shared<Friend>(Friend{i, std::to_string(92 + i * 37 % 400)}));
        list->SetContent(models);
        Step(30);
        const Ref<ScrollArea> area = list->Find<ScrollArea>();
        const auto scroll = [&](float height) {
            Object& content = area->Content()->GetObject();
            // Adds to the present position instead of setting one, so that what the column has
            // shifted meanwhile is kept. A positive height leads away from the start in both
            // directions.
            content.SetLocalPosition(content.LocalPosition() + Vector3{0, inverse ? -height : height, 0});
            Step();
        };
        const auto expectSteady = [&](float step, int frames) {
            for (int frame = 0; frame < frames; ++frame) {
                const std::map<int, float> before = list->Seen();
                scroll(step);
                const std::map<int, float> now = list->Seen();
                int stayed = 0;
                for (const auto& [id, top] : now) {
                    const auto old = before.find(id);
                    // A model that was not seen in the frame before has nothing to be compared
                    // with.
                    if (old == before.end()) continue;
                    ++stayed;
                    ASSERT_NEAR(top - old->second, inverse ? -step : step, 1)
                        << "model " << id << ", frame " << frame;
                }
                // Without a model seen in both frames the loop above would have checked nothing.
                ASSERT_GT(stayed, 0);
            }
        };
        // Goes about 12000 out, then 4500 back over rows whose heights are known by now.
        expectSteady(60, 200);
        expectSteady(-45, 100);
        // Far away at once, and back over rows that have had no view.
        scroll(20000);
        Step(3);
        // Leads from about 27500 back to 13500, still beyond the 12000 reached before, so the rows
        // that come in had only the template's height until now.
        expectSteady(-70, 200);
        // What comes in before them doesn't move those that are seen.
        const float top = list->Seen().begin()->second;
        const int id = list->Seen().begin()->first;
        // No other model has the id 1000, so the new one can't take another's place in the map of
        // Seen.
        list->InsertContent(std::make_shared<Friend>(Friend{1000, "300"}), 0);
        Step(2);
        EXPECT_NEAR(list->Seen()[id], top, 1);
        // The list for the other direction is made on the same canvas, so this one has to go at
        // once.
        Object::DestroyNow(Ref<Object>(&list->GetObject()));
    }
}

TEST_F(ScrollViewTest, AGridMovesWholeLines) {
    const Ref<Object> object = Assets::Load<Object>("UI/Parts/ScrollList")->Clone(canvas);
    object->SetActive(false);
    const Ref<Object> content = object->FindChild("Content");
    const Ref<GridLayout> numbers = content->Add<GridLayout>();
    numbers->SetColumns(3);
    numbers->SetCellSize({100, 90});
    numbers->SetSpacing({5, 10});
    // In the order left, right, top, bottom, as the sums below show.
    numbers->SetPadding({10, 0, 20, 30});
    Object::MakeWith<FriendRow>("RowTemplate", content)->GetObject().Add<Image>();
    Object::Make("EmptyView", object);
    const Ref<FriendGrid> grid = object->Add<FriendGrid>();
    PlainFields fields(21);
    grid->VisitFields(fields);
    GeneratedTemplate::Complete(*grid);
    object->SetActive(true);
    grid->Init();
    EXPECT_TRUE(object->FindChild("EmptyView")->IsActive());

    grid->SetContent(Friends(0, 7));
    Step();
    // Seven models in three columns need three lines, with two gaps between them and 20 + 30 of
    // padding.
    EXPECT_EQ(content->Find<RectPlacement>()->Height(), 3 * 90 + 2 * 10 + 50);
    EXPECT_EQ(RectPlacement::Of(*grid->GetViews()[4]->View).AnchoredPosition(),
              (Vector2{10 + 105 + 50, -20 - 100 - 45}));
    EXPECT_FALSE(object->FindChild("EmptyView")->IsActive());
    grid->SetContent(Friends(0, 3000));
    Step();
    grid->TakeDrawn();
    ScrollTo(*grid, 111);
    // The first line ends at 20 + 90 = 110, so at 111 it is out of sight. Its three cells move
    // behind the last line and show models 21 to 23.
    EXPECT_EQ(grid->TakeDrawn(), 3);
    EXPECT_EQ(grid->GetViews()[0]->Index, 3);
    EXPECT_EQ(grid->GetViews()[20]->Index, 23);
    EXPECT_EQ(RectPlacement::Of(*grid->GetViews()[20]->View).AnchoredPosition(),
              (Vector2{10 + 210 + 50, -20 - 700 - 45}));
    grid->RemoveContent(std::make_shared<Friend>(Friend{3, ""}));
    // The view stays at index 3, where the next model has moved up.
    EXPECT_EQ(grid->GetViews()[0]->Model->id, 4);
    EXPECT_EQ(grid->Content().size(), 2999);

    // As many columns as fit, as soon as there is more room.
    numbers->SetColumns(0);
    RectPlacement::Of(*grid).SetWidth(540);
    Step(2);
    // Of 540 the padding leaves 530, enough for five columns of 100 with gaps of 5. The cells then
    // share the rest: (530 - 4 * 5) / 5 = 102, so columns are 107 apart and a centre lies 51 in.
    EXPECT_EQ(RectPlacement::Of(*grid->GetViews()[4]->View).AnchoredPosition().x, 10 + 4 * 107 + 51);
}

TEST_F(ScrollViewTest, ACellOfAGridIsAsWideAsTheSafeAreaLets) {
    Screen::SetSafeArea({0.1f, 0, 0.9f, 1});
    const Ref<Object> safe(&Object::MakeWith<SafeArea>("safe", canvas)->GetObject());
    RectPlacement::Of(*safe);
    Step();
    const Ref<FriendGrid> grid = GeneratedTemplate::Make<FriendGrid>(safe);
    PlainFields fields(8, true);
    grid->VisitFields(fields);
    grid->Init();
    grid->SetContent(Friends(0, 2));
    const Vector2 size = RectPlacement::Of(*grid->GetViews()[0]->View).Size();
    // Both sides are 0.9 of the full 335 by 220, so the cell keeps its proportions.
    EXPECT_NEAR(size.x, 301.5f, 0.01f);
    EXPECT_NEAR(size.y, 198, 0.01f);
    // The setting belongs to the whole screen. Putting it back lets the cells grow again and keeps
    // it from reaching later tests.
    Screen::SetSafeArea({0, 0, 1, 1});
    Step(2);
    EXPECT_EQ(RectPlacement::Of(*grid->GetViews()[0]->View).Size(), (Vector2{335, 220}));
}

class PagingScrollViewTest : public ScrollViewTest {
protected:
    // Runs after the fields below have been made, so both the source and the list exist by then.
    PagingScrollViewTest() { list->Init(Ref<IPagedDataSource<FriendRef>>(source), 10); }
    // The state view that is seen, below or above the rows.
    std::string State() const {
        std::string state;
        const Object& content = list->Find<ScrollArea>()->Content()->GetObject();
        for (const char* name : {"ProgressIndicator", "ErrorView"}) {
            const Ref<Object> view = content.FindChild(name);
            if (!view->IsActive()) continue;
            // The state view has to be the last child, behind the rows and both springs. If both
            // were active, one of them would fail here.
            EXPECT_EQ(view->SiblingIndex(), content.ChildCount() - 1);
            state += name;
        }
        return state;
    }

    Ref<FriendSource> source = Object::MakeWith<FriendSource>("source");
    Ref<FriendPages> list = MakeList<FriendPages>();
};

TEST_F(PagingScrollViewTest, LoadsTheNextPageAtTheEnd) {
    list->Reload();
    EXPECT_EQ(State(), "ProgressIndicator");
    // No models yet, but while the first page is under way the list must not call itself empty.
    EXPECT_EQ(EmptyTextOf(*list), "");
    ASSERT_EQ(source->requests.size(), 1);
    EXPECT_EQ(source->requests[0].size, 10);
    source->requests[0].success(Friends(0, 10));
    EXPECT_EQ(State(), "");
    Step();
    ScrollTo(*list, 450);
    // With 450 hidden the views hold models 2 to 9, so the last one loaded is bound and the next
    // page is asked for.
    ASSERT_EQ(source->requests.size(), 2);
    ScrollTo(*list, 500);
    // The second page is still under way and is not asked for twice.
    ASSERT_EQ(source->requests.size(), 2);
    EXPECT_EQ(source->requests[1].page, 1);

    // Scrolling doesn't try again, the button does.
    source->requests[1].failed(std::make_exception_ptr(Exception("lost")));
    EXPECT_EQ(State(), "ErrorView");
    ScrollTo(*list, 400);
    EXPECT_EQ(source->requests.size(), 2);
    list->GetObject().FindChild("RetryButton")->Find<Button>()->Clicked();
    ASSERT_EQ(source->requests.size(), 3);
    EXPECT_EQ(source->requests[2].page, 1);
    source->requests[2].failed(std::make_exception_ptr(CanceledException()));
    // A canceled request is no error to show, yet the button below can still start another.
    EXPECT_EQ(State(), "");

    // One was taken out meanwhile.
    list->DeleteContent(list->Content()[0]);
    list->GetObject().FindChild("RetryButton")->Find<Button>()->Clicked();
    source->requests[3].success(Friends(10, 7));
    // Nine were left and seven came. Seven are fewer than the page size of 10, which marks the
    // end.
    EXPECT_EQ(list->Content().size(), 16);
    EXPECT_TRUE(list->FullyLoaded());
    Step();
    ScrollTo(*list, 1000);
    // The last model is bound again, but a fully loaded list asks for nothing more.
    EXPECT_EQ(source->requests.size(), 4);
}

TEST_F(PagingScrollViewTest, AnswersFromBeforeAReloadDontCount) {
    list->Reload();
    list->Reload();
    ASSERT_EQ(source->requests.size(), 2);
    source->requests[0].success(Friends(100, 10));
    source->requests[0].failed(std::make_exception_ptr(Exception("lost")));
    // Both answers belong to the first Reload, so they neither add models nor end the progress of
    // the second.
    EXPECT_EQ(list->Content().size(), 0);
    EXPECT_EQ(State(), "ProgressIndicator");
    source->requests[1].success(Friends(0, 0));
    EXPECT_EQ(EmptyTextOf(*list), LocalizedTexts::Common::ListIsEmpty());
    // An empty page also ends the loading, and now the list may say that it is empty.
    EXPECT_TRUE(list->FullyLoaded());

    list->IsLoadEnabled = false;
    list->Reload();
    EXPECT_EQ(source->requests.size(), 2);
    list->IsLoadEnabled = true;
    list->Reload();
    Object::DestroyNow(Ref<Object>(&list->GetObject()));
    // The source outlives the list and still holds its actions. Nothing is compared afterwards:
    // the call must simply do without the destroyed list.
    source->requests[2].success(Friends(0, 10));
}

}  // namespace
}  // namespace game
