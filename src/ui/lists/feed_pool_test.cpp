/*
 * Checks the pools and lists that reuse their lines, and what happens to an event when one of its
 * listeners throws. Named gives a line a name, Shown joins the names of the lines that are
 * switched on, and StepTo runs the loop in steps of 0.05 seconds up to the wanted time.
 */
#include "ui/event_invoker.h"
#include "ui/lists/pooled_item_list.h"
#include "ui/lists/recycling_view_pool.h"
#include "ui/lists/timed_view_pool.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class FeedPoolTest : public UiTest {
protected:
    // The lines that are seen, from above, by the text of their names.
    std::string Shown() const {
        std::string shown;
        for (const Ref<Object>& child : feed->Children()) {
            if (child->IsActiveSelf()) shown += child->Name() + " ";
        }
        return shown;
    }
    static Ref<View> Named(const Ref<View>& line, const char* name) {
        line->GetObject().SetName(name);
        return line;
    }
    // To this time of the game.
    static void StepTo(float time) {
        while (Time::Now() < time - 0.001f) Loop::Step(0.05f);
    }

    Ref<Object> feed = Object::Make("feed", canvas);
    // The template is a child of the feed too, so Shown leaves it out only while it is hidden.
    Ref<View> line = Object::MakeWith<View>("line", feed);
    int hidden = 0;
};

TEST_F(FeedPoolTest, TimedLinesGoWhenTheirTimeIsOver) {
    const Ref<View> owner = Object::MakeWith<View>("owner");
    EXPECT_THROW(TimedViewPool<View>(3, nullptr, 1, owner), ArgumentNullException);
    EXPECT_THROW(TimedViewPool<View>(3, line, 1, nullptr), ArgumentNullException);
    TimedViewPool<View> pool(3, line, 1, owner);
    pool.AllHidden.Add([this] { ++hidden; });
    EXPECT_EQ(Shown(), "");
    const float start = Time::Now();
    Named(pool.Get(), "a");
    StepTo(start + 0.5f);
    Named(pool.Get(), "b");
    Named(pool.Get(), "c");
    EXPECT_EQ(Shown(), "a b c ");
    // All three lines are in use, so d takes over the one of a and moves below the others.
    Named(pool.Get(), "d");
    EXPECT_EQ(Shown(), "b c d ");
    // b, c and d were handed out at 0.5 and last 1 second: still there at 1.4, gone at 1.6, with
    // one report for all three.
    StepTo(start + 1.4f);
    EXPECT_EQ(Shown(), "b c d ");
    StepTo(start + 1.6f);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(hidden, 1);

    // Also while something hides them all.
    pool.Get();
    feed->SetActive(false);
    pool.Get();
    StepTo(start + 3);
    feed->SetActive(true);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(hidden, 2);
}

TEST_F(FeedPoolTest, RecycledLinesGoOneAfterTheOther) {
    auto pool = std::make_unique<RecyclingViewPool<View>>(line, 3, 1.0f);
    pool->AllHidden = [this] { ++hidden; };
    const float start = Time::Now();
    Named(pool->Get(), "a")->Show();
    StepTo(start + 0.1f);
    Named(pool->Get(), "b")->Show();
    StepTo(start + 0.9f);
    EXPECT_EQ(Shown(), "a b ");
    StepTo(start + 1.2f);
    EXPECT_EQ(Shown(), "b ");
    // b came at 0.1 but is still seen at 1.9: its second starts only when a goes at about 1.0, so
    // it ends at about 2.0.
    StepTo(start + 1.9f);
    EXPECT_EQ(Shown(), "b ");
    StepTo(start + 2.2f);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(hidden, 1);

    // Four names for three lines: f takes over the line of c.
    for (const char* name : {"c", "d", "e", "f"}) Named(pool->Get(), name)->Show();
    EXPECT_EQ(Shown(), "d e f ");
    pool->HideAll();
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(hidden, 2);
    // Lines that outlive their pool stay.
    pool->Get()->Show();
    pool->Get()->Show();
    pool = nullptr;
    StepTo(start + 5);
    EXPECT_EQ(hidden, 2);
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(FeedPoolTest, ItemsAreMadeOnceAndKept) {
    PooledItemList<View> list(line, feed);
    list.SetCount(0, true);
    EXPECT_EQ(Shown(), "");
    // Copies made later must not take over this scale; item 0 is the template itself.
    line->GetObject().SetLocalScale({2, 2, 2});
    list.SetCount(3, true);
    ASSERT_EQ(list.Items().size(), 3);
    EXPECT_EQ(list.Items()[0], line);
    EXPECT_EQ(list.Items()[2]->GetObject().LocalScale(), Vector3::One);
    const Ref<View> second = Named(list.Items()[1], "second");
    Named(list.Items()[2], "third");
    list.SetCount(1, true);
    EXPECT_EQ(Shown(), "line ");
    // With false the second item stays hidden, though it is counted again and is the same object
    // as before.
    list.SetCount(2, false);
    EXPECT_EQ(list.Items()[1], second);
    EXPECT_FALSE(second->IsVisible());
    list.SetCount(3, true);
    EXPECT_EQ(feed->ChildCount(), 3);
}

TEST_F(FeedPoolTest, AFailingListenerKeepsNobodyFromHearing) {
    std::string heard;
    Event<const Ref<RefTarget>&, const std::string&> event;
    Action<const Ref<RefTarget>&, const std::string&> once;
    once = [&](const Ref<RefTarget>&, const std::string& what) {
        heard += "1" + what;
        // Taken out while the event is being raised, so this listener hears a but not b.
        event.Remove(once);
    };
    event.Add(once);
    event.Add([](const Ref<RefTarget>&, const std::string&) { throw Exception("no"); });
    event.Add([&](const Ref<RefTarget>& sender, const std::string& what) {
        heard += "3" + what;
        EXPECT_EQ(sender, line);
    });
    EventInvoker::Invoke<std::string>(event, line, "a ");
    EventInvoker::Invoke<std::string>(event, line, "b ");
    EXPECT_EQ(heard, "1a 3a 3b ");
    // One error for each of the two calls; the listener after the failing one heard both.
    EXPECT_EQ(log.Count("error [EventInvoker]"), 2);
}

}  // namespace
}  // namespace game
