/*
 * Wraps the matchmaker's Find and Create in the same steps, which Run holds. Run first settles the
 * region, from the stored choice or by the dialog, then shows the search view, connects its cancel
 * button and passes progress on to it. A failure hides the view, is reported and goes on to the
 * caller; a success leaves the view open.
 */
#include "net/search/matchmaking_helper.h"

#include "core/log/analytics_events.h"
#include "core/routine_await_bridge.h"

namespace game {

REGISTER_CLASS(MatchmakingHelper);

Task<GameSearchResult> MatchmakingHelper::Find(FindGameFilter filter,
                                               std::optional<CancellationSource> cancellation) {
    // Capturing by reference works because this coroutine's frame, with the filter in it, stays
    // alive while it awaits Run.
    const Start start = [&](const std::string& region, PhotonMatchmaker::SearchProgressHandler handler,
                            CancellationToken token) {
        return PhotonMatchmaker::Find(region, filter, std::move(handler), std::move(token));
    };
    // Without a source from the caller a new one is made, which the cancel button then shares.
    const GameSearchResult result = co_await Run(start, cancellation.value_or(CancellationSource()));
    co_return result;
}

Task<GameSearchResult> MatchmakingHelper::Create(CreateGameOptions options,
                                                 std::optional<CancellationSource> cancellation) {
    const Start start = [&](const std::string& region, PhotonMatchmaker::SearchProgressHandler handler,
                            CancellationToken token) {
        return PhotonMatchmaker::Create(region, options, std::move(handler), std::move(token));
    };
    const GameSearchResult result = co_await Run(start, cancellation.value_or(CancellationSource()));
    co_return result;
}

Task<GameSearchResult> MatchmakingHelper::Run(const Start& start, CancellationSource cancellation) {
    // This stands before the try block: a player who closes the dialog causes no error report, and
    // the view was not shown yet.
    const ServerRegistry::Server server = co_await GetRegion();
    // The screen may go while the search runs on.
    const Ref<SearchGameHud> hud = _searchGameHud;
    hud->CancelHandler = [cancellation]() mutable { cancellation.Cancel(); };
    hud->Show();
    const auto showProgress = [hud](const PhotonServer& location, int32_t online, int32_t ping,
                                    const std::string&) {
        if (!hud) return;
        // Players look for company: the count is shown twice as high.
        hud->SetOnline(online * 2);
        hud->SetPing(ping);
        hud->SetRegion(ServerRegistry::GetRegionDisplayName(location));
    };
    std::exception_ptr failure;
    try {
        const GameSearchResult result = co_await start(server->Location, showProgress, cancellation.Token());
        co_return result;
    } catch (...) {
        // The exception is kept so that the view can be put away and the error reported before the
        // caller sees it. A cancelled search takes this path too.
        failure = std::current_exception();
    }
    if (hud) {
        hud->CancelHandler = nullptr;
        hud->Hide();
    }
    AnalyticsEvents::ReportError(failure);
    std::rethrow_exception(failure);
}

Task<ServerRegistry::Server> MatchmakingHelper::GetRegion() {
    if (ServerRegistry::Server selected = ServerRegistry::GetSelectedServer()) co_return selected;
    co_await _regionSelectDialog->ShowAndWait();
    if (!_regionSelectDialog->Server()) throw CanceledException();
    co_return _regionSelectDialog->Server();
}

void MatchmakingHelper::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_regionSelectDialog));
    visit(FIELD(_searchGameHud));
}

}  // namespace game
