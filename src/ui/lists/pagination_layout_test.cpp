/*
 * Checks the dots of a paged view, the pool they come from, and how rows and cells answer a tap.
 * The dots are read back as text from the sprites they show, so a whole row of them can be
 * compared at once.
 */
#include "ui/lists/pagination_layout.h"

#include "ui/lists/scroll_view_row.h"
#include "ui/lists/slide_cell_view.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class PaginationLayoutTest : public UiTest {
protected:
    // "-" for a dot, "o" for the selected one.
    static std::string Dots(const PaginationLayout& pages) {
        std::string dots;
        for (const Ref<PaginationElement>& dot : pages.GetObject().FindAllInChildren<PaginationElement>()) {
            // The selected dot is told by the name of the sprite on the child called Dot.
            dots += dot->GetObject()
                                .FindInChildren<Image>()
                                ->GetObject()
                                .FindDeep("Dot")
                                ->Find<Image>()
                                ->GetSprite()
                                ->Name() == "CurrentPage"
                        ? "o"
                        : "-";
        }
        return dots;
    }
};

TEST_F(PaginationLayoutTest, OneDotForEachPage) {
    const Ref<PaginationLayout> pages = MakePart<PaginationLayout>("Pages");
    int clicked = -1;
    EXPECT_EQ(Dots(*pages), "");
    struct Case {
        int count, current;
        std::string dots;
    };
    // One layout is refreshed again and again, so dots must also go and come back: 5, 0, 3, 30, 5.
    // Neither page -1 nor page 35 of 40 has a dot to mark.
    for (const Case& each : {Case{5, 2, "--o--"}, Case{0, 0, ""}, Case{3, -1, "---"},
                             Case{40, 35, std::string(30, '-')}, Case{5, 0, "o----"}}) {
        pages->Refresh(each.count, each.current);
        EXPECT_EQ(Dots(*pages), each.dots);
    }
    Step();
    const auto dots = pages->GetObject().FindAllInChildren<PaginationElement>();
    // No handler is set yet, so this tap must pass without one; the next reports page 3, the
    // fourth dot.
    Tap(dots[3]);
    pages->PaginationHandler = [&](int page) { clicked = page; };
    Tap(dots[3]);
    EXPECT_EQ(clicked, 3);
}

TEST_F(PaginationLayoutTest, PoolsHandOutInOrderAndNoMoreThanTheyHave) {
    const Ref<View> prefab = Object::MakeWith<View>("view", canvas);
    ViewPool<View> pool(prefab, 3);
    EXPECT_FALSE(prefab->IsVisible());
    const Ref<View> first = pool.Get();
    pool.Get();
    pool.Get();
    EXPECT_FALSE(pool.HasFree());
    try {
        // The fourth request; the message counts from 0 and calls it element 3.
        pool.Get();
        FAIL();
    } catch (const IndexOutOfRangeException& failure) {
        EXPECT_EQ(failure.Message(), "Pool size exceeded, can't return 3 element, pool size is 3");
    }
    pool.Reset();
    pool.Get();
    // Only one view was handed out since the reset, so the other two are hidden.
    pool.HideUnused();
    // The sum is 2 only if GetItems has shown the second view again.
    EXPECT_EQ(first->IsVisible() + pool.GetItems(2)[1]->IsVisible(), 2);
    EXPECT_THROW(pool.GetItems(4), IndexOutOfRangeException);
    EXPECT_EQ(pool.Items().size(), 2u);
    EXPECT_EQ(pool.Get(), first);
    pool.HideAll();
    EXPECT_FALSE(first->IsVisible());
    EXPECT_THROW(ViewPool<View>(nullptr, 1), ArgumentNullException);

    std::string hidden;
    ViewPool<View>(prefab, 2, &ViewPool<View>::ShowView, [&](View& view) { hidden += "x"; });
    // Three calls for a pool of two, as the template is hidden too.
    EXPECT_EQ(hidden, "xxx");
}

TEST_F(PaginationLayoutTest, RowsAndCellsSoundWithAndWithoutAHandler) {
    const Ref<ScrollViewRow> row = MakePart<ScrollViewRow>("Row");
    Tap(row);
    std::string heard;
    row->ClickHandler = [&](const PointerEvent& event) { heard += event.position.x > 0 ? "row " : ""; };
    Tap(row);
    // Both taps sound, though only the second had a handler.
    EXPECT_EQ(ears.Take(), "Tab; Tab; ");

    const Ref<Image> image = Object::MakeWith<Image>("cell", canvas);
    const Ref<SlideCellView> cell = image->GetObject().Add<SlideCellView>();
    cell->Model = std::string("old");
    cell->ClickHandler = [&](const PointerEvent&, const std::any& model) {
        heard += std::any_cast<std::string>(model);
    };
    // The handler must get the model that the cell has when it is tapped, not the one from before.
    cell->Model = std::string("new");
    Tap(cell);
    EXPECT_EQ(ears.Take(), "Click; ");
    EXPECT_EQ(heard, "row new");
}

}  // namespace
}  // namespace game
