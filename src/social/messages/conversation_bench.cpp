#include <benchmark/benchmark.h>

#include "engine/assets/assets.h"
#include "engine/base/worked_time.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "social/messages/conversation.h"

namespace game {
namespace {

class Archive : public Component, public IPagedDataSource<MessageRef> {
public:
    std::vector<MessageRef> Messages;

    void LoadCount(Action<int>, Failed) override {}
    void LoadData(int page, int size, Action<const std::vector<MessageRef>&> success, Failed) override {
        const size_t begin = std::min(size_t(page) * size, Messages.size());
        const size_t end = std::min(begin + size, Messages.size());
        success({Messages.begin() + begin, Messages.begin() + end});
    }
};

// A player reads back through a chat, about a message in each frame; its pages load on the way. "worst" is
// the longest frame in milliseconds. Nothing is drawn.
void ScrollConversation(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
    const Ref<Object> chat = Assets::Load<Object>("UI/Social/Conversation")->Clone(canvas);
    RectPlacement::Of(*chat).SetSizeDelta({960, 900});
    chat->SetActive(true);
    const Ref<Archive> archive = Object::MakeWith<Archive>("Archive");
    const auto sender = std::make_shared<OrvexFriend>("1", "1", "Bob", "");
    for (int i = 0; i < state.range(0); ++i) {
        std::string text = "Message " + std::to_string(i);
        for (int word = 0; word < i * 7 % 40; ++word) text += " and so on";
        archive->Messages.push_back(std::make_shared<OrvexUserMessage>(
            OrvexUserMessage{sender, text, 1'600'000'000'000 - int64_t(i) * 600'000}));
    }
    const Ref<ChatMessagesScrollView> list = chat->FindInChildren<ChatMessagesScrollView>();
    list->Init(Ref<IPagedDataSource<MessageRef>>(archive), 20);
    list->Reload();
    for (int i = 0; i < 10; ++i) Loop::Step(1.0f / 60);

    const Ref<ScrollArea> area = list->Find<ScrollArea>();
    Object& content = area->Content()->GetObject();
    double worst = 0;
    int oldest = 0;
    for (auto _ : state) {
        const double start = WorkedMilliseconds();
        if (list->FullyLoaded() && area->HeightAbove() < 200) area->SetVerticalPosition(0);
        content.SetLocalPosition(content.LocalPosition() - Vector3{0, 130, 0});
        Loop::Step(1.0f / 60);
        worst = std::max(worst, WorkedMilliseconds() - start);
        for (const auto* row : list->GetViews()) oldest = std::max(oldest, row->Index);
    }
    state.counters["worst"] = worst;
    state.counters["oldest"] = oldest;
}
BENCHMARK(ScrollConversation)->Arg(1000)->Iterations(3000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
