#include "player/controller.h"

namespace game::Player {

void Controller::OnInitialize(Team value) {
    team = value;
    isInitialized = true;
}

void Controller::OnPostInitialize() {
    isPostInitialized = true;
}

void Controller::OnReturnToPool() {
    viewMode = ViewMode::None;
    team = Team::None;
    bipedMap = nullptr;
    isPostInitialized = false;
    player = nullptr;
    playerId = -1;
    viewId = -1;
    isMine = false;
    isInitialized = false;
}

void Controller::OnBipedMapSet(const Ref<BipedMap>& map) {
    bipedMap = map;
}

void Controller::OnViewModeSet(ViewMode mode) {
    if (mode == ViewMode::None) throw Exception("Invalid ViewMode.None");
    viewMode = mode;
}

const RoomPlayer& Controller::Player() const {
    if (!player) throw Exception("Player is not set, maybe player already destroyed?");
    return player;
}

int Controller::PlayerId() const {
    if (playerId <= 0) throw Exception("PlayerId is not set, maybe player already destroyed?");
    return playerId;
}

void Controller::OnObjectInstantiated(const RoomMessageInfo& info) {
    player = info.view->Owner();
    playerId = info.view->OwnerNumber();
    viewId = info.view->Id();
    isMine = info.view->IsMine();
}

ViewMode Controller::GetViewMode() const {
    if (viewMode == ViewMode::None) throw Exception("ViewMode is not set");
    return viewMode;
}

Team Controller::GetTeam() const {
    if (team == Team::None) throw Exception("Team is not set");
    return team;
}

const Ref<BipedMap>& Controller::GetBipedMap() const {
    if (!bipedMap) throw Exception("BipedMap is not set");
    return bipedMap;
}

}  // namespace game::Player
