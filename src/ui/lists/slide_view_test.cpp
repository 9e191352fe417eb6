/*
 * Runs the two slide views, one given a ready list and one that loads from a data source, and
 * checks what they show: cell numbers, counter text, button states and the pages asked for. Both
 * get the same recording layer, which turns cells and selections into strings. A test makes the
 * view, sets its size, calls Init, and then clicks or gives content. In the loading tests the
 * answers stay open until the test completes them, and Step follows each one before the checks.
 */
#include "engine/assets/generated_template.h"
#include "ui/lists/paging_slide_view.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class SkinCell : public View {
public:
    int shown = -1;
};

// Gives count consecutive numbers from first: Skins(4, 4) is 4 5 6 7. With pages of four, a number
// tells both the page and the place of its cell.
std::vector<int> Skins(int first, int count) {
    std::vector<int> skins;
    for (int i = first; i < first + count; ++i) skins.push_back(i);
    return skins;
}

// What a view shows and tells.
template <class Base>
class Recorded : public Base {
public:
    std::string told;
    // Each number is followed by a space, also the last, so expected strings end in one; a page
    // without cells gives an empty string.
    std::string Cells() const {
        std::string cells;
        // Base depends on the template parameter, so its members need this-> and the call needs
        // the template keyword.
        for (const Ref<SkinCell>& cell : this->GetObject().template FindAllInChildren<SkinCell>()) {
            cells += std::to_string(cell->shown) + " ";
        }
        return cells;
    }

protected:
    void ShowCell(const Ref<SkinCell>& cell, const int& skin) override { cell->shown = skin; }
    void OnCellSelected(const Ref<SkinCell>& cell, const int& skin, const PointerEvent&) override {
        // Appends instead of replacing, so that the order of calls shows, and a call that came
        // twice.
        told += std::to_string(skin) + " ";
    }
};
class SkinPages : public Recorded<SlideView<SkinCell, int>> {};
class SalePages : public Recorded<PagingSlideView<SkinCell, int>> {};

// Answers the count at once, but leaves each load open: the test completes it later through
// answers. Both kinds of LoadData share answers, so an index there counts requests of either kind,
// while pages notes the paged ones alone.
class SaleSource : public Component, public IAsyncPagedDataSource<int>, public IAsyncDataSource<int> {
public:
    std::vector<TaskSource<std::vector<int>>> answers;
    std::vector<int> pages;
    Task<int> LoadCount() override {
        TaskSource<int> count;
        count.SetResult(10);
        return count.GetTask();
    }
    Task<std::vector<int>> LoadData(int page, int size) override {
        // MakePages leaves room for two lines of two, so the view has to ask for four at a time.
        EXPECT_EQ(size, 4);
        pages.push_back(page);
        return answers.emplace_back().GetTask();
    }
    Task<std::vector<int>> LoadData() override { return answers.emplace_back().GetTask(); }
};

class SlideViewTest : public UiTest {
protected:
    // Two lines of two cells.
    template <class T>
    Ref<T> MakePages() {
        const Ref<T> pages = GeneratedTemplate::Make<T>(canvas);
        // Two lines take 2 * 90 + 10 = 190 of the 240. A third would need 100 more, so a page has
        // four cells. Tests that want another height set it before Init.
        RectPlacement::Of(*pages).SetHeight(240);
        const Ref<GridLayout> grid = pages->GetLayoutGroup();
        grid->SetColumns(2);
        grid->SetCellSize({100, 90});
        grid->SetSpacing({0, 10});
        return pages;
    }
    Ref<Button> ButtonOf(const View& pages, const char* name) {
        return pages.GetObject().FindChild(name)->Find<Button>();
    }
    std::string CountOf(const View& pages) {
        return pages.GetObject().FindChild("ItemsCounter")->Find<Text>()->GetText();
    }
    static std::string Count(int count) { return FormatText(LocalizedTexts::Inventory::ItemsCount(), count); }
};

TEST_F(SlideViewTest, TurnsPages) {
    const Ref<SkinPages> pages = MakePages<SkinPages>();
    // Has to stand before Init: a view that isn't initialised must refuse the call.
    EXPECT_THROW(pages->Clear(), InvalidOperationException);
    pages->Init();
    EXPECT_EQ(pages->PageCellCount(), 4);
    EXPECT_EQ(pages->GetLayoutGroup()->GetPadding().top, 5 + 20);
    const Ref<Button> next = ButtonOf(*pages, "NextButton"), previous = ButtonOf(*pages, "PreviousButton");
    // Nine entries in pages of four make three pages: 0 to 3, 4 to 7, and 8 alone.
    pages->SetContent(Skins(0, 9));
    EXPECT_EQ(pages->Cells(), "0 1 2 3 ");
    EXPECT_EQ(CountOf(*pages), Count(9));
    EXPECT_FALSE(previous->IsInteractable());
    next->Clicked();
    next->Clicked();
    EXPECT_EQ(pages->Cells(), "8 ");
    EXPECT_FALSE(next->IsInteractable());
    // There is no page after the last. The failed turn must not move the position either: one step
    // back shows 4 to 7.
    EXPECT_THROW(next->Clicked(), Exception);
    previous->Clicked();
    EXPECT_EQ(pages->Cells(), "4 5 6 7 ");

    // The page with 4 to 7 is open. The first update meets a visible cell, the second one on the
    // next page, the third none: 50 shows at once, 80 when its page is opened, and 90 nowhere.
    pages->UpdateContent(50, [](int skin) { return skin == 5; });
    pages->UpdateContent(80, [](int skin) { return skin == 8; });
    pages->UpdateContent(90, [](int skin) { return skin == 100; });
    EXPECT_EQ(pages->Cells(), "4 50 6 7 ");
    next->Clicked();
    EXPECT_EQ(pages->Cells(), "80 ");
    const Ref<SlideCellView> cell = pages->GetObject().FindInChildren<SlideCellView>();
    // The handler is called after OnCellSelected, not in place of it: the click on 80 first
    // records 80, then 80 + 80 = 160.
    pages->CellSelectedHandler = [&](const Ref<SkinCell>& view, const int& skin, const PointerEvent&) {
        pages->told += std::to_string(skin + view->shown) + " ";
    };
    cell->OnPointerClick({});
    EXPECT_EQ(pages->told, "80 160 ");
    pages->Clear();
    EXPECT_EQ(pages->Cells(), "");
    EXPECT_EQ(CountOf(*pages), Count(0));
    EXPECT_EQ(pages->EmptyView()->GetText(), LocalizedTexts::Common::ListIsEmpty());
    EXPECT_TRUE(pages->EmptyView()->IsVisible());
}

