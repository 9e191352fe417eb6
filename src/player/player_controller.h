#pragma once

#include <memory>
#include <vector>

#include "core/rooms/overdue.h"
#include "core/rooms/photon_behavior.h"
#include "core/world/component_extensions.h"
#include "core/world/team.h"
#include "engine/base/client.h"
#include "player/occlusion/occlusion_handler.h"
#include "player/view_mode.h"
#include "room/room_calls.h"

namespace game {

namespace Player {
class Controller;
}
class AimController;
class ArmsAnimationController;
class BipedMap;
class Camera;
class MecanimController;
class MovementController;
class NetworkController;
class PlayerHitController;
class PlayerMarkerTrigger;
class PlayerOcclusionController;
class SkinnedMeshLodGroup;
class WeaponryController;
struct HitEventArgs;
struct HitsMessage;
struct PlayerInputs;
class PlayerSnapshot;

// A player in the match. Every client has an object for each; the one of the client that spawned it is the
// owner's, follows their inputs and sends its state, and all others play that back.
//
// It holds the player together: the parts (Player::Controller) live through its hooks, and it decides which
// of two rigs they show and who looks through their eyes. PlayerManager keeps the objects and spawns the
// local player.
class PlayerController : public PhotonBehavior, public RoomCallTarget, public IOcclusionHandler {
public:
    // Bounds what a player can spawn with. A mode may change them.
    struct SpawnLimits {
        int MaxCtHealth = 100;
        int MaxTrHealth = 100;
        // Seconds of protection, unless the mode says otherwise.
        float MaxUntouchableDuration = 3;
        int Of(Team team) const { return team == Team::Ct ? MaxCtHealth : MaxTrHealth; }
    };
    static inline ClientLocal<SpawnLimits> Limits;

    PlayerController();
    ~PlayerController() override;

    // --- life, by the player manager ---

    // Called once, when the object and its rigs were made.
    void PreInitialize(const Ref<BipedMap>& characterBiped, const Ref<BipedMap>& armsBiped);
    // The object is handed out: in third person, not yet to be seen.
    void Initialize(Team team);
    // The player is in the game: can be seen, and everybody is told.
    void PostInitialize();
    void OnReturnToPool();

    // --- the owner's part ---

    // Tells everybody that the player lives, and with what. Then PostInitialize follows here.
    void Instantiate(int health, int armor, bool helmet, bool untouchable, float untouchableDuration);
    // Runs one frame: aim, movement, animator and weaponry follow the inputs, in this order.
    void SetInputs(const PlayerInputs& inputs, float deltaTime);
    // The present state of all parts. Holds until the next call.
    const PlayerSnapshot& GetSnapshot();
    // The player gives up (suicide).
    void Die();
    // Ends the player's life: their weapons fall, and the object is gone for everybody.
    void KillPlayer();
    void DestroyPlayer();
    // Ends a copy of the player's own object from before a lost connection: it dies without dropping
    // anything.
    void DestroyReconnectedInstance();
    // Ends the protection after the spawn.
    void CancelUntouchable();

    // --- on all clients ---

    // Shows a state that is played back.
    void SetSnapshot(const PlayerSnapshot& snapshot);
    // A hit has killed them: a ragdoll falls in their place.
    void OnWasKilled(const HitEventArgs& hit);
    // Whether the player has a life, and no newer one: only then others see them, hit them and run into them.
    bool IsPresent() const { return isPresent; }
    // A newer life of theirs has begun, or this one is long over.
    void Leave();
    // Brings a player back whom only this client has taken for dead.
    void ComeBack();

    void SetFPSView();
    void SetTPSView();
    void SetCharacterVisible(bool visible);
    bool IsCharacterVisible() const { return isCharacterVisible; }

    // Attach the cameras that look through the player's eyes, or over their shoulder, until they are
    // detached.
    void SetMainCamera(const Ref<Camera>& mainCamera);
    void SetFpsCamera(const Ref<Camera>& fpsCamera);
    // Called by the cameras when they detach.
    void ResetMainCamera() { mainCamera = nullptr; }
    void ResetFpsCamera() { fpsCamera = nullptr; }

    // --- who they are and how they fare, as this client knows it ---

    // The player and the view id; nobody and -1 while the object is in its pool.
    const RoomPlayer& Player() const { return player; }
    int PlayerId() const { return playerId; }
    int PlayerViewId() const { return viewId; }
    bool IsMine() const { return player && player.IsLocal(); }
    Team GetTeam() const { return team; }
    int GetHealth() const;
    int GetMaxHealth() const;
    int GetArmor() const;
    bool HasHelmet() const;
    bool IsDeath() const;
    // The player's clock: the seconds of all inputs so far. It goes on from life to life.
    float LocalTime() const { return localTime; }
    // The number of the last state that the local player has sent; -1 before the first.
    int PacketId() const;

