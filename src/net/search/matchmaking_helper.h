#pragma once

#include <optional>

#include "net/photon_matchmaker.h"
#include "net/regions/region_select_dialog.h"
#include "net/search/search_game_hud.h"

namespace game {

// Searches for a match from a screen: asks for the region if the player has none, and shows how the search
// goes. After a success the search view stays until the match covers it. Fails like PhotonMatchmaker, and
// with CanceledException when the player chooses no region.
class MatchmakingHelper : public Component {
public:
    // Searches for a match. Without a cancellation of the caller's, only the cancel button ends it.
    Task<GameSearchResult> Find(FindGameFilter filter, std::optional<CancellationSource> cancellation = {});
    Task<GameSearchResult> Create(CreateGameOptions options,
                                  std::optional<CancellationSource> cancellation = {});
    Task<ServerRegistry::Server> GetRegion();

    void OnCreate() override { _regionSelectDialog->SaveSelection = true; }
    void VisitFields(FieldVisitor& visit) override;

private:
    using Start = std::function<Task<GameSearchResult>(
        const std::string& region, PhotonMatchmaker::SearchProgressHandler handler, CancellationToken token)>;
    Task<GameSearchResult> Run(const Start& start, CancellationSource cancellation);

    Ref<RegionSelectDialog> _regionSelectDialog;
    Ref<SearchGameHud> _searchGameHud;
};

}  // namespace game
