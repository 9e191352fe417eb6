#pragma once

#include <functional>
#include <vector>

#include "core/rooms/photon_behavior.h"
#include "player/hits/hit_listener.h"
#include "player/player_listener.h"

namespace game {

class Camera;
class KillCamera;
class PlayerController;

// Spectating: lets the player watch their living teammates through their eyes, one at a time, while they are
// dead. It goes on to the next one by itself when somebody dies or leaves.
//
// Until Init has ended well its operations fail with "SpectatorController is not initialized".
class SpectatorController : public PhotonBehavior, public IPlayerListener, public IHitListener {
public:
    // RequiredComponentException when the main camera has no KillCamera.
    void Init(const Ref<Camera>& fpsCamera, const Ref<Camera>& mainCamera);

    // Called when spectating begins or ends.
    std::function<void(bool)> OnSpectateMode;
    // Called when it has ended because there is nobody left to watch.
    std::function<void()> OnSpectateFinished;
    // Called when another player is being watched.
    std::function<void(const RoomPlayer&)> OnSpectateTo;

    bool IsSpectating() const { return isSpectating; }
    // Begins with the first teammate, by their numbers. Anew if it is on.
    void ToSpectatorMode();
    // Ends spectating; nothing when it is off.
    void CancelSpectatorMode();

    // --- while it is on ---

    void ToSpectateNext() { Step(1); }
    void ToSpectatePrevious() { Step(-1); }
    // Watches this player. Exception "Can't spectate dead player".
    void ToSpectate(const RoomPlayer& player);

    void OnRemotePlayerDestroyed(const Ref<PlayerController>& player) override;
    void OnHitEvent(const HitEventArgs& hit) override;
    void OnSuicideEvent(const RoomPlayer&) override {}
    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnRemoved() override;

private:
    void EnsureInitialized() const;
    void UpdatePlayers();
    void RemoveDead();
    void Step(int direction);
    // Lets go of who is being watched.
    void Release();
    Routine DeathRoutine(HitEventArgs kill);

    Ref<Camera> fpsCamera;
    Ref<Camera> mainCamera;
    Ref<KillCamera> killCamera;
    bool isSpectating = false;
    Ref<PlayerController> watchedController;
    RoomPlayer watchedPlayer;
    // Looks at whoever was watched and has died. Ends when the player chooses somebody else.
    RoutineHandle deathRoutine;
    // The teammates, by their numbers. Whoever dies is taken out; the index counts those that are left.
    std::vector<RoomPlayer> players;
    int index = -1;
};

}  // namespace game