    // --- their parts ---

    // The player's part of exactly this class; KeyNotFoundException when there is none.
    template <class T>
    Ref<T> GetController() const {
        return Ref<T>(&dynamic_cast<T&>(GetController(typeid(T))));
    }
    const Ref<game::AimController>& AimController() const { return aimController; }
    const Ref<game::WeaponryController>& WeaponryController() const { return weaponryController; }
    const Ref<game::MecanimController>& MecanimController() const { return mecanimController; }
    const Ref<game::MovementController>& MovementController() const { return movementController; }
    const Ref<ArmsAnimationController>& ArmsAnimController() const { return armsAnimController; }
    const Ref<PlayerHitController>& HitController() const { return hitController; }
    const Ref<game::PlayerOcclusionController>& PlayerOcclusionController() const {
        return playerOcclusionController;
    }
    const Ref<game::NetworkController>& NetworkController() const { return networkController; }

    game::ViewMode ViewMode() const { return viewMode; }
    // The rig that the player shows, with its levels of detail; missing in the pool.
    const Ref<game::BipedMap>& BipedMap() const { return bipedMap; }
    const Ref<SkinnedMeshLodGroup>& MeshLodGroup() const { return meshLodGroup; }
    // The whole body, shown or not.
    const Ref<game::BipedMap>& CharacterBiped() const { return _characterBiped; }
    const Ref<SkinnedMeshLodGroup>& CharacterMeshLodGroup() const { return characterMeshLodGroup; }

    // The cameras on this player, which PlayerMainCamera and PlayerFPSCamera move; missing unless they are
    // attached.
    const Ref<Camera>& MainCamera() const { return mainCamera; }
    const Ref<Camera>& FpsCamera() const { return fpsCamera; }
    // The objects to which the cameras are attached.
    const Ref<Object>& MainCameraHolder() const { return _mainCameraHolder; }
    const Ref<Object>& FpsCameraHolder() const { return _fpsCameraHolder; }
    Object& Transform() const { return GetObject(); }

    // --- hooks ---

    const RoomCalls& Calls() const override;
    void OnObjectInstantiated(const RoomMessageInfo& info) override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnOcclusionBecameVisible() override;
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // Runs a part of a frame that takes long, or all of it.
    void Step(const PlayerInputs& inputs, float deltaTime);
    // Named calls of the room.
    void InstantiateViaServer(int32_t health, int32_t armor, bool helmet, bool untouchable,
                              float untouchableDuration, const RoomMessageInfo& info);
    void DieViaServer();
    void CancelUntouchableViaServer();
    // Called by the master, for dead players whose own client doesn't take them away: newcomers would take
    // them for alive.
    void BuryViaServer(const RoomMessageInfo& info);
    void BuryWhoStays();

    Player::Controller& GetController(const std::type_info& type) const;
    // Calls a hook of all parts.
    template <class... Params, class... Args>
    void Tell(void (Player::Controller::*hook)(Params...), const Args&... args);
    void SetView(const Ref<game::BipedMap>& map, game::ViewMode mode);
    void ShowMarker();
    void DetachFromView();
    void LeaveRagdoll(const HitEventArgs& hit);
    void OnHit(const HitsMessage& hits);

    Ref<Object> _mainCameraHolder;
    Ref<Object> _fpsCameraHolder;
    Ref<game::BipedMap> _characterBiped;
    Ref<game::BipedMap> _armsBiped;

    std::vector<Ref<Player::Controller>> controllers;
    // The record that GetSnapshot gives.
    const std::unique_ptr<PlayerSnapshot> snapshot;
    Ref<game::AimController> aimController;
    Ref<game::WeaponryController> weaponryController;
    Ref<game::MecanimController> mecanimController;
    Ref<game::MovementController> movementController;
    Ref<ArmsAnimationController> armsAnimController;
    Ref<PlayerHitController> hitController;
    Ref<game::PlayerOcclusionController> playerOcclusionController;
    Ref<game::NetworkController> networkController;
    Ref<PlayerMarkerTrigger> markerTrigger;
    Ref<Camera> mainCamera;
    Ref<Camera> fpsCamera;

    Ref<game::BipedMap> bipedMap;
    Ref<SkinnedMeshLodGroup> meshLodGroup;
    Ref<SkinnedMeshLodGroup> characterMeshLodGroup;
    game::ViewMode viewMode = game::ViewMode::None;
    Team team = Team::None;
    RoomPlayer player;
    int playerId = -1;
    int viewId = -1;
    float localTime = 0;
    bool isCharacterVisible = false;
    // An object has one life.
    bool hasLived = false;
    bool isPresent = false;
    // This client has told that they are dead for good.
    bool isBuried = false;
    Overdue farewell;
    bool isReconnectedInstance = false;
};

}  // namespace game
