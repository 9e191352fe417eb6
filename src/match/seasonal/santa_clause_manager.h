#pragma once

#include "core/rooms/overdue.h"
#include "core/rooms/scene_photon_behavior.h"
#include "room/room_calls.h"

namespace game {

class DroppedSantaClauseHat;
class PlayerController;
class SantaClauseManagerSettings;
class SantaPlayerController;

// Who is Santa, and where the hat lies while nobody is. Each change is a call to everybody through the room,
// kept for those who join later: all clients apply the same calls in the same order. So of two who reach for
// the hat at once, the first whom the room hears gets it.
//
// One for the room.
class SantaClauseManager : public ScenePhotonBehavior<SantaClauseManager>, public RoomCallTarget {
public:
    static constexpr const char* SantaClausHatName = "SantaClausHat";

    // Called when the player of this client has got the hat, with the number of their object.
    Action<int> OnSantaChangedToMeHandler;

    const Ref<SantaClauseManagerSettings>& Settings() const { return settings; }
    bool IsSantaClause(const RoomPlayer& player) const { return player.Number() == santaActorNumber; }
    bool IsSantaClausExists() const { return santaActorNumber != Nobody; }
    // Whether the hat is in the match.
    bool IsHatSpawned() const { return hatSpawned; }
    // Whether a player is near enough to the lying hat, and nothing is under way.
    bool CanBeSanta(const PlayerController& player) const;

    // --- what is told to everybody ---

    // Reaches for the hat, for the local player.
    void TryBeSanta(const PlayerController& player);
    // Lets the hat fall from where it was worn. Santa's own client and the master tell of a death, and the first
    // one counts.
    void SantaClauseDied(const SantaPlayerController& santa);
    // Brings the hat into the level. Called once in a match.
    void SpawnSantaClauseHat(Vector3 position);

    const RoomCalls& Calls() const override;
    void OnFrame() override;
    void OnReturnToPool() override;

protected:
    void OnInstantiate(const RoomList& data) override;

private:
    static constexpr int Nobody = -1;

    // Named calls of the room.
    void TryBeSantaViaServer(int32_t viewId, const RoomMessageInfo& info);
    void SantaClauseDiedViaServer(int32_t actorNumber, Vector3 position, const Quaternion& rotation,
                                  Vector3 direction, const RoomMessageInfo& info);
    void SpawnSantaClauseHatViaServer(Vector3 position);

    void Init();
    // Puts the hat back to where it was taken: nobody wears it after all.
    void ReturnHat();
    void BindPlayer(const Ref<PlayerController>& player);
    void UnbindPlayer(const Ref<PlayerController>& player);

    int santaActorNumber = Nobody;
    Overdue absence;
    // Whether this client has asked for the hat.
    bool hatSpawnRequested = false;
    bool hatSpawned = false;
    // The local player's reach for the hat has not come back yet.
    bool santaRequestPending = false;
    Ref<DroppedSantaClauseHat> hat;
    Ref<SantaClauseManagerSettings> settings;
    Ref<PlayerController> localPlayer;
};

}  // namespace game
