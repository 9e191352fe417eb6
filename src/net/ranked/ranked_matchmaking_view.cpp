#include "net/ranked/ranked_matchmaking_view.h"

#include "net/ranked/ranked_matchmaking_manager.h"

namespace game {

REGISTER_CLASS(RankedMatchmakingView);

void RankedMatchmakingView::OnStart() {
    RankedMatchmakingManager::Init();
    _searchButton->Clicked.Add([] { RankedMatchmakingManager::Instance()->CreateGame(); });
}

void RankedMatchmakingView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_searchButton));
    visit(FIELD(_confirmButton));
    visit(FIELD(_confirmIndicators));
}

}  // namespace game
