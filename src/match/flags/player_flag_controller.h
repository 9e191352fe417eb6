#pragma once

#include "player/controller.h"
#include "player/hits/player_hit_listener.h"
#include "player/occlusion/occlusion_handler.h"

namespace game {

class PlayerController;

// A player's part in capture the flag: shows the flag on the back of its carrier, and lets go of it when they
// die or leave. Who carries what is known by the FlagManager alone.
class PlayerFlagController : public Player::Controller, public IPlayerHitListener, public IOcclusionHandler {
public:
    // The player's team. Exception "Team is not set" without one.
    Team GetTeam() const { return Controller::GetTeam(); }
    // The team whose flag they may carry.
    Team GetCaptureFlagTeam() const { return TeamUtils::GetOpposite(GetTeam()); }

    void OnObjectInstantiated(const RoomMessageInfo& info) override;
    void OnPreInitialize() override;
    void OnUpdate() override;
    void OnBipedMapSet(const Ref<BipedMap>& map) override;
    void OnViewModeSet(ViewMode mode) override;
    void OnReturnToPool() override;

    void OnPlayerHit(const HitEventArgs& hit) override;
    void OnGivePlayerHit() override {}
    void OnOcclusionBecameVisible() override { UpdateFlagVisibility(); }
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override { UpdateFlagVisibility(); }

private:
    void SyncCarriedFlag();
    void AttachFlag();
    void ReleaseFlag();
    void PlaceFlag();
    void UpdateFlagVisibility();
    void ThrowFlag();

    Ref<PlayerController> playerController;
    // The flag on their back; missing while they carry none.
    Ref<Object> carriedFlag;
};

}  // namespace game
