#pragma once

#include <map>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/event.h"
#include "engine/maths/curve.h"
#include "player/controller.h"
#include "player/hits/player_hit_listener.h"
#include "room/room_calls.h"

namespace game {

class BipedMap;
class CapsuleCollider;
class PlayerController;
class PlayerHitbox;
class PlayerHitboxConfig;
class PlayerOcclusionController;

// Through this a player is hit. Attackers give their hits to the victim's controller, which tells everybody;
// each client applies a hit when the call comes back from the room, the attacker's own included.
class PlayerHitController : public Player::Controller, public RoomCallTarget {
public:
    // The key O slows players down as a hit does, to try that out. Only samples switch it on.
    static inline ClientLocal<bool> IsTestKeyOn;

    PlayerHitController();
    ~PlayerHitController() override;

    // A hit by another player's gun or knife. ArgumentNullException without a shooter.
    void StrictHit(const HitsMessage& message, const Ref<PlayerHitController>& shooter);
    // A hit by an explosion, reported by the victim's own client. Without a shooter it is the local player's.
    void Hit(const HitsMessage& message, const Ref<PlayerHitController>& shooter);
    // The same for a shooter whose player object may be gone.
    void Hit(const HitsMessage& message, const RoomPlayer& shooter, int32_t shooterViewId,
             int32_t shooterPacketId);

    // On every client, when a hit on this player counted.
    Event<const HitsMessage&> OnHit;
    // On the attacker's client and controller, when a hit is sent.
    Event<const Ref<PlayerController>&> OnHitCharacter;

    // Puts the colliders of the bones in the place of the coarse trigger, for casts that have met the
    // trigger. Each EnableBoneHit is followed by a DisableBoneHit before anybody else looks.
    void EnableBoneHit();
    void DisableBoneHit();
    // One capsule around the whole body.
    const Ref<CapsuleCollider>& Trigger() const { return trigger; }

    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    const Ref<PlayerHitboxConfig>& Config() const { return _config; }
    // Who hit this player last, whether or not it counted; nobody since the last spawn at first.
    const RoomPlayer& LastShooter() const { return lastShooter; }
    // The player's clock in seconds; 0 on players whose inputs this client doesn't run.
    float LocalTime() const { return localTime; }
    void SetLocalTime(float value) { localTime = value; }

    void OnPreInitialize() override;
    void OnInitialize(game::Team team) override;
    void PrepareCharacterBipedMap(const Ref<game::BipedMap>& character) override;
    void OnFrame() override;
    // The local player's, for somebody who has just come in.
    void TellHealth();
    // Whether this client has come after the player did.
    void SetKnownByReplay(bool value) { isKnownByReplay = value; }
    const RoomCalls& Calls() const override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void HealthViaServer(int32_t health, int32_t armor, int32_t hits);
    void HitViaServer(const RoomBytes& data, const RoomPlayer& shooter, int32_t shooterViewId,
                      int32_t shooterPacketId, const RoomMessageInfo& info);
    // Only a shooter reports their own shots, and only a victim's client what an explosion did to them.
    bool MayReport(const HitsMessage& message, const RoomPlayer& shooter, const RoomMessageInfo& info) const;
    void NotifyShooter(PlayerHitController& shooter);
    void OnHitApplied(const HitEventArgs& hit);
    void ShowImpacts(const HitEventArgs& hit);
    // A falling body takes the player's place.
    void CreateRagdoll(const HitEventArgs& hit);
    // The first hit slows a little, more within a short time slow more; a shell slows by its pellets.
    void ApplyHitSlowdown(const HitEventArgs& hit);
    void CreateTrigger();

    Ref<PlayerHitboxConfig> _config;
    // By the share of the slow-down that has passed.
    Curve HitAffectCurve;
    // Whose hits the key O gives to all players.
    WeaponId _testWeapon{};

    Ref<game::PlayerController> playerController;
    Ref<PlayerOcclusionController> occlusionController;
    std::map<BoneId, Ref<PlayerHitbox>> hitboxes;
    std::vector<Ref<IPlayerHitListener>> hitListeners;
    Ref<CapsuleCollider> trigger;
    RoomPlayer lastShooter;
    // In this life, whether they counted or not: the same number for everybody at the same place in the order.
    int32_t hitsHeard = 0;
    bool isKnownByReplay = false;
    float localTime = 0;
    // EnableBoneHit has shown a hidden player, whom DisableBoneHit hides again.
    bool forcedVisible = false;
    float lastHitTime = 0;
    // Seconds after the last hit within which the next one counts as a repeat.
    float hitAffectWindow = 0;
    int hitCount = 0;
};

}  // namespace game
