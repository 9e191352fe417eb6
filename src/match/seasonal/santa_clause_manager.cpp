#include "match/seasonal/santa_clause_manager.h"

#include "engine/objects/loop.h"
#include "match/seasonal/dropped_santa_clause_hat.h"
#include "match/seasonal/santa_clause_manager_settings.h"
#include "match/seasonal/santa_player_controller.h"
#include "matchdata/current_room.h"
#include "matchdata/player_properties.h"
#include "modes/level_definition.h"
#include "player/player_controller.h"
#include "player/player_manager.h"

namespace game {

REGISTER_CLASS(SantaClauseManager);

// --- its life ---

void SantaClauseManager::OnInstantiate(const RoomList&) {
    santaActorNumber = Nobody;
    hatSpawnRequested = hatSpawned = santaRequestPending = false;
    if (!hat) Init();
}

void SantaClauseManager::Init() {
    settings = LoadSettings<SantaClauseManagerSettings>();
    hat = settings->HatModel()->Clone(Ref<Object>(&GetObject()))->Add<DroppedSantaClauseHat>();
    hat->PreInitialize(settings);
    PlayerManager::Instance()->PlayerInstantiatedEvent.Add(this, &SantaClauseManager::BindPlayer);
    PlayerManager::Instance()->PlayerDestroyedEvent.Add(this, &SantaClauseManager::UnbindPlayer);
}

void SantaClauseManager::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    if (hat) hat->OnReturnToPool();
}

void SantaClauseManager::BindPlayer(const Ref<PlayerController>& player) {
    log.Debug("BindPlayer");
    localPlayer = player;
}

void SantaClauseManager::UnbindPlayer(const Ref<PlayerController>&) {
    log.Debug("UnbindPlayer");
    localPlayer = nullptr;
}

const RoomCalls& SantaClauseManager::Calls() const {
    static const RoomCalls calls{
        {"TryBeSantaViaServer", &SantaClauseManager::TryBeSantaViaServer, RoomSender::OwnerOfFirst,
         RoomCalls::Buffered},
        {"SantaClauseDiedViaServer", &SantaClauseManager::SantaClauseDiedViaServer, RoomSender::Anybody,
         RoomCalls::Buffered},
        {"SpawnSantaClauseHatViaServer", &SantaClauseManager::SpawnSantaClauseHatViaServer,
         RoomSender::Master, RoomCalls::Buffered},
    };
    return calls;
}

// Whoever has the hat and doesn't live would keep it for ever: nobody can hit them.
void SantaClauseManager::OnFrame() {
    constexpr float longestAbsence = 5;
    const bool isMissing =
        IsSantaClausExists() && !PlayerProperties::IsPlaying(CurrentRoom().FindPlayer(santaActorNumber));
    if (absence.IsDue(isMissing, longestAbsence)) ReturnHat();
}

// --- a new Santa ---

bool SantaClauseManager::CanBeSanta(const PlayerController& player) const {
    if (IsSantaClausExists() || santaRequestPending) return false;
    const float way = Vector3::Distance(hat->Transform().Position(), player.Transform().Position());
    return way < settings->TakeDistance();
}

void SantaClauseManager::TryBeSanta(const PlayerController& player) {
    if (IsSantaClausExists() || santaRequestPending) return;
    CallAll(&SantaClauseManager::TryBeSantaViaServer, player.PlayerViewId());
    santaRequestPending = true;
}

void SantaClauseManager::TryBeSantaViaServer(int32_t viewId, const RoomMessageInfo& info) {
    const bool isMine = IsLocalMessage(info);
    // Also when somebody else was faster.
    if (isMine) santaRequestPending = false;
    if (IsSantaClausExists()) return;
    log.Debug("TryBeSantaViaServer");
    santaActorNumber = ToOwnerId(viewId);
    if (isMine) {
        if (localPlayer && localPlayer->PlayerViewId() == viewId) {
            OnSantaChangedToMeHandler(viewId);
        } else {
            // The player has died meanwhile, or it was before a lost connection.
            ReturnHat();
        }
    }
    hat->OnReturnToPool();
}

// --- the hat falls ---

void SantaClauseManager::SantaClauseDied(const SantaPlayerController& santa) {
    CallAll(&SantaClauseManager::SantaClauseDiedViaServer, santaActorNumber, santa.Position(),
            santa.Rotation(), santa.Transform().Forward());
}

void SantaClauseManager::ReturnHat() {
    const Object& place = hat->Transform();
    CallAll(&SantaClauseManager::SantaClauseDiedViaServer, santaActorNumber, place.Position(),
            place.Rotation(), -Vector3::Up);
}

void SantaClauseManager::SantaClauseDiedViaServer(int32_t actorNumber, Vector3 position,
                                                  const Quaternion& rotation, Vector3 direction,
                                                  const RoomMessageInfo& info) {
    if (actorNumber != santaActorNumber || !IsSantaClausExists()) return;
    // A client that has just come doesn't know who lives, so that doesn't count.
    if (info.senderNumber != actorNumber && !info.isFromMaster) return;
    if (!LevelDefinition::Reaches(position) || !direction.IsFinite())
        return Refuse(info, "dropped the hat nowhere");
    log.Debug("SantaClauseDiedViaServer");
    santaActorNumber = Nobody;
    hat->Throw(position, rotation, direction);
}

void SantaClauseManager::SpawnSantaClauseHat(Vector3 position) {
    if (hatSpawnRequested || hatSpawned) return;
    hatSpawnRequested = true;
    CallAll(&SantaClauseManager::SpawnSantaClauseHatViaServer, position);
}

void SantaClauseManager::SpawnSantaClauseHatViaServer(Vector3 position) {
    if (hatSpawned) return;
    if (!position.IsFinite()) return log.Warning("The hat was dropped nowhere");
    log.Debug("SpawnSantaClauseHatViaServer");
    hatSpawned = true;
    santaActorNumber = Nobody;
    hat->Throw(position, {}, -Vector3::Up);
}

}  // namespace game
