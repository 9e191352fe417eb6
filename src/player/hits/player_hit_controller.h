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

// Takes the hits on a player. Attackers give their hits to the victim's controller, which tells everybody;
// each client applies a hit when the call comes back from the room, the attacker's own included.
//
// Whom a shot hits is decided on the shooter's client, by what they see (client-side hit registration):
// nobody has to aim ahead of a late picture, and there is no lag compensation elsewhere.
class PlayerHitController : public Player::Controller, public RoomCallTarget {
public:
    // The key O slows players down as a hit does, to try that out. Only samples switch it on.
    static inline ClientLocal<bool> IsTestKeyOn;

    PlayerHitController();
    ~PlayerHitController() override;

    // Reports a hit by another player's gun or knife. ArgumentNullException without a shooter.
    void StrictHit(const HitsMessage& message, const Ref<PlayerHitController>& shooter);
    // Reports a hit by an explosion, from the victim's own client. Without a shooter it is the local
    // player's.
    void Hit(const HitsMessage& message, const Ref<PlayerHitController>& shooter);
    // Reports such a hit for a shooter whose player object may be gone.
    void Hit(const HitsMessage& message, const RoomPlayer& shooter, int32_t shooterViewId,
             int32_t shooterPacketId);

    // Raised on every client, when a hit on this player counted.
    Event<const HitsMessage&> OnHit;
    // Raised on the attacker's client and controller, when a hit is sent.
    Event<const Ref<PlayerController>&> OnHitCharacter;

    // Puts the colliders of the bones in the place of the coarse trigger, for casts that have met the
    // trigger. Each EnableBoneHit is followed by a DisableBoneHit before anybody else looks.
    void EnableBoneHit();
    void DisableBoneHit();
    // The coarse trigger: one capsule around the whole body.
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
    // Tells somebody who has just come in the local player's health.
    void TellHealth();
    // This client has come after the player did, and hasn't seen what happened to them. For some seconds others
    // may tell it; later on that would be healing.
    void SetKnownByReplay();
    bool IsInDoubt(const RoomMessageInfo& info) const { return info.Time() < doubtEnd; }
    const RoomCalls& Calls() const override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void HealthViaServer(int32_t health, int32_t armor, int32_t hits, const RoomMessageInfo& info);
    void HitViaServer(const RoomBytes& data, const RoomPlayer& shooter, int32_t shooterViewId,
                      int32_t shooterPacketId, const RoomMessageInfo& info);
    // Only a shooter reports their own shots, and only a victim's client what an explosion did to them.
    bool MayReport(const HitsMessage& message, const RoomPlayer& shooter, const RoomMessageInfo& info) const;
    void NotifyShooter(PlayerHitController& shooter);
    void OnHitApplied(const HitEventArgs& hit);
    void ShowImpacts(const HitEventArgs& hit);
    // Slows the player down for a hit (tagging): the first a little, more within a short time more; a shell
    // slows by its pellets.
    void ApplyHitSlowdown(const HitEventArgs& hit);
    void CreateTrigger();

    Ref<PlayerHitboxConfig> _config;
    // How much of the slow-down is left, by the share of it that has passed.
    Curve HitAffectCurve;
    // The weapon whose hits the key O gives to all players.
    WeaponId _testWeapon{};

    Ref<game::PlayerController> playerController;
    Ref<PlayerOcclusionController> occlusionController;
    std::map<BoneId, Ref<PlayerHitbox>> hitboxes;
    std::vector<Ref<IPlayerHitListener>> hitListeners;
    Ref<CapsuleCollider> trigger;
    RoomPlayer lastShooter;
    // How many hits were heard in this life, whether they counted or not: the same number for everybody at
    // the same place in the order.
    int32_t hitsHeard = 0;
    // In seconds of RoomClient::Time.
    double doubtEnd = 0;
    float localTime = 0;
    // EnableBoneHit has shown a hidden player, whom DisableBoneHit hides again.
    bool forcedVisible = false;
    float lastHitTime = 0;
    // How many seconds after the last hit the next one counts as a repeat.
    float hitAffectWindow = 0;
    int hitCount = 0;
};

}  // namespace game
