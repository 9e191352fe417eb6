#include "hud/untouchable_view.h"

#include "engine/widgets/image.h"
#include "matchdata/player_properties.h"
#include "player/player_controller.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(UntouchableView);

void UntouchableView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_progressImage));
}

void UntouchableView::SetPlayerController(const Ref<PlayerController>& player) {
    isUntouchable = player && PlayerProperties::IsUntouchable(player->Player(), RoomClient::Current().Time());
    GetObject().SetActive(isUntouchable);
}

void UntouchableView::UpdateView(PlayerController& controller) {
    if (!isUntouchable) return;
    const RoomPlayer& player = controller.Player();
    const double now = RoomClient::Current().Time();
    isUntouchable = PlayerProperties::IsUntouchable(player, now);
    const double passed = now - PlayerProperties::GetSpawnTime(player);
    const double left = 1 - passed / PlayerProperties::GetUntouchableDuration(player);
    // What is no number gives 0 as well.
    _progressImage->SetFillAmount(left > 0 ? float(left) : 0);
    if (!isUntouchable) GetObject().SetActive(false);
}

}  // namespace game
