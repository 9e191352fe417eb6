#pragma once

#include "core/rooms/overdue.h"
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

    // Takes the local player's parts, while they live. ArgumentNullException when one is missing.
    void BindPlayer(const Ref<WeaponryController>& weaponry, const Ref<PlayerHitController>& hitController);
    // Forgets the player, unless another one was bound meanwhile.
    void UnbindPlayer(const Ref<WeaponryController>& weaponry);
    void SetBombListener(const Ref<IBombListener>& value) { listener = value; }
    // The bomb sites of the level.
    const std::vector<Ref<BombSite>>& BombSites() const { return bombSites; }

    // --- its carrier ---

    // Whether the round has had a carrier yet.
    bool IsBomberInitialized() const { return bomberId != NotChosen; }
    bool IsBomberMe() const { return IsMe(bomberId); }
    // Whether somebody carries the bomb: by the view id of a player's object, and by the player.
    bool IsBomber(int viewId) const { return viewId > 0 && viewId == bomberId; }
    bool IsBomberPlayer(const RoomPlayer& player) const { return ToOwnerId(bomberId) == player.Number(); }
    // Asks for the bomb at the start of a round. The first one whom the room hears gets it. Exceptions
    // "Player not binded" and "Bomber already initialized".
    void SetInitBomberIsMe();

    // --- planting ---

    bool IsInBombSite(const Object& object) const;
    // Whether the bomb's carrier is in a bomb site, to plant it now; tells the listener either way.
    bool CanPlantBomb(const BombController& bomb) const;
    void PlantBomb(Vector3 position, float yaw);

    bool IsBombPlanted() const { return plantedBomb && plantedBomb->IsPlanted(); }
    // The planted bomb's object and place. Exception "Bomb is not planted".
    Ref<Object> GetBombTransform() const;
    Vector3 GetBombPosition() const { return GetBombTransform()->Position(); }
    // The site in which the planted bomb lies; an exception when it is in none.
    const Ref<BombSite>& GetPlantedBombSite() const;
    // When the bomb was planted, in seconds of RoomClient::Time.
    double PlantServerTime() const { return plantedBomb->PlantServerTime(); }
    // Seconds until the bomb goes off; below 0 when it is overdue.
    double TimeLeftBeforeDetonation() const;
    // Who planted the bomb. Nobody before, and when they have left.
    const RoomPlayer& FinalBomber() const { return finalBomber; }

    // --- defusing ---

    bool IsSapperMe() const { return IsMe(sapperId); }
    // Whether the local player is near enough to a bomb that can be defused. Exception "Weaponry is null"
    // without a player.
    bool CanDefuse(float distance) const;
    // Ask the room to begin and to break off defusing. StartDefuse is dropped unless the player can and
    // nobody alive is at it.
    void StartDefuse(float distance, float duration);
    void BreakDefuse();
    // A request to defuse has not come back yet.
    bool IsDefuseLock() const { return isDefuseLock; }
    // When the present defuser began: engine time, and the room's.
    float DefuseStartTime() const { return defuseStartTime; }
    double DefuseStartServerTime() const { return defuseStartServerTime; }

    // --- its end ---

    bool IsDone() const { return isDone; }
    bool IsDefused() const { return isDefused; }
    bool IsDetonated() const { return isDone && !isDefused; }
    // When the bomb went off or was defused, in seconds of RoomClient::Time. Exceptions "Bomb is not
    // detonated" and "Bomb is not defused".
    double DetonatedTime() const;
    double DefuseTime() const;
    const RoomPlayer& FinalSapper() const { return finalSapper; }
    // Takes the planted bomb away on this client, unless it has come to its end: the match was over first.
    void Remove();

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
    // The carrier's view id when nobody has the bomb.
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
    // Gives the local player the bomb in hand when they have become its carrier, or takes it away.
    void TryTakeBomb();
    void TryLoseBomb();
    void DropWhatNobodyCarries();
    // Missing when there is none.
    Ref<WeaponryController> FindLivingAttacker() const;
    // A carrier has gone without a word: the bomb falls where they were.
    void FixInactiveBomber();
    bool IsEndPlausible(bool defused, int sapperNumber, double time) const;
    void SendDone(bool defused, float timeLeft);
    void HitPlayer() const;
    void Leave();

    Ref<BombParameters> bombParameters;
    Ref<BombExtendedParameters> extendedParameters;
    // How long defusing takes, in seconds. All have the same kit, whatever they say.
    float defuseDuration = 0;
    std::vector<Ref<BombSite>> bombSites;
    Ref<PlantedBombController> plantedBomb;
    Ref<WeaponDropManager> drops;
    Ref<IBombListener> listener;
    Ref<WeaponryController> weaponry;
    Ref<PlayerHitController> hitController;

    int bomberId = NotChosen;
    int sapperId = Nobody;
    int dismissedSapperId = Nobody;
    // Who broke off defusing last, and when.
    int lastSapper = 0;
    double breakTime = 0;
    Overdue carrierAbsence;
    // Where the round's first carrier stood and looked.
    Vector3 initBomberPosition;
    Vector3 initBomberDirection;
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
