#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/rooms/call_bound.h"
#include "core/singleton.h"
#include "core/world/team.h"
#include "engine/base/event.h"
#include "matchdata/game_template_pool.h"
#include "modes/player_characters.h"
#include "player/player_listener.h"

namespace game {

class Material;
class PlayerPool;
class RoomPlayer;

// Spawns the local player, knows all players who are in the game, and keeps the objects of those to come.
// Each skin of a side has its own, under an id that travels: "Ct_Blue".
class PlayerManager : public LazySingleton<PlayerManager>, public IPlayerObjects {
public:
    PlayerManager();
    ~PlayerManager() override;

    // Called once a match, before anybody spawns: makes so many objects for each skin. Controller types are
    // the parts (Player::Controller) that the mode adds to every player.
    void Init(const std::string& ctArms, const PlayerCharacters& ctCharacters, int ctPoolSize,
              const std::string& trArms, const PlayerCharacters& trCharacters, int trPoolSize,
              const std::vector<const ClassInfo*>& controllerTypes = {});

    // Adds a listener for good; none hears anything twice.
    void AddListener(const Ref<IPlayerListener>& listener);

    // Spawns the local player, who must not be there yet: they are a round trip later. A second call until
    // then takes the place of the first. Seconds of protection count only if untouchable.
    void Instantiate(Team team, Vector3 position, const Quaternion& rotation, int health, int armor,
                     bool helmet, bool untouchable, float untouchableDuration);

    // The local player; missing while they are dead.
    const Ref<PlayerController>& Controller() const { return controller; }
    // Another player by their number in the room; missing while they are dead, and for the local player.
    Ref<PlayerController> GetController(int playerId) const;
    bool IsControllerExists(int playerId) const { return bool(GetController(playerId)); }
    const std::map<int, Ref<PlayerController>>& RemotePlayers() const { return remotePlayers; }

    // The local player's object came into the room, before OnPlayerSpawned; and it goes back to its pool.
    Event<const Ref<PlayerController>&> PlayerInstantiatedEvent;
    Event<const Ref<PlayerController>&> PlayerDestroyedEvent;

    // --- objects for the room ---

    std::vector<std::string> GetIds() const override;
    Ref<Object> Template() const override;
    Ref<Object> GetFromPool(const std::string& id, Vector3 position, const Quaternion& rotation) override;
    void ReturnToPool(const Ref<Object>& object) override;
    // The id of a skin that still has an object to spare, if there is one.
    std::string GetFreeId(Team team) const;

    // A copy of the reference with the picture of a character's own material; always the same one.
    Ref<Material> GetUntouchableMaterial(const Ref<Material>& material, const Ref<Material>& reference);

    // --- what players tell of themselves ---

    // A life begins, and ends the last one of the same player. False when they had more of them than anybody
    // can.
    bool BeginLife(const Ref<PlayerController>& player, const RoomMessageInfo& info);
    // Who has changed sides lives again as one of the others.
    void EndLifeOfOtherTeam(const RoomPlayer& player);
    void OnPhotonInstantiate(const Ref<PlayerController>& player);
    void OnLocalInstantiateEvent(const Ref<PlayerController>& player);
    void OnRemoteInstantiateEvent(const Ref<PlayerController>& player);
    void OnLocalDestroyEvent(const Ref<PlayerController>& player);
    void OnRemoteDestroyEvent(const Ref<PlayerController>& player, int playerId);

    void OnPause(bool paused) override { ResetSerial(); }
    void OnFocus(bool focused) override { ResetSerial(); }
    void OnRemoved() override;

private:
    PlayerPool& GetPool(Team team) const;
    void ResetSerial();
    void OnModelDetailChanged();
    void OnShaderDetailChanged();
    void Tell(void (IPlayerListener::*operation)(const Ref<PlayerController>&),
              const Ref<PlayerController>& player);

    Ref<PlayerController> playerTemplate;
    std::unique_ptr<PlayerPool> ctPool;
    std::unique_ptr<PlayerPool> trPool;
    Ref<PlayerController> controller;
    // The local player's next life, of which the room hasn't told yet.
    Ref<PlayerController> arriving;
    std::map<int, Ref<PlayerController>> remotePlayers;
    // The newest of each player, whether or not it is over.
    std::map<int, Ref<PlayerController>> lives;
    CallBound births{8};
    std::vector<Ref<IPlayerListener>> listeners;
    std::vector<std::pair<Ref<Material>, Ref<Material>>> untouchableMaterials;
    // The view id of the local player's last object.
    int lastLocalViewId = 0;
};

}  // namespace game
