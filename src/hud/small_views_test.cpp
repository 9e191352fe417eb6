#include <gtest/gtest.h>

#include "engine/assets/generated_template.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/text.h"
#include "hud/connection_issue_view.h"
#include "hud/rollback_analytics_view.h"

namespace game {
namespace {

TEST(ConnectionIssueView, CountsWholeSeconds) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
    const Ref<ConnectionIssueView> view = GeneratedTemplate::Make<ConnectionIssueView>(canvas);
    const Ref<Text> text = view->GetObject().FindInChildren<Text>(true);
    view->Show("Reconnecting", 0.5f);
    EXPECT_EQ(text->GetText(), "Reconnecting");
    const struct {
        float seconds;
        const char* shown;
    } steps[] = {{5.7f, "Reconnecting 05"}, {4.9f, "Reconnecting 04"}, {12, "Reconnecting 12"}};
    for (const auto& [seconds, shown] : steps) {
        view->SetTimer(seconds);
        EXPECT_EQ(text->GetText(), shown);
    }
    // As many seconds as before.
    view->Show("Waiting", 12);
    EXPECT_EQ(text->GetText(), "Waiting 12");
}

TEST(RollbackAnalyticsView, NamesTheReason) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
    const Ref<RollbackAnalyticsView> view = GeneratedTemplate::Make<RollbackAnalyticsView>(canvas);
    const Ref<Text> text = view->GetObject().FindInChildren<Text>(true);
    const auto textFor = [&](std::shared_ptr<const RollbackAnalytics::Entry> record) {
        *RollbackAnalytics::Last = std::move(record);
        Loop::Step(0.016f);
        return text->GetText();
    };
    using Entry = RollbackAnalytics::Entry;
    EXPECT_EQ(textFor(std::make_shared<Entry>(Entry{1, 250})), "[PacketLoss]=250;\n");
    EXPECT_EQ(textFor(std::make_shared<Entry>(Entry{7, -3})), "[7]=-3;\n");
    EXPECT_EQ(textFor(nullptr), "");
}

}  // namespace
}  // namespace game
