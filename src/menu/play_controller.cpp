#include "menu/play_controller.h"

#include "backend/services/player/orvex_player_service.h"
#include "menu/coming_screens.h"

namespace game {

REGISTER_CLASS(PlayController);

void PlayController::OnInit() {
    _playButton->Clicked.Add([] { GameModeSelectController::Instance()->Open(); });
}

void PlayController::OnOpen() {
    // Each session has a new player object.
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    if (!player) return;
    _avatarImage->SetPlayer(player);
    _nameText->SetText(player->Name);
    _uidText->SetText("ID " + player->Uid);
}

void PlayController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_playButton));
    visit(FIELD(_avatarImage));
    visit(FIELD(_nameText));
    visit(FIELD(_uidText));
}

}  // namespace game
