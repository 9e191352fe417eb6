#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/player_services.h"
#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/worked_time.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/scroll_area.h"
#include "inventory/inventory_manager.h"
#include "localbackend/local_back_end.h"
#include "market/marketplace_tab_controller.h"
#include "market/trade/trade_controller.h"
#include "market/trade/trade_sales_scroll_view.h"

namespace game {
namespace {

constexpr int offerCount = 10000;
constexpr int rifle = 44003;

// A back end with so many offers for one rifle besides the usual ones, and a client that looks at them
// without a picture.
struct CrowdedMarket {
    CrowdedMarket() {
        const std::filesystem::path root =
            std::filesystem::temp_directory_path() / ("market" + std::to_string(getpid()));
        const std::filesystem::path folder = root / "BackEnd";
        std::filesystem::create_directories(root);
        std::filesystem::copy("assets/BackEnd", folder, std::filesystem::copy_options::recursive);
        // Where players' pictures are.
        std::filesystem::create_directory_symlink(std::filesystem::absolute("assets/Inventory"),
                                                  root / "Inventory");
        std::string people = *Files::Read("assets/BackEnd/people.jsonc");
        const std::string start = "\"offers\": [";
        std::vector<int> items;
        std::string offers;
        for (int i = 0; i < offerCount; ++i) {
            offers += "{\"item\": " + std::to_string(rifle) + ", \"seller\": " + std::to_string(i % 10) +
                      ", \"price\": " + std::to_string(2000 + i % 997) + "},";
        }
        people.insert(people.find(start) + start.size(), offers);
        std::ofstream(folder / "people.jsonc", std::ios::binary) << people;

        BackEndSettings settings;
        settings.port = 0;
        settings.testToken = "secret";
        settings.content = folder;
        settings.isPopulated = true;
        backEnd = std::make_unique<BackgroundBackEnd>(settings);
        std::filesystem::remove_all(root);

        OrvexPlayerApi::Init("shooter", "1.0", Platform::Android, AddPlayerServices);
        OrvexPlayerApi::Instance().Dns = "127.0.0.1";
        OrvexPlayerApi::Instance().Port = backEnd->Port();
        OrvexPlayerApi::Instance().SignInAsync(std::make_shared<TokenCredential>("secret")).Result();
        InventoryManager::Init();
        const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
        market = Assets::Load<Object>("UI/Market/MarketplaceTabController")
                     ->Clone(canvas)
                     ->Find<MarketplaceTabController>();
        market->Init();
    }
    // Frames until it holds. Their main thread takes no longer than longestFrame.
    template <class F>
    void StepUntil(F holds) {
        while (!holds()) {
            const double start = WorkedMilliseconds();
            Loop::Step(1.0f / 60);
            longestFrame = std::max(longestFrame, WorkedMilliseconds() - start);
        }
    }

    Client client;
    Client::Scope scope{client};
    std::unique_ptr<BackgroundBackEnd> backEnd;
    Ref<MarketplaceTabController> market;
    double longestFrame = 0;
};

// From the tap on the tab until all trades are there.
void OpenTrades(benchmark::State& state) {
    CrowdedMarket crowd;
    const Ref<Object> list = crowd.market->GetObject().FindDeep("Trades")->FindDeep("List");
    for (auto _ : state) {
        crowd.market->Open();
        crowd.StepUntil([&] { return list->FindInChildren<TradeItemView>(); });
        state.PauseTiming();
        crowd.market->Close();
        state.ResumeTiming();
    }
    state.counters["longestFrame_ms"] = crowd.longestFrame;
}
BENCHMARK(OpenTrades)->Unit(benchmark::kMillisecond)->UseRealTime();

// Through all offers of one trade, a row in each frame.
void ScrollOffers(benchmark::State& state) {
    CrowdedMarket crowd;
    const auto trade = std::make_shared<OrvexMarketplaceTrade>();
    trade->ItemDefinitionId = rifle;
    trade->Definition = InventoryManager::Instance()->GetInventoryItemDefinition(rifle);
    TradeController::Instance()->Open(trade);
    const Ref<TradeSalesScrollView> list =
        TradeController::Instance()->GetObject().FindInChildren<TradeSalesScrollView>();
    crowd.StepUntil([&] { return !list->Content().empty(); });
    crowd.longestFrame = 0;
    const Ref<ScrollArea> area = list->Find<ScrollArea>();
    Object& content = area->Content()->GetObject();
    for (auto _ : state) {
        crowd.StepUntil([&] {
            content.SetLocalPosition(content.LocalPosition() +
                                     Vector3{0, std::min(area->HeightBelow(), 130.0f), 0});
            return list->FullyLoaded() && area->HeightBelow() < 1;
        });
    }
    state.counters["longestFrame_ms"] = crowd.longestFrame;
    state.counters["offers"] = double(list->Content().size());
}
BENCHMARK(ScrollOffers)->Unit(benchmark::kMillisecond)->Iterations(1)->UseRealTime();

}  // namespace
}  // namespace game