// A height of 50 has no room for a line of 90, so a page holds no cells. The view must cope with
// that, and keep the next button off although nine entries are there.
TEST_F(SlideViewTest, AViewLowerThanALineShowsNothing) {
    const Ref<SkinPages> pages = MakePages<SkinPages>();
    RectPlacement::Of(*pages).SetHeight(50);
    pages->Init();
    pages->SetContent(Skins(0, 9));
    EXPECT_EQ(pages->Cells(), "");
    EXPECT_FALSE(ButtonOf(*pages, "NextButton")->IsInteractable());
}

// The indices of answers follow the requests: 0 is the first page, 1 the second page, which fails,
// 2 its repeat, 3 the third page, overtaken by a reload, and 4 the load after that reload.
TEST_F(SlideViewTest, LoadsEachPageOnce) {
    const Ref<SaleSource> source = Object::MakeWith<SaleSource>("source");
    const Ref<SalePages> pages = MakePages<SalePages>();
    const Ref<Object> progress = pages->GetObject().FindChild("ProgressIndicator");
    const Ref<Object> error = pages->GetObject().FindChild("ErrorView");
    const Ref<Button> next = ButtonOf(*pages, "NextButton"), previous = ButtonOf(*pages, "PreviousButton");
    // The source has both interfaces, so the conversion chooses the Init that loads page by page.
    pages->Init(Ref<IAsyncPagedDataSource<int>>(source));
    pages->Reload();
    EXPECT_TRUE(progress->IsActive());
    EXPECT_FALSE(next->IsInteractable());
    ASSERT_EQ(source->answers.size(), 1);
    source->answers[0].SetResult(Skins(0, 4));
    Step();
    EXPECT_FALSE(progress->IsActive());
    EXPECT_EQ(pages->Cells(), "0 1 2 3 ");
    EXPECT_EQ(CountOf(*pages), Count(10));

    next->Clicked();
    EXPECT_TRUE(progress->IsActive());
    source->answers[1].SetFailure(Exception("lost"));
    Step();
    EXPECT_TRUE(error->IsActive());
    EXPECT_EQ(log.Count("error [PagingScrollView]"), 1);
    // Turns once more to the page that didn't come.
    next->Clicked();
    source->answers[2].SetResult(Skins(4, 4));
    Step();
    EXPECT_EQ(pages->Cells(), "4 5 6 7 ");
    // Both pages have come by now, so turning back and forth asks for nothing. The second 1 in the
    // list below is the repeat after the failure.
    previous->Clicked();
    next->Clicked();
    EXPECT_EQ(pages->Cells(), "4 5 6 7 ");
    EXPECT_EQ(source->pages, (std::vector<int>{0, 1, 1}));

    // What comes from before a reload is dropped.
    next->Clicked();
    // Request 3 is still open here. Its late answer must neither show cells nor end the progress
    // display, which belongs to request 4.
    pages->Reload();
    source->answers[3].SetResult(Skins(8, 2));
    Step();
    EXPECT_TRUE(progress->IsActive());
    source->answers[4].SetResult(Skins(20, 4));
    Step();
    EXPECT_EQ(pages->Cells(), "20 21 22 23 ");
}

// A source without pages is asked once, and the view divides the list itself: six entries give 0
// to 3, then 4 and 5, with no second request.
TEST_F(SlideViewTest, OrTheWholeList) {
    const Ref<SaleSource> source = Object::MakeWith<SaleSource>("source");
    const Ref<SalePages> pages = MakePages<SalePages>();
    pages->Init(Ref<IAsyncDataSource<int>>(source));
    pages->Reload();
    source->answers[0].SetResult(Skins(0, 6));
    Step();
    ButtonOf(*pages, "NextButton")->Clicked();
    EXPECT_EQ(pages->Cells(), "4 5 ");
    EXPECT_EQ(CountOf(*pages), Count(6));
    EXPECT_EQ(source->answers.size(), 1);
}

}  // namespace
}  // namespace game
