#pragma once

#include "core/rooms/scene_photon_behavior.h"
#include "player/bomb/bomb_listener.h"
#include "player/bomb/planted_bomb_controller.h"
#include "room/room_calls.h"

namespace game {

class BombController;
class BombExtendedParameters;
class BombParameters;
class BombSite;
class PlayerHitController;
class WeaponDropController;
class WeaponDropManager;
class WeaponryController;
struct WeaponDropMessage;
struct WeaponTakeMessage;

// The bomb of a round: who carries it, where it was planted, who defuses it, and how it ends. Each change is
// a call to everybody through the room, kept for those who join later: all clients apply the same calls in
// the same order, and so agree.
//
// Players are told by the numbers of their objects. One for the room, made anew with each round.
class BombManager : public ScenePhotonBehavior<BombManager>, public RoomCallTarget {
public:
    // --- for the match and its players ---

    // The local player's, while they live. ArgumentNullException without them.
    void BindPlayer(const Ref<WeaponryController>& weaponry, const Ref<PlayerHitController>& hitController);
    // Nothing if it is another one by now.
    void UnbindPlayer(const Ref<WeaponryController>& weaponry);
    void SetBombListener(const Ref<IBombListener>& value) { listener = value; }
    // Of the level.
    const std::vector<Ref<BombSite>>& BombSites() const { return bombSites; }

    // --- its carrier ---

    // Somebody was the first one this round.
    bool IsBomberInitialized() const { return bomberId != NotChosen; }
    bool IsBomberMe() const { return IsMe(bomberId); }
    // By a player's object, and by the player.
    bool IsBomber(int viewId) const { return viewId > 0 && viewId == bomberId; }
    bool IsBomberPlayer(const RoomPlayer& player) const { return ToOwnerId(bomberId) == player.Number(); }
    // Asks for it. The first one whom the room hears gets it. Exceptions "Player not binded" and "Bomber
    // already initialized".
    void SetInitBomberIsMe();

    // --- planting ---

    bool IsInBombSite(const Object& object) const;
    // The same for a bomb that its carrier wants to plant now; the listener hears of it.
    bool CanPlantBomb(const BombController& bomb) const;
    void PlantBomb(Vector3 position, float yaw);

    bool IsBombPlanted() const { return plantedBomb && plantedBomb->IsPlanted(); }
    // Exception "Bomb is not planted" for these two.
    Ref<Object> GetBombTransform() const;
    Vector3 GetBombPosition() const { return GetBombTransform()->Position(); }
    // In which it lies; an exception when it is in none.
    const Ref<BombSite>& GetPlantedBombSite() const;
    // Of the call; seconds of RoomClient::Time.
    double PlantServerTime() const { return plantedBomb->PlantServerTime(); }
    // Below 0 when it is overdue.
    double TimeLeftBeforeDetonation() const;
    // Nobody before, and when they have left.
    const RoomPlayer& FinalBomber() const { return finalBomber; }

    // --- defusing ---

    bool IsSapperMe() const { return IsMe(sapperId); }
    // The local player is near enough, and there is something to defuse. Exception "Weaponry is null" without
    // a player.
    bool CanDefuse(float distance) const;
    // Requests; the first one is dropped unless the player can and nobody alive is at it.
    void StartDefuse(float distance, float duration);
    void BreakDefuse();
    // One of them has not come back yet.
    bool IsDefuseLock() const { return isDefuseLock; }
    // Of the present sapper: engine time, and the room's.
    float DefuseStartTime() const { return defuseStartTime; }
    double DefuseStartServerTime() const { return defuseStartServerTime; }

    // --- its end ---

    bool IsDone() const { return isDone; }
    bool IsDefused() const { return isDefused; }
    bool IsDetonated() const { return isDone && !isDefused; }
    // Seconds of RoomClient::Time. Exceptions "Bomb is not detonated" and "Bomb is not defused".
    double DetonatedTime() const;
    double DefuseTime() const;
    const RoomPlayer& FinalSapper() const { return finalSapper; }

    // --- hooks ---

    const RoomCalls& Calls() const override;
    void OnFrame() override;
    void OnReturnToPool() override;
    void OnRemoved() override;
    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnPlayerActivityChanged(const RoomPlayer& player) override;
    void OnMasterSwitched(const RoomPlayer& master) override;

protected:
    void OnInstantiate(const RoomList& data) override;

private:
    // In place of a player's object.
    static constexpr int Nobody = -1;
    static constexpr int NotChosen = -2;

    // Named calls of the room.
    void SetInitBomberIsMeViaServer(int32_t id, Vector3 position, Vector3 direction,
                                    const RoomMessageInfo& info);
    void PlantBombViaServer(int32_t id, Vector3 position, float yaw, const RoomMessageInfo& info);
    void StartDefuseViaServer(int32_t id, int32_t expectedId, float duration, const RoomMessageInfo& info);
    void BreakDefuseViaServer(int32_t id, const RoomMessageInfo& info);
    void FixInactiveBomberViaServer(int32_t id, Vector3 position, Vector3 direction);
    void DoneViaServer(bool defused, int32_t sapperNumber, float timeLeft, const RoomMessageInfo& info);

    bool IsMe(int id) const;
    void SetBomberId(int id);
    bool IsSapperAlive() const;
    void DismissDeadSapper();
    bool IsNearSite(Vector3 place) const;
    void HandleWeaponDrop(const Ref<WeaponDropController>& weapon, const WeaponDropMessage& message);
    void HandleWeaponTake(const WeaponTakeMessage& take, const WeaponDropMessage& message);
    // The local player gets it in hand, or loses it, as the carrier.
    void TryTakeBomb();
    void TryLoseBomb();
    // The carrier has gone without a word: it falls where they were.
    void FixInactiveBomber();
    bool IsEndPlausible(bool defused, int sapperNumber, double time) const;
    void SendDone(bool defused, float timeLeft);
    void HitPlayer() const;
    void Leave();

    Ref<BombParameters> bombParameters;
    Ref<BombExtendedParameters> extendedParameters;
    // Every kit takes that long.
    float kitDuration = 0;
    std::vector<Ref<BombSite>> bombSites;
    Ref<PlantedBombController> plantedBomb;
    Ref<WeaponDropManager> drops;
    Ref<IBombListener> listener;
    Ref<WeaponryController> weaponry;
    Ref<PlayerHitController> hitController;

    int bomberId = NotChosen;
    int sapperId = Nobody;
    int dismissedSapperId = Nobody;
    // Where the first carrier stood and looked.
    Vector3 initBomberPosition;
    Vector3 initBomberDirection;
    float defuseDuration = 0;
    bool doneSent = false;
    bool isDone = false;
    bool isDefused = false;
    bool isDefuseLock = false;
    double defuseStartServerTime = 0;
    float defuseStartTime = 0;
    RoomPlayer finalBomber;
    RoomPlayer finalSapper;
};

}  // namespace game
